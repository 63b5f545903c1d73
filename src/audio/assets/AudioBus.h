#pragma once

#include <memory>
#include <string>

#include "audio/AudioAsset.h"
#include "audio/assets/AudioVolume.h"

namespace Sonwick {

/// The player's sliders, and what else is set for a kind of sounds as a whole.
enum class AudioSettingsGroupType { SFX, Music, VO, UI, Environment, Foley };

/// Where voices go, and how loud all of them are.
class AudioBus final : public AudioAsset {
public:
    AudioSettingsGroupType AudioSettingsGroup = AudioSettingsGroupType::SFX;
    std::string MixerGroup;  ///< its name in the mixer; the bus's own when none is given
    std::shared_ptr<AudioVolume> BusVolume = std::make_shared<AudioVolume>();

    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override;
};

}  // namespace Sonwick
