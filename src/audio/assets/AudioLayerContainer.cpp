/*
 * Decides which layers of a container are heard at an intensity, and how loud the curve makes
 * them. A raw value is first normalized to 0 to 1 by the container's bounds and then compared with
 * each layer's own range. Enabling the container passes the call on to the assets written inside
 * its layers.
 */
#include "audio/assets/AudioLayerContainer.h"

#include <fmt/format.h>

#include "audio/AudioUtil.h"
#include "audio/assets/CurveFields.h"
#include "engine/base/Log.h"
#include "engine/json/Fields.h"

namespace Sonwick {

bool AudioLayer::InIntensityRange(float normalized) const
{
    // The upper end is excluded, so at 0.5 the layers 0 to 0.5 and 0.5 to 1 don't both sound. The
    // extra cases let 1 belong to a layer that ends at 1, and 0 to one that covers only 0.
    return (normalized == 1 && MaxIntensity == 1) || (normalized == 0 && MinIntensity == 0) ||
           (MinIntensity <= normalized && normalized < MaxIntensity);
}

float AudioLayer::GetIntensityVolume(float normalized) const
{
    if (!IntensityVolume || IntensityVolumeCurve.Keys().empty())
        return 1;
    return engine::Clamp01(IntensityVolumeCurve.Evaluate(normalized));
}

void AudioLayer::Describe(engine::Fields& f)
{
    f("Asset", Asset)("Delay", Delay)("MinIntensity", MinIntensity)("MaxIntensity", MaxIntensity);
    f("IntensityVolume", IntensityVolume);
    DescribeCurve(f, "IntensityVolumeCurve", IntensityVolumeCurve);
    f("Volume", Volume);
}

float AudioLayerContainer::GetNormalizedIntensity(float raw) const
{
    // Equal bounds would divide by zero. With bounds 10 and 20, a raw 15 gives 0.5 and 25 is held
    // at 1.
    return MinIntensity == MaxIntensity ? 0 : engine::Clamp01((raw - MinIntensity) / (MaxIntensity - MinIntensity));
}

bool AudioLayerContainer::InRange(LayerType type, int index, float raw) const
{
    // Returns before the index is checked. The overload that takes a layer makes no such exception
    // and compares the range regardless.
    if (!IntensityDriven || MinIntensity == MaxIntensity)
        return true;
    const auto& layers = type == LayerType::Head ? Heads : type == LayerType::Loop ? Loops : Tails;
    if (index >= 0 && index < int(layers.size()))
        return InRange(layers[std::size_t(index)], raw);
    engine::Log::Warning(fmt::format("index {} is out of bounds for AudioLayer {}!", index, Name()), Id());
    return false;
}

bool AudioLayerContainer::InRange(const AudioLayer& layer, float raw) const
{
    return layer.InIntensityRange(GetNormalizedIntensity(raw));
}

int AudioLayerContainer::GetDeterministicIndex(int number, int length) const
{
    // An empty list gives -1, which must not be used as an index.
    return length > 0 ? ConstantTimeRandom::GetRandomInt(number, Id(), 0, length) : -1;
}

void AudioLayerContainer::Describe(engine::Fields& f)
{
    AudioAsset::Describe(f);
    f("_intensityDriven", IntensityDriven)("_minIntensity", MinIntensity)("_maxIntensity", MaxIntensity);
    f("_loopDelay", LoopDelay)("Heads", Heads, engine::Fields::Replace)("Loops", Loops, engine::Fields::Replace);
    f("Tails", Tails, engine::Fields::Replace)("Volume", Volume)("_syncRandom", SyncRandom);
}

void AudioLayerContainer::OnAssetEnabled()
{
    for (const auto* layers : {&Heads, &Loops, &Tails})
        for (const AudioLayer& layer : *layers)
            if (layer.Asset && layer.Asset->Address().empty())  // written here, and not an asset of its own
                layer.Asset->OnAssetEnabled();
}

}  // namespace Sonwick
