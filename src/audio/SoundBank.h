#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "audio/AudioAsset.h"

namespace Sonwick {

/// Sounds by name.
class SoundBank final : public AudioAsset {
public:
    using AudioAsset::AudioAsset;

    std::map<std::string, std::shared_ptr<AudioAsset>, std::less<>> RuntimeAssetLookup;

    /// Null if there is none of exactly this name.
    AudioAsset* FindAsset(std::string_view name) const;
};

}  // namespace Sonwick
