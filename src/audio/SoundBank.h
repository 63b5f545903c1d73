#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "audio/AudioAsset.h"

namespace Sonwick {

/// Sounds by name.
class SoundBank final : public AudioAsset {
public:
    std::map<std::string, std::shared_ptr<AudioAsset>, std::less<>> RuntimeAssetLookup;

    /// Null if there is none of exactly this name.
    AudioAsset* FindAsset(std::string_view name) const;

    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override;

private:
    struct Entry {
        std::string kind;  ///< "cue", "random" or "layers"
        std::string bus;
        bool loop = false;
        std::vector<std::string> clips;
        std::vector<float> pitch;
        void Describe(engine::Fields& f);
    };
    std::map<std::string, Entry> entries_;
};

}  // namespace Sonwick
