#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "audio/AudioAsset.h"

namespace engine {
class SpaceCollider;
}

namespace Sonwick {

/// How surfaces sound: what they let through, and what they throw back.
class AudioMaterialConfig final : public AudioAsset {
public:
    struct AudioMaterial {
        std::string Material;           ///< of a `SpaceCollider`
        float OcclusionMultiplier = 1;  ///< 0 lets everything through
        float ReverbAbsorption = 0;     ///< 1 throws nothing back
        void Describe(engine::Fields& f);
    };
    std::vector<AudioMaterial> Materials;

    std::map<std::string, float> OcclusionLookup, ReverbLookup;
    std::set<std::string> PassThroughMaterials;  ///< as if they weren't there

    void Describe(engine::Fields& f) override;
    /// Of two equal names the first stays, with an error.
    void OnAssetEnabled() override;
};

}  // namespace Sonwick
