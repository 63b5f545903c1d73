#pragma once

#include <memory>
#include <vector>

#include "audio/AudioAsset.h"
#include "audio/effects/AudioMaterialConfig.h"
#include "audio/effects/FixedSizeFloatQueue.h"
#include "audio/effects/ReverbOutput.h"
#include "engine/base/Curve.h"
#include "engine/physics/Space.h"

namespace Sonwick {

/// Which reverb there is, and how the dynamic one measures the room.
class DynamicReverbConfig final : public AudioAsset {
public:
    bool Basic = false;  ///< rooms are told by zones instead
    unsigned Layers = 0;
    int RaysAmount = 128;
    int CollideInfoSize = 512;  ///< so many rays are averaged
    float DetectionRange = 80, ActualRange = 80;
    float DetectionAngleLow = -6, DetectionAngleHigh = 90;  ///< degrees above the horizon
    float InitialDiffusion = 50;
    std::shared_ptr<AudioMaterialConfig> MaterialConfig;
    engine::Curve RoomSizeCurve = engine::Curve::Linear(0, 0, 100, 100);
    engine::Curve OutdoornessCurve = engine::Curve::Linear(0, 0, 100, 100);
    bool EnableEcho = false;

    void Describe(engine::Fields& f) override;
};

class ReverbZone;

/// Feels its way around the listener and lets the mix sound like the place. Everything it says of a room is between 0
/// and 100.
class AudioDynamicReverb final : public engine::Component {
public:
    bool Bypass = false;
    float RoomSize = 50, Outdoorness = 50, ReverbTime = 50, Diffusion = 50;
    float DelayTime = 500, Decay = 0, MaxChannels = 0, Dry = 1, Wet = 0;  ///< of the echo

    void Initialize(std::shared_ptr<DynamicReverbConfig> config);
    void UpdateReverb(float seconds);
    void EnterReverbZone(ReverbZone& zone);
    void ExitReverbZone(const ReverbZone& zone);

private:
    void CalculateReverb(float seconds);
    void CalculateEcho(float seconds);
    void Raycasts();
    void Write();
    /// The mean of what the zones set, or else what was measured.
    float Choose(float ReverbZone::*value, float measured) const;

    std::shared_ptr<DynamicReverbConfig> config_;
    std::unique_ptr<FixedSizeFloatQueue> hits_, lengths_, reflections_;
    std::vector<engine::Ref<ReverbZone>> zones_;
    engine::SpaceRays rays_;
    ReverbOutput output_;
};

/// A place whose sound is partly set by hand.
class ReverbZone final : public engine::Component {
public:
    float ReverbTime = -1, Diffusion = -1, RoomSize = -1, Outdoorness = -1;  ///< -1: as measured
    bool EchoEnabled = false;
    float DelayTime = 500, Decay = 0, MaxChannels = 0, Dry = 1, Wet = 1;
    bool InZone = false;

private:
    void OnStart() override;
    void OnDisable() override { Leave(); }
    void Enter(engine::SpaceCollider& other);
    void Exit(engine::SpaceCollider& other);
    void Leave();
};

}  // namespace Sonwick
