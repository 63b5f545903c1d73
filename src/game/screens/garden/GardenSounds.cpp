#include "game/screens/garden/GardenSounds.h"

#include "audio/AudioManager.h"
#include "audio/MusicManager.h"
#include "audio/SoundBank.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"

namespace Scrumble {

void GardenSounds::OnStart()
{
    Listen(EnvironmentIndexVariable::Palette().Cell(), &GardenSounds::PlayPlace);
    GameEvents::AddListener(this, &GardenSounds::OnEndlessModeStarted);
}

void GardenSounds::OnFrame(float)
{
    // The first scene is there before the sounds are.
    if (plays_ || Sonwick::AudioManager::Instance()->GloablSoundBank->RuntimeAssetLookup.empty())
        return;
    plays_ = true;
    PlaySong();
    PlayPlace();
}

void GardenSounds::OnDestroy()
{
    place_.Stop();
}

void GardenSounds::PlaySong()
{
    const Player* player = Scrumble::Instance().Player();
    const bool endless = player && player->IsActive() && player->EndlessMode;
    if (auto* music = Sonwick::MusicManager::Instance())
        music->PlaySong(endless ? "music_endless_loop" : song);
}

void GardenSounds::PlayPlace()
{
    if (!plays_)
        return;
    const auto theme = EnvironmentIndexVariable::CurrentTheme();
    const char* name = theme && theme->IsDarkMode() ? "env_night_loop" : "env_day_loop";
    Sonwick::AudioAsset* sound = Sonwick::AudioManager::Instance()->GloablSoundBank->FindAsset(name);
    if (place_.IsPlaying() && place_.Asset() == sound)
        return;
    place_.Stop();
    place_ = Sonwick::AudioEvent(sound, this);
    place_.Play();
}

}  // namespace Scrumble
