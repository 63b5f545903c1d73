#pragma once

#include <memory>

#include "audio/AudioAsset.h"
#include "audio/effects/AudioFilters.h"
#include "audio/effects/AudioMaterialConfig.h"
#include "audio/effects/FixedSizeFloatQueue.h"
#include "engine/physics/Space.h"

namespace Sonwick {

/// How what stands between a sound and the listener is measured.
class AudioOcclusionConfig final : public AudioAsset {
public:
    bool BasicOcclusion = false;  ///< one straight ray instead of many
    unsigned Layers = 0;          ///< one bit for each layer that can be in the way
    float MinDistance = 1;        ///< of the places around the source that are tried
    float MaxDistance = 50;       ///< beyond it nothing is measured
    int DetectionSize = 50;       ///< so many samples are averaged
    int UpdateRate = 1;           ///< samples in each update
    bool HitTriggers = false;
    std::shared_ptr<AudioMaterialConfig> MaterialConfig;
    bool StartOccluded = false;
    bool UseHighShelfFilter = false;  ///< the voice gets duller
    float FilterMinGain = -20, FilterQ = 0.6f, FilterFrequency = 250;

    void Describe(engine::Fields& f) override;
};

/// How much a voice is covered: from 0 (clear) to 1.
class AudioOcclusionBase {
public:
    explicit AudioOcclusionBase(const AudioOcclusionConfig& config);
    virtual ~AudioOcclusionBase() = default;

    float OccLvl = 0;
    std::shared_ptr<BiquadFilters> Filter;

    /// Before the voice is first heard.
    void Begin(engine::Vector3 source);
    /// Out of range the level stays as it is.
    void UpdateOcclusion(engine::Vector3 source);

protected:
    struct Hits {
        int count = 0;
        bool known = false;  ///< of at least one the material is known
        float most = 0;      ///< of the known ones
        void Add(const Hits& other);
        float Level() const { return count == 0 ? 0 : known ? most : 1; }
    };
    Hits Cast(engine::Vector3 from, engine::Vector3 to) const;
    virtual void Measure(engine::Vector3 source, engine::Vector3 listener) = 0;
    virtual int FirstMeasurements() const { return 1; }
    void GlideTo(float level);

    engine::Ref<const AudioOcclusionConfig> config_;
};

class AudioOcclusionBasic final : public AudioOcclusionBase {
public:
    using AudioOcclusionBase::AudioOcclusionBase;

private:
    void Measure(engine::Vector3 source, engine::Vector3 listener) override;
};

/// Also tries ways around: from places beside the source to places beside the listener.
class AudioOcclusion final : public AudioOcclusionBase {
public:
    explicit AudioOcclusion(const AudioOcclusionConfig& config);

private:
    void Measure(engine::Vector3 source, engine::Vector3 listener) override;
    int FirstMeasurements() const override { return samples_.Capacity() / SamplesEach(); }
    int SamplesEach() const;
    void TakeSample(engine::Vector3 source, engine::Vector3 listener, engine::Vector3 beside);

    FixedSizeFloatQueue samples_;
};

}  // namespace Sonwick
