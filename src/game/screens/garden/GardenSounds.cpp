/*
 * Loops one background sound that fits the garden's theme: OnFrame waits until the day sound can
 * be found, and from then on PlayPlace also answers changes of the environment index.
 */
#include "game/screens/garden/GardenSounds.h"

#include "audio/AudioPlayHelper.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"

namespace Scrumble {

void GardenSounds::OnStart()
{
    Listen(EnvironmentIndexVariable::Palette().Cell(), &GardenSounds::PlayPlace);
}

void GardenSounds::OnFrame(float)
{
    // The first scene is there before the sounds are.
    if (!plays_ && Sonwick::AudioPlayHelper::Find("env_day_loop")) {
        plays_ = true;
        PlayPlace();
    }
}

void GardenSounds::PlayPlace()
{
    if (!plays_)
        return;
    const auto theme = EnvironmentIndexVariable::CurrentTheme();
    const char* name = theme && theme->IsDarkMode() ? "env_night_loop" : "env_day_loop";
    Sonwick::AudioAsset* sound = Sonwick::AudioPlayHelper::Find(name);
    // Going between two places with the same sound lets the loop run on instead of starting it
    // afresh.
    if (place_.IsPlaying() && place_.Asset() == sound)
        return;
    place_.Stop();
    place_ = Sonwick::AudioEvent(sound, this);
    place_.Play();
}

}  // namespace Scrumble
