#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "audio/music/MusicEvent.h"
#include "audio/music/MusicSection.h"
#include "audio/voices/IAudioBehaviour.h"
#include "engine/objects/Component.h"

namespace Sonwick {

/// Plays one section at a time. A change waits for a beat, a bar or whatever the section that plays asks for; the one
/// before is then kept, cut off or faded out.
class MusicManager final : public engine::Component, public IAudioBehaviour {
public:
    using Section = std::shared_ptr<MusicSection>;

    /// Null until the audio manager has been initialised.
    static MusicManager* Instance() { return instance_.Get(); }

    /// Starts the section, or changes to it at the next boundary. While a change is coming, only an ending, or the
    /// section that is being left, is heeded.
    void PlaySong(const Section& section);
    /// Everything fades out.
    void Stop();
    /// Only the latest two sections do, and the next one still starts on their beat.
    void Stop(bool cancelTail);
    /// Forgets what plays, which goes on undisturbed until `Stop`.
    void ResetMusicFlags();

    /// Whoever asks repeatedly gives up once this has changed.
    static inline int lastWish = 0;

    bool MusicIsPlaying() const { return musicIsPlaying_; }
    /// The section in charge, which may still be about to begin.
    const Section& SongPlaying() const { return songPlaying_; }

    // -- songs by name

    void LoadSong(const Section& song);
    void UnloadSong(const Section& song);
    /// The first whose name contains it becomes the next one to play.
    bool FindSong(std::string_view name);
    void PlaySong(std::string_view name);

    // -- steps of a change

    using Event = std::shared_ptr<MusicEvent>;

    /// Of the section in charge: seconds into its clip.
    double GetTimeElapsed() const;
    /// Seconds from now to the boundary at which the next section may start.
    double SetStartTime();
    /// The same to the point at which the section loops or goes on; below 0 once it has passed.
    double SetLoopPointStartTime();
    /// The section asked for takes charge.
    void RefreshSongAndSectionFlags();
    /// Back to the section that is being left.
    void CancelTransition();
    void ActiveMusicEventListUpdate(const Event& event);
    /// Prepares for the end of the section in charge, which this event plays.
    void BehaviorCheck(const Event& event);
    /// Keeps, cuts or fades the section that is left, as the one in charge wants it.
    void SetPreviousTrackBehaviour(const Event& previous);
    void LoopOnLoopPoint();

    void AudioFixedUpdate(float seconds) override;

private:
    void OnCreate() override;
    void OnDestroy() override;

    Event& Current() { return events_[std::size_t(toggle_)]; }    ///< where the next one goes
    Event& Other() { return events_[std::size_t(1 - toggle_)]; }  ///< the latest one
    bool IsSectionProgramed() const;
    void FadeOutAt(double dspTime, const Event& previous, bool atSyncPoint);
    void OnSyncPointReached(const Event& previous);
    void EndChangeWith(const Event& event);

    static inline engine::Ref<MusicManager> instance_;

    std::vector<Section> songs_;
    Section songToPlay_, songPlaying_, songPlayed_;
    std::array<Event, 2> events_;
    int toggle_ = 0;
    std::vector<Event> tracked_;  ///< those that may still sound

    bool musicIsPlaying_ = false;
    bool musicInitialized_ = false;  ///< until then there is no beat to wait for
    bool changeSection_ = false;     ///< until the section that is left has been dealt with
    int change_ = 0;                 ///< number of the last change; one that was called off fades nothing
    VoiceRef programed_;             ///< first voice of the section to come
    bool loopOnLoopPoint_ = false, goTo_ = false;
    double timeToLoopPoint_ = 0, loopPointStartTime_ = 0, startTime_ = 0;
    std::size_t transitionPointIndex_ = 0;
};

}  // namespace Sonwick
