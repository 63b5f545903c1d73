#include "audio/AudioManager.h"

#include "audio/SoundBank.h"
#include "engine/assets/Assets.h"

namespace Sonwick {

AudioManager::AudioManager() : GloablSoundBank(std::make_shared<SoundBank>()) {}

AudioManager* AudioManager::Instance()
{
    static AudioManager instance;
    return &instance;
}

void AudioManager::ResetStatics()
{
    Instance()->GloablSoundBank = std::make_shared<SoundBank>();
}

void AudioManager::Initialize()
{
    if (auto bank = engine::Assets::LoadNow<SoundBank>("SoundBank"))
        GloablSoundBank = std::move(bank);
}

}  // namespace Sonwick
