/*
 * Plays the sounds of an animator state as it begins, goes on and ends. Entering keeps the voices
 * of the loop sounds so that leaving can fade them out. Updates start timed events at most once in
 * a round and fade them at their stop time, with loopCount_ telling one round from the next.
 */
#include "audio/scene/AnimatorSound.h"

#include "audio/AudioPlayHelper.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

namespace {

void FadeOut(const VoiceRef& voice)
{
    if (voice && !voice->IsFadingOut())
        voice->FadeOut();
}

}  // namespace

VoiceRef AnimatorSound::PlaySound(const AnimatorOneshotSound& sound)
{
    const engine::SceneObject* place =
        sound.AudioTransformName.empty() ? nullptr : Object().FindDescendant(sound.AudioTransformName);
    if (!sound.Sound)
        return {};
    return AudioPlayHelper::Play(sound.Sound.Get(), PlaySettings{.owner = this, .follow = place ? place : &Object()});
}

void AnimatorSound::OnStateEnter()
{
    for (const AnimatorOneshotSound& sound : soundsOnEnter)
        PlaySound(sound);
    for (AnimatorLoopSound& sound : soundsOnLoop)
        sound.Asc = PlaySound(sound);
}

void AnimatorSound::OnStateUpdate(float time, bool loops)
{
    const int round = int(time);
    // In a looping state, going from 1.9 to 2.1 raises the round from 1 to 2 and lets the events
    // play again. Without loops they are reset only when the time falls back to an earlier round.
    if (loops ? loopCount_ < round : round < loopCount_)
        for (AnimatorSoundEvent& event : soundEvents)
            event.Played = false;
    loopCount_ = loops ? std::max(loopCount_, round) : round;
    // Leaves the share of the current round, 2.1 becoming 0.1, to compare with PlayTime and
    // StopTime.
    if (loops)
        time -= float(round);
    for (AnimatorSoundEvent& event : soundEvents) {
        if (event.Played) {
            if (event.StopTime > 0 && time > event.StopTime)
                FadeOut(event.Asc);
        } else if (time > event.PlayTime) {
            if (engine::Sparkle::RandomValue() < event.Probability)
                event.Asc = PlaySound(event);
            // Set even when the draw fails, so the chance is taken once in a round and not at each
            // update.
            event.Played = true;
        }
    }
}

void AnimatorSound::OnStateExit()
{
    for (const AnimatorLoopSound& sound : soundsOnLoop)
        FadeOut(sound.Asc);
    for (AnimatorSoundEvent& event : soundEvents) {
        if (stopAllOnExit)
            FadeOut(event.Asc);
        event.Played = false;
    }
    for (const AnimatorOneshotSound& sound : soundsOnExit)
        PlaySound(sound);
    loopCount_ = -1;
}

}  // namespace Sonwick
