/*
 * Keeps a voice's filter settings apart from the engine effects that carry them out, so that they
 * outlast the source the voice is heard through. `SetFilter` finds or creates the effect in the
 * source's slot, then hands it the enabled state and the values. The public fields are plain
 * numbers: after changing one, `UpdateValues` must be called before an effect already in place
 * hears of it. A concrete filter supplies only its slot, its fields and a `Tell`.
 */
#pragma once

#include <memory>

#include "audio/voices/AudioSourceRefs.h"

namespace Sonwick {

enum class EngineFilterType { LowPassFilter, HighPassFilter, EchoFilter, ChorusFilter, ReverbFilter, DistortionFilter };

/// What one of the engine's effects is set to for one voice. The effect itself belongs to the source that the voice is
/// heard through, so there is none while it isn't heard.
class EngineFilterBase {
public:
    // Filters are owned as `std::unique_ptr<EngineFilterBase>`, so deletion has to reach the
    // derived class.
    virtual ~EngineFilterBase() = default;

    /// Null while the voice has no source.
    virtual void SetFilter(AudioSourceRefs* source) = 0;
    virtual engine::SoundFilter* Filter() const = 0;
    /// Tells the effect all values.
    virtual void UpdateValues() = 0;
    void SetEnabled(bool enabled);

protected:
    bool enabled_ = true;
};

std::unique_ptr<EngineFilterBase> MakeEngineFilter(EngineFilterType type);

// `Place` is a pointer to the member of `AudioSourceRefs` that holds this kind of effect. Two
// filters of one type on the same source would therefore share one effect, and the last to write
// would win.
template <class Effect, std::shared_ptr<Effect> AudioSourceRefs::*Place>
class EngineFilterOf : public EngineFilterBase {
public:
    void SetFilter(AudioSourceRefs* source) final
    {
        // Only this reference is dropped: the effect stays in the old source's slot with the
        // values and enabled state it had.
        filter_ = nullptr;
        if (!source)
            return;
        // An effect left there earlier is reused, which is why the state and all values are
        // written again below.
        if (!(source->*Place))
            source->*Place = std::make_shared<Effect>();
        filter_ = source->*Place;
        filter_->enabled = enabled_;
        UpdateValues();
    }
    engine::SoundFilter* Filter() const final { return filter_.get(); }
    void UpdateValues() final
    {
        // Without a source nothing is lost, as the next `SetFilter` tells the effect what the
        // fields hold by then.
        if (filter_)
            Tell(*filter_);
    }

private:
    virtual void Tell(Effect& effect) const = 0;
    std::shared_ptr<Effect> filter_;
};

class EngineFilterLP final : public EngineFilterOf<engine::LowPassFilter, &AudioSourceRefs::LP> {
public:
    float Q = 1, Frequency = 250;  ///< hertz

private:
    void Tell(engine::LowPassFilter& pass) const override;
};

class EngineFilterHP final : public EngineFilterOf<engine::HighPassFilter, &AudioSourceRefs::HP> {
public:
    float Q = 1, Frequency = 1000;  ///< hertz

private:
    void Tell(engine::HighPassFilter& pass) const override;
};

class EngineFilterEcho final : public EngineFilterOf<engine::EchoFilter, &AudioSourceRefs::Echo> {
public:
    float Delay = 500;  ///< milliseconds
    float DecayRatio = 0.5f, DryMix = 1, WetMix = 1;

private:
    void Tell(engine::EchoFilter& echo) const override;
};

class EngineFilterChorus final : public EngineFilterOf<engine::ChorusFilter, &AudioSourceRefs::Chorus> {
public:
    float DryMix = 0.5f, WetMix1 = 0.5f, WetMix2 = 0.5f, WetMix3 = 0.5f;
    float Delay = 40;   ///< milliseconds
    float Rate = 0.8f;  ///< hertz
    float Depth = 0.03f;

private:
    void Tell(engine::ChorusFilter& chorus) const override;
};

/// In the units of `engine::ReverbFilter`.
class EngineFilterReverb final : public EngineFilterOf<engine::ReverbFilter, &AudioSourceRefs::Reverb> {
public:
    float DryLevel = -200, Room = -225, RoomHF = -500, RoomLF = -430;
    float DecayTime = 0.95f, DecayHFRatio = 0.55f;
    float ReflectionsLevel = -1200, ReflectionsDelay = 0.03f;
    float ReverbLevel = -230, ReverbDelay = 0.02f;
    float HFReference = 4800, LFReference = 280;
    float Diffusion = 50, Density = 60;

private:
    void Tell(engine::ReverbFilter& reverb) const override;
};

class EngineFilterDistortion final : public EngineFilterOf<engine::DistortionFilter, &AudioSourceRefs::Distortion> {
public:
    float Level = 0.5f;

private:
    void Tell(engine::DistortionFilter& distortion) const override;
};

}  // namespace Sonwick
