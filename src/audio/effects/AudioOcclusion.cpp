/*
 * Estimates how covered a source is by casting rays between it and the listener, and turns that
 * into a level from 0 to 1 and the gain of a shelf filter. UpdateOcclusion calls Measure while the
 * source is in range; the basic kind judges by one straight ray, the other by an average over
 * random detours, corrected by the straight ray. Both end in GlideTo, which moves OccLvl
 * gradually.
 */
#include "audio/effects/AudioOcclusion.h"

#include <algorithm>

#include "audio/AudioManager.h"
#include "audio/AudioUtil.h"
#include "audio/voices/AudioListenerController.h"
#include "engine/base/Time.h"
#include "engine/json/Fields.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

using engine::Vector3;

void AudioOcclusionConfig::Describe(engine::Fields& f)
{
    f("BasicOcclusion", BasicOcclusion)("Layers", Layers)("MinDistance", MinDistance)("MaxDistance", MaxDistance);
    f("DetectionSize", DetectionSize)("UpdateRate", UpdateRate)("QueryTriggerInteraction", HitTriggers);
    f("MaterialConfig", MaterialConfig)("StartOccluded", StartOccluded)("UseHighShelfFilter", UseHighShelfFilter);
    f("FilterMinGain", FilterMinGain)("FilterQ", FilterQ)("FilterFrequency", FilterFrequency);
}

AudioOcclusionBase::AudioOcclusionBase(const AudioOcclusionConfig& config) : config_(&config)
{
    if (!config.UseHighShelfFilter)
        return;
    Filter = std::make_shared<BiquadFilters>();
    Filter->Q = config.FilterQ;
    Filter->Frequency = config.FilterFrequency;
}

void AudioOcclusionBase::Begin(Vector3 source)
{
    for (int i = FirstMeasurements(); i > 0; --i)
        UpdateOcclusion(source);
}

void AudioOcclusionBase::UpdateOcclusion(Vector3 source)
{
    const AudioManager* manager = AudioManager::Instance();
    if (!config_ || !manager)
        return;
    // From further away it stays as covered as it was, also from the start.
    if (Distance(source, AudioManager::ListenerPosition()) <= config_->MaxDistance)
        Measure(source, manager->ListenerController().RandomPointsCenter->Position());
    // Set out of range too, so the filter fits the level that was kept. Half covered with a
    // FilterMinGain of -20 gives -10 dB.
    if (Filter)
        Filter->Gain = OccLvl * config_->FilterMinGain;
}

void AudioOcclusionBase::Hits::Add(const Hits& other)
{
    count += other.count;
    known |= other.known;
    most = std::max(most, other.most);
}

// Each hit counts, even without a known material. Multipliers don't add up: 0.3 and 0.8 give a
// most of 0.8.
AudioOcclusionBase::Hits AudioOcclusionBase::Cast(Vector3 from, Vector3 to) const
{
    const Vector3 way = to - from;
    Hits hits;
    for (const engine::SpaceHit& hit :
         engine::Space::CastAll({from, way.Normalized(), way.Length(), config_->Layers, config_->HitTriggers})) {
        ++hits.count;
        if (!config_->MaterialConfig)
            continue;
        const auto& lookup = config_->MaterialConfig->OcclusionLookup;
        if (const auto found = lookup.find(hit.collider->material); found != lookup.end()) {
            hits.known = true;
            hits.most = std::max(hits.most, found->second);
        }
    }
    return hits;
}

void AudioOcclusionBase::GlideTo(float level)
{
    constexpr float kSpeed = 5;
    // Covers about a twelfth of the gap in a sixtieth of a second, and all of it from 0.2 seconds
    // on.
    OccLvl = engine::Clamp01(engine::Lerp(OccLvl, level, engine::Clamp01(engine::Time::UnscaledDelta() * kSpeed)));
}

void AudioOcclusionBasic::Measure(Vector3 source, Vector3 listener)
{
    GlideTo(Cast(source, listener).Level());
}

// Begins fully covered. With StartOccluded the queue is filled with ones as well, so that the
// first clear samples can't open the sound at once.
AudioOcclusion::AudioOcclusion(const AudioOcclusionConfig& config)
    : AudioOcclusionBase(config), samples_(std::max(config.DetectionSize, 2))
{
    OccLvl = 1;
    for (int i = 0; config.StartOccluded && i < samples_.Capacity(); ++i)
        samples_.Enqueue(1);
}

int AudioOcclusion::SamplesEach() const
{
    return config_ ? std::max(config_->UpdateRate, 1) : 1;
}

// Tests a bent path in three stretches: source to start, start to beside, beside to listener.
void AudioOcclusion::TakeSample(Vector3 source, Vector3 listener, Vector3 beside)
{
    const Vector3 start = source + AudioUtil::RandomDirectionTowards(listener, source) * config_->MinDistance;
    const Hits fromListener = Cast(listener, beside), fromSource = Cast(source, start);
    Hits between = Cast(start, beside);
    // Cast both ways, so a surface met from one side alone still counts.
    between.Add(Cast(beside, start));
    // A place that can't be reached from its own end says nothing.
    const bool cutOff = fromListener.count > 0 && fromSource.count > 0;
    // Together with cutOff this drops the sample whenever two of the three stretches are blocked.
    const bool unsure = between.count > 0 && (fromListener.count > 0 || fromSource.count > 0);
    if (cutOff || unsure)
        return;
    // At most one stretch is blocked by now, and that one sets the level. If none is, fromSource
    // brings its count of zero.
    const Hits& counts = between.count > 0 ? between : fromListener.count > 0 ? fromListener : fromSource;
    samples_.Enqueue(engine::Clamp01(counts.Level()));
}

void AudioOcclusion::Measure(Vector3 source, Vector3 listener)
{
    constexpr float kClearPathMost = 0.4f, kListenerField = 5;
    const float distance = Distance(source, listener);
    // The manager needs no test here, as UpdateOcclusion returns early without one.
    const engine::SceneObject& ear = AudioManager::Instance()->ListenerController().Object();
    // The detour widens with distance: 20 away, the random point is scaled by 4. All samples of
    // one call share it, while each draws its own start.
    const Vector3 beside = listener + AudioUtil::GenerateRandomPointForward(ear) * (distance / kListenerField);
    for (int i = SamplesEach(); i > 0; --i)
        TakeSample(source, listener, beside);

    float level = samples_.Average();
    const Hits straight = Cast(source, listener);
    // The straight ray corrects the average. A clear view caps it at 0.4. A single hit with a
    // multiplier of 0 or no known material scales it by distance, to a quarter at 10 of 40.
    // Otherwise the level is at least 0.4 times the strongest material.
    const float through = straight.most * kClearPathMost;
    if (straight.count == 0)
        level = std::min(level, kClearPathMost);
    else if (straight.count == 1 && through == 0)
        level *= engine::Clamp01(distance / config_->MaxDistance);
    else
        level = std::max(level, through);
    GlideTo(level);
}

}  // namespace Sonwick
