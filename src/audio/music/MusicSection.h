#pragma once

#include <memory>
#include <string>
#include <vector>

#include "audio/AudioAsset.h"
#include "engine/base/Curve.h"

namespace Sonwick {

class SoundBank;

struct MusicUtil {
    enum class ReachEndBehaviorType { SimpleLoop, LoopPoint, GoTo, StopAtEnd };
    /// Where a change away from a section may come.
    enum class TransitionTimeType { Beat, Bar, Phrase, EndOfSection, NextSyncPoint };
    /// What becomes of the section before.
    enum class TransitionBehaviorType { KeepPlaying, Stitch, FadeOut };
    enum class MusicEventBehaviour { PlaySection, PlayRandom };
    enum class StingerBehaviour { NoStinger, PlayOnTransition, PlayAtBeginning, PlayRandomlyOnStart };
};

/// A piece of music: its layers, its beat, and how it gives way to another one.
class MusicSection final : public AudioAsset {
public:
    struct TransitionPoint {
        int Bar = 0, Beat = 0;
        float FadeTime = 0;       ///< seconds
        engine::Curve FadeCurve;  ///< volume over 0 to 1
        void Describe(engine::Fields& f);
    };

    float MusicTempoBPM = 120;
    int Beats = 4;  ///< of a bar
    int Bars = 4;
    int BarsPerPhrase = 16;
    int SectionPreRollBeats = 0;  ///< in the clip before the first bar
    MusicUtil::ReachEndBehaviorType ReachEndBehavior = MusicUtil::ReachEndBehaviorType::SimpleLoop;
    int LoopPointBar = 0, LoopPointBeat = 0, LoopPointDivision = 0;  ///< a division is a quarter of a beat
    std::shared_ptr<MusicSection> GoTo;
    bool ReturnToPreviousSection = false;  ///< goes back to what played before it
    MusicUtil::TransitionTimeType TransitionTime = MusicUtil::TransitionTimeType::Beat;
    MusicUtil::TransitionBehaviorType PreviousTrackTransitionBehaviour = MusicUtil::TransitionBehaviorType::KeepPlaying;
    bool IsSongEnding = false;  ///< comes on the next beat, also when another change is under way
    bool IsSongIntro = false;
    bool KeepPlayingWhenLooping = false;
    int TransitionPointBar = 0, TransitionPointBeat = 0;  ///< notes of the composer: nothing follows them, nor `Bars`
    std::vector<TransitionPoint> TransitionPoints;
    std::vector<std::shared_ptr<AudioAsset>> SectionAssets;  ///< played together

    // In seconds
    double BeatLength() const { return 60 / double(MusicTempoBPM); }
    double DivisionLength() const { return BeatLength() / 4; }
    double BarLength() const { return BeatLength() * Beats; }
    double PhraseLength() const { return BarLength() * BarsPerPhrase; }
    double LoopPoint() const
    {
        return BarLength() * LoopPointBar + BeatLength() * LoopPointBeat + DivisionLength() * LoopPointDivision;
    }
    double Duration() const { return SectionAssets.empty() ? 0 : Duration(*SectionAssets.front()); }
    static double Duration(AudioAsset& layer);

    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override;

private:
    std::shared_ptr<SoundBank> bank_;
    std::vector<std::string> layers_;  ///< names in that bank
};

}  // namespace Sonwick
