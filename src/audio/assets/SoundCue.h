#pragma once

#include <memory>
#include <vector>

#include "audio/assets/AudioRTPC.h"
#include "audio/assets/AudioVolume.h"
#include "audio/assets/IVirtualizable.h"

namespace engine {
class SoundClip;
}

namespace Sonwick {

class AudioBus;
class AudioOcclusionConfig;
class VoltageControlledAmplifier;

/// A parameter that can follow a curve, and how fast it does.
struct CueParameter {
    explicit CueParameter(TermType type, YAxisType axis) : Term(type, axis, AudioRTPC::GetYDefaultValue(axis)) {}

    AudioRTPCTerm Term;
    float Lerp = 0;  ///< share of the gap that closes in a second; 0: all of it at once
};

/// One clip, and how it is played.
class SoundCue final : public IVirtualizable, public ISoundCueProvider, public ISoundBankable {
public:
    std::shared_ptr<engine::SoundClip> Clip;
    int Priority = 128;  ///< 0 is the most important
    std::shared_ptr<AudioBus> Bus;
    std::shared_ptr<AudioVolume> Volume = std::make_shared<AudioVolume>();
    float Pitch = 1;  ///< also of voices that play it already
    float Pan = 0;
    float SpatialBlend = 0;  ///< 0: as it is; 1: where it is in the world
    float Spread = 0;        ///< degrees
    float Doppler = 0;
    bool Loop = false;
    bool RandomTime = false;  ///< starts anywhere in the clip
    float FadeIn = 0, FadeOut = 0;
    std::shared_ptr<AudioRTPCXProvider> RTPCXProvider;
    std::shared_ptr<AudioOcclusionConfig> OcclusionConfig;
    float Delay = 0, Offset = 0;  ///< seconds; as authored again whenever the asset is enabled
    bool DontAutoHibernate = false;
    std::vector<std::shared_ptr<VoltageControlledAmplifier>> VCAs;

    CueParameter Attenuation{TermType::Constant, YAxisType::Volume};
    CueParameter VolumeRTPC{TermType::None, YAxisType::Volume};
    CueParameter PitchRTPC{TermType::None, YAxisType::Pitch};
    CueParameter PanRTPC{TermType::None, YAxisType::Panning};
    CueParameter SpatialBlendRTPC{TermType::None, YAxisType::SpatialBlend};
    CueParameter SpreadRTPC{TermType::None, YAxisType::Spread};

    /// Whether any curve but the attenuation changes something.
    bool HasRTPC() const;

    SoundCue* GetCue() override { return this; }
    std::vector<SoundCue*> GetAllCues() const override { return {const_cast<SoundCue*>(this)}; }
    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override;

private:
    float delay_ = 0, offset_ = 0;
};

}  // namespace Sonwick
