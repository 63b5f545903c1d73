#pragma once

#include <memory>
#include <vector>

#include "audio/AudioAsset.h"
#include "audio/assets/AudioVolume.h"
#include "engine/base/Curve.h"

namespace Sonwick {

/// One sound of a layer container, and for which intensities (0 to 1) it is there.
struct AudioLayer {
    std::shared_ptr<AudioAsset> Asset;  ///< a cue or a random container
    float Delay = 0;                    ///< seconds
    float MinIntensity = 0, MaxIntensity = 1;
    bool IntensityVolume = false;  ///< its volume follows the curve
    engine::Curve IntensityVolumeCurve = engine::Curve::Constant(1);
    std::shared_ptr<AudioVolume> Volume = std::make_shared<AudioVolume>();

    bool InIntensityRange(float normalized) const;
    float GetIntensityVolume(float normalized) const;
    void Describe(engine::Fields& f);
};

/// Several sounds together: heads as it starts, loops while it plays, tails as it stops. With heads only it is an
/// ordinary short sound; everything else runs through an `AudioEvent`.
class AudioLayerContainer final : public AudioAsset, public ISoundBankable {
public:
    enum class LayerType { Head, Loop, Tail };

    bool IntensityDriven = false;  ///< the caller's function decides which layers are heard
    float MinIntensity = 0, MaxIntensity = 1;
    float LoopDelay = 0;  ///< seconds from the start of the sound
    std::vector<AudioLayer> Heads, Loops, Tails;
    std::shared_ptr<AudioVolume> Volume = std::make_shared<AudioVolume>();
    bool SyncRandom = false;  ///< random layers that start in one frame choose the same take

    float GetNormalizedIntensity(float raw) const;
    bool InRange(LayerType type, int index, float raw) const;
    bool InRange(const AudioLayer& layer, float raw) const;
    int GetDeterministicIndex(int number, int length) const;

    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override;
};

}  // namespace Sonwick
