/*
 * Moves the volume of the music bus on each frame towards half its initial level while a voice of
 * the flea is audible, otherwise back to full, and sets the low-pass of its mixer group by whether
 * a shop is active.
 */
#include "game/effects/MusicInBackground.h"

#include <algorithm>

#include "audio/AudioManager.h"
#include "audio/voices/AudioReferenceManager.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/app/Runtime.h"
#include "engine/assets/Assets.h"
#include "engine/base/Time.h"
#include "game/common/GameEvents.h"
#include "game/shops/Shop.h"

namespace Scrumble {

void MusicInBackground::OnStart()
{
    music_ = engine::Assets::LoadNow<Sonwick::AudioBus>("Buses/Music");
    flea_ = engine::Assets::LoadNow<Sonwick::VoltageControlledAmplifier>("VCAs/Flea");
}

void MusicInBackground::OnFrame(float)
{
    constexpr float kShare = 0.5f, kSeconds = 0.2f, kDoor = 900;  // hertz
    const Sonwick::AudioManager* audio = Sonwick::AudioManager::Instance();
    if (!audio || !music_ || !flea_)
        return;
    const float full = music_->BusVolume->InitialVolume();
    const bool speaks = std::ranges::any_of(audio->References().GetVoices(*flea_),
                                            [](const auto* voice) { return voice->FinalVolume() > 0; });
    // The whole way between the two levels takes 0.2 seconds: with a full volume of 1, a frame of
    // 0.02 seconds moves it by 0.05. Unscaled time keeps the fade going while the game's clock
    // stands still.
    const float step = full * (1 - kShare) / kSeconds * engine::Time::UnscaledDelta();
    music_->BusVolume->SetValue(engine::MoveTowards(music_->BusVolume->Value(), speaks ? full * kShare : full, step));

    const Ref<Shop> shop = GameEvents::ActiveShop;
    engine::Runtime::Current().mixer.AddGroup(music_->MixerGroup).SetLowPass(shop ? kDoor : 0);
}

}  // namespace Scrumble
