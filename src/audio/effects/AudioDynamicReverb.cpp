/*
 * Estimates the room around the listener from random rays and turns it into reverb settings.
 * Initialize has to come first, since the updates use its config and queues. When a batch of rays
 * is done, UpdateReverb feeds the hits into three sliding windows, moves the room values towards
 * the result and sends the next batch. Zones that the player is in can override what is measured
 * and add an echo. Write then converts the values to the output's units.
 */
#include "audio/effects/AudioDynamicReverb.h"

#include <algorithm>
#include <cmath>

#include "audio/AudioManager.h"
#include "audio/AudioUtil.h"
#include "audio/assets/CurveFields.h"
#include "audio/effects/AudioBasicReverb.h"
#include "audio/voices/AudioListenerController.h"
#include "engine/base/Log.h"
#include "engine/json/Fields.h"
#include "engine/objects/SceneObject.h"

namespace Sonwick {

using engine::Clamp01;

void DynamicReverbConfig::Describe(engine::Fields& f)
{
    f("Basic", Basic)("Layers", Layers)("RaysAmount", RaysAmount)("CollideInfoSize", CollideInfoSize);
    f("DetectionRange", DetectionRange)("ActualRange", ActualRange)("DetectionAngleLow", DetectionAngleLow);
    f("DetectionAngleHigh", DetectionAngleHigh)("InitialDiffusion", InitialDiffusion)("MaterialConfig", MaterialConfig);
    DescribeCurve(f, "RoomSizeCurve", RoomSizeCurve);
    DescribeCurve(f, "OutdoornessCurve", OutdoornessCurve);
    f("EnableEcho", EnableEcho);
}

void AudioDynamicReverb::Initialize(std::shared_ptr<DynamicReverbConfig> config)
{
    config_ = std::move(config);
    // The three windows have the same capacity and get one entry per ray, so they cover the same
    // rays.
    for (auto* window : {&hits_, &lengths_, &reflections_})
        *window = std::make_unique<FixedSizeFloatQueue>(config_->CollideInfoSize);
    // Until the first rays are back, nothing is in the way.
    rays_.Schedule(std::vector(std::size_t(config_->RaysAmount), engine::Space::Ray{.layers = 0}));
}

void AudioDynamicReverb::UpdateReverb(float seconds)
{
    // The room values are not touched, so they go on from here afterwards. The echo is reset only
    // where the config uses it.
    if (Bypass) {
        output_.Set("DryLevel", 0);
        output_.Set("Room", -10000);
        if (config_->EnableEcho) {
            output_.Set("EchoDry", 1);
            output_.Set("EchoWet", 0);
        }
        return;
    }
    std::erase_if(zones_, [](const auto& zone) { return !zone; });
    // Results are taken before new rays are scheduled. While a batch is still under way, the room
    // values stay as they are and are written again.
    if (rays_.IsDone()) {
        CalculateReverb(seconds);
        Raycasts();
    }
    if (config_->EnableEcho)
        CalculateEcho(seconds);
    Write();
}

void AudioDynamicReverb::Raycasts()
{
    // Rays start from the listener, so the manager and its listener must exist by the time a batch
    // is done.
    const engine::Vector3 origin = AudioManager::Instance()->ListenerController().RandomPointsCenter->Position();
    std::vector<engine::Space::Ray> rays;
    for (int i = 0; i < config_->RaysAmount; ++i)
        rays.push_back({origin,
                        AudioUtil::GenerateRandomPointUpward(config_->DetectionAngleLow, config_->DetectionAngleHigh),
                        config_->DetectionRange, config_->Layers});
    rays_.Schedule(std::move(rays));
}

// A zone value of -1 or less means it leaves this one to the measurement. Zones with 40, -1 and 60
// give 50; if none has a value, the measured one counts.
float AudioDynamicReverb::Choose(float ReverbZone::*value, float measured) const
{
    float sum = 0;
    int count = 0;
    for (const auto& zone : zones_)
        if (zone && (*zone).*value > -1) {
            sum += (*zone).*value;
            ++count;
        }
    return count ? sum / float(count) : measured;
}

void AudioDynamicReverb::CalculateReverb(float seconds)
{
    constexpr float kSpeed = 5;
    // Without materials a hit cannot be rated, so the room values stay where they are.
    if (!config_->MaterialConfig) {
        engine::Log::Error("_materialConfig is not assigned. Reverb won't be calculated for " + Object().Name(), Id());
        return;
    }
    const AudioMaterialConfig& materials = *config_->MaterialConfig;
    for (const engine::SpaceHit& hit : rays_.Take()) {
        const std::string material = hit.collider ? hit.collider->material : std::string();
        // A miss, a collider without a material and a pass-through material all count as open
        // space: no hit, full range, nothing reflected.
        if (material.empty() || materials.PassThroughMaterials.contains(material)) {
            hits_->Enqueue(-1);
            lengths_->Enqueue(config_->ActualRange);
            reflections_->Enqueue(0);
            continue;
        }
        const auto absorption = materials.ReverbLookup.find(material);
        hits_->Enqueue(1);
        lengths_->Enqueue(std::min(hit.distance, config_->ActualRange));
        // An unlisted material reflects as much as the present room suggests: a RoomSize of 70 and
        // an Outdoorness of 20 give 0.5.
        reflections_->Enqueue(absorption != materials.ReverbLookup.end() ? 1 - absorption->second
                                                                         : (RoomSize - Outdoorness) / 100);
    }
    // Compares the distances with a window full of misses: 250 in sum over 10 places with a range
    // of 50 is 0.5.
    const float enclosure = Clamp01(lengths_->Sum() / (config_->ActualRange * float(lengths_->Capacity())));
    // Hits are 1 and misses -1, so in a full window three hits out of four average 0.5 and give
    // 50. With half or fewer hits it is fully open, 100.
    const float openness = (1 - Clamp01(hits_->Average())) * 100;
    const float share = Clamp01(seconds * kSpeed);
    // Moves by a share of the remaining gap, a tenth for 0.02 seconds, so one odd batch does not
    // make the sound jump.
    const auto glide = [&](float& now, float ReverbZone::*value, float measured) {
        now = engine::Lerp(now, Choose(value, measured), share);
    };
    glide(RoomSize, &ReverbZone::RoomSize, config_->RoomSizeCurve.Evaluate(enclosure * 100));
    glide(Outdoorness, &ReverbZone::Outdoorness, config_->OutdoornessCurve.Evaluate(openness));
    glide(ReverbTime, &ReverbZone::ReverbTime, Clamp01(reflections_->Average()) * 100);
    glide(Diffusion, &ReverbZone::Diffusion, config_->InitialDiffusion);
}

// Averages the zones with EchoEnabled, and they alone decide, since nothing is measured for the
// echo. Without any, the values glide back to neutral, where Dry is 1 and Wet 0, more slowly than
// the room does.
void AudioDynamicReverb::CalculateEcho(float seconds)
{
    constexpr float kSpeed = 2;
    const float share = Clamp01(seconds * kSpeed);
    const auto glide = [&](float& now, float ReverbZone::*value, float neutral) {
        float sum = 0;
        int count = 0;
        for (const auto& zone : zones_)
            if (zone && zone->EchoEnabled) {
                sum += (*zone).*value;
                ++count;
            }
        now = engine::Lerp(now, count ? sum / float(count) : neutral, share);
    };
    glide(DelayTime, &ReverbZone::DelayTime, 500);
    glide(Decay, &ReverbZone::Decay, 0);
    glide(MaxChannels, &ReverbZone::MaxChannels, 0);
    glide(Dry, &ReverbZone::Dry, 1);
    glide(Wet, &ReverbZone::Wet, 0);
}

void AudioDynamicReverb::Write()
{
    // The room values run from 0 to 100; the formulas below want shares from 0 to 1.
    const float size = RoomSize / 100, open = Outdoorness / 100, diffuse = Diffusion / 100, time = ReverbTime / 100;
    output_.Set("DryLevel", -250 * size - 150);
    // A larger or more open room lowers the level: at 50 for both it is -200 - 100 - 150 = -450.
    output_.Set("Room", -400 * open - 200 * size - 150);
    output_.Set("RoomHF", -1000 * diffuse);
    output_.Set("RoomLF", -900 * size - 250);
    // The fourth power keeps the decay short until surfaces reflect strongly: a ReverbTime of 50
    // gives about 1.34 seconds, 100 gives 20.
    output_.Set("DecayTime", std::clamp(0.1f + 19.9f * std::pow(time, 4.0f), 0.1f, 20.0f));
    output_.Set("DecayHFRatio", 0.8f - 0.5f * diffuse);
    // The formula overshoots at both ends: 1100 for a size and openness of 0 becomes 500, and
    // -10600 for 100 of both becomes -10000.
    output_.Set("Reflections", std::clamp(1100 * (1 - open) - 10600 * size, -10000.0f, 500.0f));
    output_.Set("ReflectDelay", 0.15f * size);
    output_.Set("Reverb", -2500 * open);
    output_.Set("ReverbDelay", 0.1f * size);
    output_.Set("HFReference", 5000 - 2000 * open);
    output_.Set("LFReference", 250 + 350 * open);
    output_.Set("Diffusion", 100 * diffuse);
    output_.Set("Density", 50 + 50 * size);
    // With the echo disabled, its output values are left alone.
    if (!config_->EnableEcho)
        return;
    output_.Set("EchoDelay", DelayTime);
    output_.Set("EchoDecay", Decay);
    output_.Set("EchoChannels", MaxChannels);
    output_.Set("EchoDry", Dry);
    output_.Set("EchoWet", Wet);
}

void AudioDynamicReverb::EnterReverbZone(ReverbZone& zone)
{
    // A second entry would count the zone twice in the averages.
    if (std::ranges::none_of(zones_, [&](const auto& one) { return one == &zone; }))
        zones_.emplace_back(&zone);
}

void AudioDynamicReverb::ExitReverbZone(const ReverbZone& zone)
{
    // References to destroyed zones are not dropped here but at the next update that is not
    // bypassed.
    std::erase_if(zones_, [&](const auto& one) { return one == &zone; });
}

void ReverbZone::OnStart()
{
    auto* collider = Object().Get<engine::SpaceCollider>();
    if (!collider || !collider->isTrigger)
        engine::Log::Error(
            Object().Name() + "'s ReverbZone will not work becuase the attached collider is not a trigger", Id());
    // The error above does not end the setup for a collider that is no trigger; a missing one
    // does, as there are no events to listen to.
    if (!collider)
        return;
    Listen(collider->onEnter, &ReverbZone::Enter);
    Listen(collider->onExit, &ReverbZone::Exit);
}

void ReverbZone::Enter(engine::SpaceCollider& other)
{
    AudioManager* manager = AudioManager::Instance();
    // The player test comes first because it fails without a manager, which makes the call after
    // it possible.
    if (!IsPlayer(other) || !manager->DynamicReverb())
        return;
    InZone = true;
    manager->DynamicReverb()->EnterReverbZone(*this);
}

void ReverbZone::Exit(engine::SpaceCollider& other)
{
    if (IsPlayer(other))
        Leave();
}

void ReverbZone::Leave()
{
    InZone = false;
    // The manager may be gone already when the scene is taken down, so it is tested here.
    if (AudioManager* manager = AudioManager::Instance(); manager && manager->DynamicReverb())
        manager->DynamicReverb()->ExitReverbZone(*this);
}

}  // namespace Sonwick
