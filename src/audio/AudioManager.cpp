#include "audio/AudioManager.h"

#include "audio/SoundBank.h"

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

AudioAsset* SoundBank::FindAsset(std::string_view name) const
{
    const auto found = RuntimeAssetLookup.find(name);
    return found == RuntimeAssetLookup.end() ? nullptr : found->second.get();
}

}  // namespace Sonwick
