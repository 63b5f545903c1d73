/*
 * Plays one asset through an event that it keeps, and lets static players be silenced by their
 * distance. While there is no manager, registering and playing wait for the signal that it is
 * initialized. heard_ holds back the start on enabling, and SetHeard makes up for it later.
 */
#include "audio/scene/AudioPlayer.h"

#include "audio/AudioManager.h"
#include "audio/voices/AudioListenerController.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

void AudioPlayer::OnCreate()
{
    Static = Static || Object().isStatic;
    if (!Static)
        return;
    if (AudioManager::Instance())
        Register();
    else
        Listen(AudioManager::OnAudioManagerInitialized(), &AudioPlayer::Register);
}

void AudioPlayer::Register()
{
    AudioManager::Instance()->ListenerController().RegisterStaticAudioPlayer(*this);
}

void AudioPlayer::OnEnable()
{
    if (!PlayOnEnable || !heard_)
        return;
    if (AudioManager::Instance())
        Play();
    else
        Listen(AudioManager::OnAudioManagerInitialized(), &AudioPlayer::Play);
}

void AudioPlayer::OnDisable()
{
    // Drops a start that still waits for the manager, or it would sound from a disabled player.
    Unlisten(AudioManager::OnAudioManagerInitialized(), &AudioPlayer::Play);
    if (StopOnDisable)
        Stop();
}

void AudioPlayer::OnDestroy()
{
    if (AudioManager* manager = AudioManager::Instance(); manager && Static)
        manager->ListenerController().DeregisterStaticAudioPlayer(*this);
}

void AudioPlayer::Play()
{
    if (!Asset || IsDestroyed())
        return;
    if (event_.Asset() != Asset.Get()) {
        // The old sound has to stop before its event is replaced, since event_ is what Stop acts
        // on.
        event_.Stop();
        event_ = AudioEvent(Asset.Get(), this);
    }
    if (FollowTransform)
        event_.Play({}, this, &Object());
    else
        event_.Play(Object().Position(), this);
}

void AudioPlayer::SetHeard(bool heard)
{
    if (heard_ == heard)
        return;
    heard_ = heard;
    // Goes through OnEnable, so coming near starts the sound only if PlayOnEnable is set.
    if (heard && IsActiveAndEnabled())
        OnEnable();
    else if (!heard && StopOnDisable)
        Stop();
}

}  // namespace Sonwick
