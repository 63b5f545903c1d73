/*
 * Copies the settings of one voice's filters into the engine's effects, and creates the filter
 * object for a given type. `SetFilter` and `UpdateValues` in the header end in the `Tell` methods
 * here, which write every setting each time. Delays held in milliseconds become seconds on the
 * way; the other values pass through unchanged.
 */
#include "audio/effects/EngineFilters.h"

namespace Sonwick {

void EngineFilterBase::SetEnabled(bool enabled)
{
    // Kept even while there is no effect, because `SetFilter` applies it to the next one.
    enabled_ = enabled;
    if (engine::SoundFilter* filter = Filter())
        filter->enabled = enabled;
}

std::unique_ptr<EngineFilterBase> MakeEngineFilter(EngineFilterType type)
{
    switch (type) {
        case EngineFilterType::LowPassFilter:
            return std::make_unique<EngineFilterLP>();
        case EngineFilterType::HighPassFilter:
            return std::make_unique<EngineFilterHP>();
        case EngineFilterType::EchoFilter:
            return std::make_unique<EngineFilterEcho>();
        case EngineFilterType::ChorusFilter:
            return std::make_unique<EngineFilterChorus>();
        case EngineFilterType::ReverbFilter:
            return std::make_unique<EngineFilterReverb>();
        case EngineFilterType::DistortionFilter:
            return std::make_unique<EngineFilterDistortion>();
    }
    // Reached only by a value outside the enumerators, since each of those returns above; a caller
    // that casts numbers must expect null.
    return nullptr;
}

void EngineFilterLP::Tell(engine::LowPassFilter& pass) const
{
    pass.resonance = Q;
    pass.frequency = Frequency;
}

void EngineFilterHP::Tell(engine::HighPassFilter& pass) const
{
    pass.resonance = Q;
    pass.frequency = Frequency;
}

void EngineFilterEcho::Tell(engine::EchoFilter& echo) const
{
    // The default of 500 milliseconds arrives as 0.5 seconds.
    echo.delay = Delay / 1000;
    echo.decay = DecayRatio;
    echo.dry = DryMix;
    echo.wet = WetMix;
}

void EngineFilterChorus::Tell(engine::ChorusFilter& chorus) const
{
    chorus.dry = DryMix;
    chorus.wet[0] = WetMix1;
    chorus.wet[1] = WetMix2;
    chorus.wet[2] = WetMix3;
    // The default of 40 arrives as 0.04; `Delay` is a float, so the division keeps the fraction.
    chorus.delay = Delay / 1000;
    chorus.rate = Rate;
    chorus.depth = Depth;
}

void EngineFilterReverb::Tell(engine::ReverbFilter& reverb) const
{
    reverb.dryLevel = DryLevel;
    reverb.room = Room;
    reverb.roomHF = RoomHF;
    reverb.roomLF = RoomLF;
    reverb.decayTime = DecayTime;
    reverb.decayHFRatio = DecayHFRatio;
    reverb.reflections = ReflectionsLevel;
    reverb.reflectDelay = ReflectionsDelay;
    reverb.reverb = ReverbLevel;
    reverb.reverbDelay = ReverbDelay;
    reverb.hfReference = HFReference;
    reverb.lfReference = LFReference;
    reverb.diffusion = Diffusion;
    reverb.density = Density;
}

void EngineFilterDistortion::Tell(engine::DistortionFilter& distortion) const
{
    distortion.level = Level;
}

}  // namespace Sonwick
