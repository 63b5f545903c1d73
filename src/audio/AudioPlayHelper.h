#pragma once

#include <string_view>

#include "engine/base/Math.h"
#include "engine/objects/Tracked.h"
#include "engine/sound/SoundMixer.h"

namespace Sonwick {

class AudioAsset;

class AudioPlayHelper {
public:
    /// Plays a sound once. Without an asset there is a warning and no sound.
    static engine::SoundSource Play(AudioAsset* asset, engine::Vector3 worldPosition = {},
                                    const engine::Tracked* owner = nullptr);
    /// The sound of this name in the global bank.
    static engine::SoundSource Play(std::string_view name, engine::Vector3 worldPosition = {},
                                    const engine::Tracked* owner = nullptr);
};

}  // namespace Sonwick
