/*
 * Starts music sections and times the move from one to the next. `PlaySong` works out the
 * boundary, schedules a `MusicEvent` and settles what happens to the one before;
 * `AudioFixedUpdate` does much the same through `LoopOnLoopPoint`. The two latest events sit in
 * two slots: a new one is stored in `Current()`, and flipping `toggle_` as the last step makes it
 * `Other()`. While `changeSection_` is set, loop points are held back. The alarms and handlers
 * that end a change carry its number and do nothing once `change_` has moved on.
 */
#include "audio/music/MusicManager.h"

#include <algorithm>
#include <cmath>

#include "audio/AudioManager.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

using engine::Log;
using EndBehavior = MusicUtil::ReachEndBehaviorType;
using Transition = MusicUtil::TransitionBehaviorType;
using TransitionTime = MusicUtil::TransitionTimeType;

namespace {

constexpr double kFirstDelay = 0.02;

/// What is left of a unit of the beat.
double UpToNext(double elapsed, double length)
{
    // With 3.2 seconds elapsed and a beat of 0.5 this is 0.3. Exactly on a beat it is a whole
    // beat, not 0.
    return length - std::fmod(elapsed, length);
}

}  // namespace

void MusicManager::OnCreate()
{
    if (instance_) {
        Object().Destroy();
        return;
    }
    instance_ = this;
    AudioManager::RegisterBehaviour(AudioUpdateType::FixedUpdate, *this);
}

void MusicManager::OnDestroy()
{
    AudioManager::DeregisterBehaviour(AudioUpdateType::FixedUpdate, *this);
    // A surplus manager that destroys itself must not clear the reference to the one in use.
    if (instance_ == this)
        instance_ = nullptr;
}

double MusicManager::GetTimeElapsed() const
{
    // The latest slot can be empty: a single section goes into slot 0, and `Stop(bool)` then sets
    // `toggle_` to 0, which makes slot 1 the latest.
    const Event& latest = events_[std::size_t(1 - toggle_)];
    const Event& event = latest ? latest : events_[std::size_t(toggle_)];
    return event ? event->GetTimeElapsed() : 0;
}

bool MusicManager::IsSectionProgramed() const
{
    return programed_ && programed_->State() == AudioSourceController::AudioState::Standby;
}

// --- When

double MusicManager::SetStartTime()
{
    if (!songPlaying_ || !songToPlay_)
        return startTime_ = kFirstDelay;
    const MusicSection& playing = *songPlaying_;
    const double elapsed = GetTimeElapsed();
    const double beat = playing.BeatLength(), bar = playing.BarLength();
    // An ending doesn't wait for what the playing section asks for; the next beat is enough.
    if (songToPlay_->IsSongEnding)
        return startTime_ = UpToNext(elapsed, beat);
    switch (playing.TransitionTime) {
        case TransitionTime::Beat:
            return startTime_ = UpToNext(elapsed, beat);
        case TransitionTime::Bar:
            // The pick-up of the playing section is added to the wait. With a beat of 0.5, a bar
            // of 2, one pick-up beat and 5 seconds elapsed this is 1 + 0.5 = 1.5.
            return startTime_ = UpToNext(elapsed, bar) + beat * playing.SectionPreRollBeats;
        case TransitionTime::Phrase:
            return startTime_ = UpToNext(elapsed, playing.PhraseLength());
        case TransitionTime::EndOfSection:
            return startTime_ = playing.Duration() - elapsed;
        case TransitionTime::NextSyncPoint:
            break;
    }
    const auto& points = playing.TransitionPoints;
    // Takes the first point whose bar is still ahead and that is more than a beat away. With a bar
    // of 2 and a beat of 0.5, a point at bar 4 is 1 second off at 7 seconds and is taken; at 7.6
    // only 0.4 is left and it is passed over. The index is a member because `OnSyncPointReached`
    // looks up the fade with it.
    for (transitionPointIndex_ = 0; transitionPointIndex_ < points.size(); ++transitionPointIndex_) {
        const MusicSection::TransitionPoint& point = points[transitionPointIndex_];
        const double left = bar * point.Bar + beat * point.Beat - elapsed;
        if (elapsed / bar < point.Bar && left > beat)
            return startTime_ = left;
    }
    // The index stays at the number of points here, which `OnSyncPointReached` takes to mean that
    // no point was found.
    if (playing.IsSongIntro) {
        const double left = playing.Duration() - elapsed;
        return startTime_ = left > 0 ? left : kFirstDelay;
    }
    // The boundary now comes from the loop point, but the fade from the first transition point.
    transitionPointIndex_ = 0;
    return startTime_ = bar * (playing.LoopPointBar + 1) + beat * playing.LoopPointBeat - elapsed;
}

// --- Requests

void MusicManager::PlaySong(const Section& section)
{
    if (!section)
        return;
    // Goes back to the section being left. If A plays and B is waiting, asking for A fades out B
    // and puts A back in charge; the name check below then finds A playing and ends the call.
    if (IsSectionProgramed() && section == songPlayed_) {
        // `CancelTransition` returns at once unless this is set.
        changeSection_ = section != songPlaying_;
        CancelTransition();
    }
    if (musicIsPlaying_ && songPlaying_ && songPlaying_->Name() == section->Name()) {
        Log::Warning("Music section is already playing!", section->Id());
        return;
    }
    if (IsSectionProgramed() && !section->IsSongEnding)
        return;
    // A waiting change is called off before the ending takes over; without one this does nothing.
    if (section->IsSongEnding && musicIsPlaying_)
        CancelTransition();

    songToPlay_ = section;
    if (musicIsPlaying_)
        changeSection_ = section != songPlaying_;
    if (section->ReturnToPreviousSection && songPlaying_) {
        // Written into the shared section itself; `BehaviorCheck` follows it if the section's end
        // behaviour is `GoTo`.
        section->GoTo = songPlaying_;
        Log::Info("[Test] Section Played: " + songPlaying_->Name());
    }
    // Has to run while `songPlaying_` and the slots still describe the section being left.
    if (musicInitialized_)
        SetStartTime();
    else
        startTime_ = kFirstDelay;
    musicInitialized_ = true;

    const auto event = std::make_shared<MusicEvent>(section->SectionAssets);
    // A pick-up sounds before the boundary, if there is time for it; otherwise it is skipped.
    const double preRoll = musicIsPlaying_ ? section->BeatLength() * section->SectionPreRollBeats : 0;
    // With a pick-up of 1 second and 1.8 to wait, the clip starts after 0.8. With only 0.6 to wait
    // it starts at the boundary and skips its first second. Either way the main part begins on the
    // boundary.
    const bool skipsPreRoll = preRoll > 0 && preRoll >= startTime_;
    if (!event->Play(skipsPreRoll ? startTime_ : startTime_ - preRoll)) {
        Log::Error("Music can't be played!");
        changeSection_ = false;
        return;
    }
    if (skipsPreRoll)
        for (const VoiceRef& voice : event->Voices())
            if (voice)
                voice->SeekTo(float(preRoll));
    Current() = event;
    ActiveMusicEventListUpdate(event);
    // The flags go first, since `BehaviorCheck` reads `songPlaying_`. `Other()` is still the
    // section being left, as `toggle_` flips only afterwards.
    if (musicIsPlaying_) {
        RefreshSongAndSectionFlags();
        // While this voice is on standby, `IsSectionProgramed` reports that the change has yet to
        // begin.
        programed_ = event->Voices().empty() ? VoiceRef() : event->Voices().front();
        BehaviorCheck(event);
        SetPreviousTrackBehaviour(Other());
    } else {
        songPlaying_ = section;
        musicIsPlaying_ = true;
        BehaviorCheck(event);
    }
    toggle_ = 1 - toggle_;
}

void MusicManager::RefreshSongAndSectionFlags()
{
    songPlayed_ = songPlaying_;
    songPlaying_ = songToPlay_;
}

void MusicManager::CancelTransition()
{
    if (!changeSection_)
        return;
    changeSection_ = false;
    programed_ = {};
    // Disarms the alarm of the change, which would otherwise fade out the section that stays.
    ++change_;
    songPlaying_ = songToPlay_ = songPlayed_;
    toggle_ = 1 - toggle_;  // the end of what is called off isn't the end of the music
    // Since the flip, `Current()` is the section called off and `Other()` the one that stays.
    if (Current())
        Current()->FadeOut();
    // Takes back the cut that a stitched change had scheduled.
    if (Other())
        Other()->ScheduleStop(0);
    // The loop flags and the loop point were set for the section called off, so they are worked
    // out again; `songPlaying_` must be restored by now.
    BehaviorCheck(Other());
}

void MusicManager::Stop()
{
    ++lastWish;
    ++change_;
    programed_ = {};
    // Tails older than the two slots are in this list too.
    const std::vector<Event> events = std::exchange(tracked_, {});
    for (const Event& event : events)
        event->FadeOut();
    events_ = {};
    songPlaying_ = nullptr;
    toggle_ = 0;
    musicIsPlaying_ = musicInitialized_ = changeSection_ = goTo_ = loopOnLoopPoint_ = false;
}

void MusicManager::Stop(bool)
{
    Log::Info("Attempting to stop song");
    ++lastWish;
    ++change_;
    programed_ = {};
    // The slots, `songPlaying_` and `musicInitialized_` are kept, so that `SetStartTime` can still
    // measure the next start against this music.
    for (const Event& event : events_)
        if (event && event->IsAlive())
            event->FadeOut();
    toggle_ = 0;
    musicIsPlaying_ = changeSection_ = false;
}

void MusicManager::ResetMusicFlags()
{
    // `tracked_` is kept, so that `Stop()` can still fade these events.
    songPlayed_ = songPlaying_ = nullptr;
    events_ = {};
    toggle_ = 0;
    musicIsPlaying_ = false;
}

void MusicManager::ActiveMusicEventListUpdate(const Event& event)
{
    // Dropping ended events at each start keeps the list from growing with every loop.
    std::erase_if(tracked_, [](const Event& one) { return !one->IsAlive(); });
    tracked_.push_back(event);
}

// --- At the end of a section

void MusicManager::BehaviorCheck(const Event& event)
{
    // With both flags off `AudioFixedUpdate` does nothing, as a simple loop or a stop at the end
    // needs.
    loopOnLoopPoint_ = goTo_ = false;
    if (!songPlaying_ || !event) {
        Log::Error("Can't run BehaviorCheck because section is null!");
        return;
    }
    timeToLoopPoint_ = songPlaying_->LoopPoint();
    switch (songPlaying_->ReachEndBehavior) {
        case EndBehavior::SimpleLoop:
            for (const VoiceRef& voice : event->Voices())
                if (voice)
                    voice->SetLoop(true);
            break;
        case EndBehavior::LoopPoint:
            // The loop is made by starting the same section anew, not by looping the voice.
            songToPlay_ = songPlaying_;
            loopOnLoopPoint_ = true;
            break;
        case EndBehavior::GoTo:
            // Without a target the section goes on to itself.
            songToPlay_ = songPlaying_->GoTo ? songPlaying_->GoTo : songPlaying_;
            goTo_ = true;
            break;
        case EndBehavior::StopAtEnd:
            // The handler can outlive the manager, so it holds a `Ref` and tests it.
            if (AudioSourceController* voice = event->First())
                voice->OnStop.Add([self = engine::Ref(this)](AudioSourceController& ended) {
                    // Another section may have taken over meanwhile.
                    if (!self || !self->Other() || self->Other()->First() != &ended)
                        return;
                    self->toggle_ = 0;
                    self->musicIsPlaying_ = false;
                });
            break;
    }
}

void MusicManager::AudioFixedUpdate(float)
{
    if (changeSection_ || !(loopOnLoopPoint_ || goTo_) || !musicIsPlaying_)
        return;
    const Event& event = Other();
    // A loop puts its new event into this slot, so the next test reads that one's time.
    if (event && event->First() && event->First()->HasSource() && event->GetTimeElapsed() >= timeToLoopPoint_)
        LoopOnLoopPoint();
}

double MusicManager::SetLoopPointStartTime()
{
    // With the loop point at 16 and 16.02 seconds elapsed this is -0.02.
    return loopPointStartTime_ = timeToLoopPoint_ - GetTimeElapsed();
}

void MusicManager::LoopOnLoopPoint()
{
    if (!songToPlay_)
        return;
    const auto event = std::make_shared<MusicEvent>(songToPlay_->SectionAssets);
    // On failure the flags stay as they are, so the next fixed update tries again.
    if (!event->Play(SetLoopPointStartTime())) {
        Log::Error("Music can't be looped");
        return;
    }
    Current() = event;
    RefreshSongAndSectionFlags();
    ActiveMusicEventListUpdate(event);
    BehaviorCheck(event);
    if (songPlaying_->KeepPlayingWhenLooping)
        EndChangeWith(Other());
    else
        SetPreviousTrackBehaviour(Other());
    toggle_ = 1 - toggle_;
}

// --- The section that is left

void MusicManager::SetPreviousTrackBehaviour(const Event& previous)
{
    if (!previous || !songPlaying_)
        return;
    const double now = AudioClock::DSPTime();
    const Transition behavior = songPlaying_->PreviousTrackTransitionBehaviour;
    const bool hasSyncPoints = songPlayed_ && songPlayed_->TransitionTime == TransitionTime::NextSyncPoint;
    // The section coming in chooses what happens to the one before. Sync points in the section
    // being left override that with a fade, unless an ending comes in.
    const bool fades = (hasSyncPoints && !songToPlay_->IsSongEnding) || behavior == Transition::FadeOut;
    // A requested change fades at its boundary: at clock time 100 with 1.5 seconds to wait, the
    // alarm is set for 101.5. A loop lets the old pass run one beat beyond the loop point.
    if (fades && changeSection_)
        FadeOutAt(now + startTime_, previous, hasSyncPoints);
    else if (fades)
        FadeOutAt(now + loopPointStartTime_ + songPlaying_->BeatLength(), previous, false);
    else if (behavior == Transition::Stitch)
        previous->ScheduleStop(now + (changeSection_ ? startTime_ : loopPointStartTime_));
    else
        EndChangeWith(previous);
}

void MusicManager::FadeOutAt(double dspTime, const Event& previous, bool atSyncPoint)
{
    // What a loop leaves fades in any case, also if a change is asked for meanwhile.
    const int change = changeSection_ ? ++change_ : 0;
    // The alarm shares ownership of the event, which therefore still exists when the time comes.
    AudioClock::AddAlarm(AudioUpdateType::LateUpdate, dspTime,
                         [self = engine::Ref(this), previous, atSyncPoint, change](double) {
                             // A number of 0 marks a loop and skips the comparison; real numbers
                             // start at 1.
                             if (!self || (change && self->change_ != change))
                                 return;
                             // From here on the section in charge may reach its loop point.
                             if (change)
                                 self->changeSection_ = false;
                             if (atSyncPoint)
                                 self->OnSyncPointReached(previous);
                             else
                                 previous->FadeOut();
                         });
}

void MusicManager::OnSyncPointReached(const Event& previous)
{
    if (!songPlayed_ || songPlayed_->TransitionPoints.empty()) {
        previous->FadeOut();
        return;
    }
    const auto& points = songPlayed_->TransitionPoints;
    const bool isThere = transitionPointIndex_ < points.size();
    const MusicSection::TransitionPoint& point = points[isThere ? transitionPointIndex_ : 0];
    // Without a point the time is 0, and `SyncPointFade` silences the event at once.
    Run(MusicEvent::SyncPointFade(previous, point.FadeCurve, isThere ? point.FadeTime : 0));
}

/// It plays on to its end, and only then another loop point may come.
void MusicManager::EndChangeWith(const Event& event)
{
    // Without a first voice there is no stop to wait for, and the flag would stay set.
    if (AudioSourceController* voice = event ? event->First() : nullptr)
        voice->OnStop.Add([self = engine::Ref(this), change = ++change_](AudioSourceController&) {
            if (self && self->change_ == change)
                self->changeSection_ = false;
        });
    else
        changeSection_ = false;
}

// --- Songs by name

void MusicManager::LoadSong(const Section& song)
{
    // Compares pointers, so two different sections with one name can both be loaded.
    if (std::ranges::find(songs_, song) != songs_.end())
        Log::Warning("Song is already loaded in Music Manager.", song->Id());
    else
        songs_.push_back(song);
}

void MusicManager::UnloadSong(const Section& song)
{
    if (!songs_.empty() && std::erase(songs_, song) == 0)
        Log::Warning("The song you are trying to remove is not loaded in the Music Manager.", song->Id());
}

bool MusicManager::FindSong(std::string_view name)
{
    // The match is case-sensitive, and an empty name fits the first song.
    const auto found =
        std::ranges::find_if(songs_, [&](const Section& song) { return song->Name().find(name) != std::string::npos; });
    if (found == songs_.end()) {
        Log::Error(
            "Song name string not matching references in Music Manager. Check spelling or add correct Audio "
            "Asset to Music Manager" +
            std::string(name));
        return false;
    }
    // A loop point reached before `PlaySong` is called goes on to this section, since
    // `LoopOnLoopPoint` plays `songToPlay_`.
    songToPlay_ = *found;
    return true;
}

void MusicManager::PlaySong(std::string_view name)
{
    // The copy matters: `CancelTransition` can reassign `songToPlay_` during the call, and a
    // reference to it would then mean another section halfway through.
    if (FindSong(name))
        PlaySong(Section(songToPlay_));
}

}  // namespace Sonwick
