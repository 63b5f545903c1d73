#pragma once

#include <memory>

#include "audio/assets/AudioVolume.h"
#include "audio/assets/IVirtualizable.h"
#include "audio/voices/IAudioBehaviour.h"

namespace Sonwick {

class AudioSourceController;

/// Holds voices of several cues together: one volume, one limit, and perhaps a budget for how loud they are in sum.
class VoltageControlledAmplifier final : public IVirtualizable, public IAudioBehaviour {
public:
    enum class VolumeType { Attenuation, RTPC, Final };

    ~VoltageControlledAmplifier() override;

    std::shared_ptr<AudioVolume> Volume = std::make_shared<AudioVolume>();
    std::shared_ptr<AudioVolume> Normalizer = std::make_shared<AudioVolume>();
    float NormalizeAgainstSum = -1;                   ///< above 0: so many full voices are as loud as it gets
    VolumeType VolumeMode = VolumeType::Attenuation;  ///< which level of its voices is summed

    /// From now on until it stops, the voice counts here.
    void RegisterASC(AudioSourceController& voice);
    void CalculateNormalizer(float seconds);

    void AudioLateUpdate(float seconds) override { CalculateNormalizer(seconds); }
    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override;

private:
    float cachedVolume_ = 1;
};

}  // namespace Sonwick
