/*
 * Turns the edited list of materials into tables searched by name, so that a ray's hit can be
 * looked up by its collider's material.
 */
#include "audio/effects/AudioMaterialConfig.h"

#include "engine/base/Log.h"
#include "engine/json/Fields.h"

namespace Sonwick {

void AudioMaterialConfig::AudioMaterial::Describe(engine::Fields& f)
{
    f("Material", Material)("OcclusionMultiplier", OcclusionMultiplier)("ReverbAbsorption", ReverbAbsorption);
}

void AudioMaterialConfig::Describe(engine::Fields& f)
{
    f("Materials", Materials, engine::Fields::Replace);
}

// Starts from empty tables, so it can run again after the list has changed.
void AudioMaterialConfig::OnAssetEnabled()
{
    OcclusionLookup.clear();
    ReverbLookup.clear();
    PassThroughMaterials.clear();
    for (const AudioMaterial& one : Materials) {
        if (one.Material.empty())
            continue;
        // A repeated name skips the rest too, so all tables take their values from the same entry.
        if (!OcclusionLookup.emplace(one.Material, one.OcclusionMultiplier).second) {
            engine::Log::Error("AudioMaterialConfig " + Name() + " has \"" + one.Material + "\" twice", Id());
            continue;
        }
        ReverbLookup.emplace(one.Material, one.ReverbAbsorption);
        // Both must match exactly; an occlusion of 0.01 already keeps a material out.
        if (one.OcclusionMultiplier == 0 && one.ReverbAbsorption == 1)
            PassThroughMaterials.insert(one.Material);
    }
}

}  // namespace Sonwick
