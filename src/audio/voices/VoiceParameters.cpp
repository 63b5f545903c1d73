/*
 * Works out the values that shape a voice and keeps its filters. PerformRTPC moves volume, pitch,
 * pan, blend and spread towards what the curves of the cue ask for, and GetRTPCValue evaluates one
 * curve with the voice itself passed in. GetX answers for the voice when a value of the world is
 * wanted, such as a distance or a place on the screen. Filters stand in an ordered chain, while
 * those of the engine have one place for each type; UpdateFilters keeps both up to date.
 */
#include <algorithm>
#include <cmath>

#include "audio/AudioManager.h"
#include "audio/AudioUtil.h"
#include "audio/assets/SoundCue.h"
#include "audio/effects/AudioOcclusion.h"
#include "audio/effects/EngineFilters.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/Camera.h"

namespace Sonwick {

namespace {

/// For what is beside the screen: 1 on the side of `reference`, 0 on the other, and a way between them.
float OffScreen(engine::Vector3 reference, engine::Vector3 direction)
{
    // Rounding can carry the cosine just past 1, where acos gives no number.
    const float cosine = std::clamp(Dot(reference, direction.Normalized()), -1.0f, 1.0f);
    const float angle = std::acos(cosine) * engine::kDegrees;
    // 45 degrees or less gives 1, 90 gives 0.5, and 135 or more gives 0.
    return 1 - (std::clamp(angle, 45.0f, 135.0f) - 45) / 90;
}

}  // namespace

const CueParameter& AudioSourceController::Parameter(YAxisType type) const
{
    switch (type) {
        case YAxisType::Pitch:
            return cue_->PitchRTPC;
        case YAxisType::Panning:
            return cue_->PanRTPC;
        case YAxisType::SpatialBlend:
            return cue_->SpatialBlendRTPC;
        case YAxisType::Spread:
            return cue_->SpreadRTPC;
        default:
            return cue_->VolumeRTPC;
    }
}

bool AudioSourceController::GetRTPCValue(YAxisType type, float& value)
{
    // Written first, so that the default stands whenever false is returned.
    value = AudioRTPC::GetYDefaultValue(type);
    const AudioRTPCTerm& term = Parameter(type).Term;
    if (term.Type() == TermType::None)
        return false;
    const AudioRTPCY result = term.GetValue(this);
    // A term that yields another kind of value than this curve is for does not count.
    if (result.Type != type)
        return false;
    value = AudioRTPC::ClampYValue(type, result.Value);
    return true;
}

void AudioSourceController::PerformRTPC(bool perform, float seconds)
{
    // GetRTPCValue writes the default of the type even when it fails, so the base is put back
    // afterwards.
    const auto follow = [&](YAxisType type, float& now, float base) {
        float target = base;
        if (!perform || !GetRTPCValue(type, target))
            target = base;
        const float speed = perform ? Parameter(type).Lerp : 0;
        // Goes a share of the way that is left: with a speed of 5 and 0.02 seconds, a tenth. The
        // clamp keeps a long frame from overshooting, and without a speed the target is taken at
        // once.
        now = speed > 0 ? engine::Lerp(now, target, engine::Clamp01(seconds * speed)) : target;
    };
    follow(YAxisType::Volume, rtpcVol_, 1);
    follow(YAxisType::Pitch, pitch_, cue_->Pitch);
    follow(YAxisType::Panning, pan_, cue_->Pan);
    follow(YAxisType::SpatialBlend, spatialBlend_, cue_->SpatialBlend);
    follow(YAxisType::Spread, spread_, cue_->Spread);
}

// --- Filters

void AudioSourceController::SetupOcclusion()
{
    const auto& config = cue_->OcclusionConfig;
    if (!config)
        return;
    if (config->BasicOcclusion)
        occlusion_ = std::make_unique<AudioOcclusionBasic>(*config);
    else
        occlusion_ = std::make_unique<AudioOcclusion>(*config);
    occlusion_->Begin(Object().Position());
    if (occlusion_->Filter)
        AddFilter(occlusion_->Filter);
}

void AudioSourceController::AddFilter(std::shared_ptr<engine::SoundFilter> filter, int index)
{
    // A filter already in the chain keeps its place.
    if (!filter || std::ranges::find(filters_, filter) != filters_.end())
        return;
    const int end = int(filters_.size());
    // A negative index appends, and one beyond the end is cut: 5 in a chain of two becomes 2.
    filters_.insert(filters_.begin() + (index < 0 ? end : std::min(index, end)), std::move(filter));
}

std::shared_ptr<IAudioFilter> AudioSourceController::AddFilter(AudioFilterType type, int index)
{
    std::shared_ptr<IAudioFilter> filter = MakeFilter(type);
    AddFilter(filter, index);
    return filter;
}

EngineFilterBase* AudioSourceController::AddEngineFilter(EngineFilterType type)
{
    // The type is the index into the array.
    if (std::size_t(type) >= engineFilters_.size())
        return nullptr;
    auto& filter = engineFilters_[std::size_t(type)];
    // Made only when its place is empty, then tied to the source of this moment.
    if (!filter) {
        filter = MakeEngineFilter(type);
        filter->SetFilter(source_);
    }
    return filter.get();
}

void AudioSourceController::RemoveFilter(const std::shared_ptr<engine::SoundFilter>& filter)
{
    std::erase(filters_, filter);
}

void AudioSourceController::UpdateFilters(float seconds)
{
    const bool bypass = BypassFilters();
    // Filters of other classes stay in the chain but have no variables to update here.
    for (const auto& filter : filters_)
        if (auto* own = dynamic_cast<IAudioFilter*>(filter.get())) {
            own->Bypass = bypass;
            own->UpdateVariables(seconds);
        }
    for (const auto& filter : engineFilters_)
        if (filter)
            filter->UpdateValues();
}

// --- Values of the world

std::string AudioSourceController::XProviderIdentifier() const
{
    return Object().Name();
}

bool AudioSourceController::GetX(XAxisType type, float& x)
{
    // The provider is asked first, then the caller's function, then the voice itself. Zeroed again
    // before the last, because one that failed may have written to it.
    x = 0;
    if (xProvider_ && xProvider_->GetX(type, x))
        return true;
    // The caller's function may use what has gone with the owner.
    if (getX_ && !HasLostOwner() && getX_(type, x))
        return true;
    x = 0;
    return GetOwnX(type, x);
}

bool AudioSourceController::GetOwnX(XAxisType type, float& x)
{
    using engine::Vector3;
    AudioManager& manager = *AudioManager::Instance();
    const Vector3 position = Object().Position();
    const char* missing = nullptr;
    // Measures only if the needed object is there; otherwise the message is kept for the end.
    const auto from = [&](const engine::Tracked* needed, const char* what, auto measure) {
        if (needed)
            x = measure();
        else
            missing = what;
    };
    const engine::Camera* camera = manager.ActiveCamera();
    switch (type) {
        case XAxisType::ListenerDistance:
            x = Distance(position, AudioManager::ListenerPosition());
            return true;
        case XAxisType::ScreenDistanceX:
            from(camera, "ScreenDistanceX but no ActiveCamera is set in AudioManager.", [&] {
                // On the screen the viewport gives 0 to 1 by itself; beside it the direction from
                // the point on the floor decides.
                const float across = camera->WorldToViewport(position).x;
                return across >= 0 && across <= 1
                           ? across
                           : OffScreen({1, 0, 0}, position - manager.CameraCenterRayFloorIntersect());
            });
            break;
        case XAxisType::ScreenDistanceY:
            from(camera, "ScreenDistanceY but no ActiveCamera is set in AudioManager.", [&] {
                // As across the screen, but with the z axis as reference.
                const float up = camera->WorldToViewport(position).y;
                return up >= 0 && up <= 1 ? up
                                          : OffScreen({0, 0, 1}, position - manager.CameraCenterRayFloorIntersect());
            });
            break;
        case XAxisType::CameraDistance:
            from(camera, "CameraDistance but no ActiveCamera is set in AudioManager.",
                 [&] { return Distance(position, camera->Object().Position()); });
            break;
        case XAxisType::PlayerDistance:
            from(manager.PlayerTransform.Get(), "PlayerDistance but no PlayerTransform is set in AudioManager.",
                 [&] { return Distance(position, manager.PlayerTransform->Position()); });
            break;
        case XAxisType::OcclusionLevel:
            if (!occlusion_)
                missing = "OcclusionLevel but no AudioOcclusion is assigned.";
            else
                x = occlusion_->OccLvl;
            break;
        case XAxisType::IntersectDistance:
            from(camera, "IntersectDistance but no ActiveCamera is set in AudioManager.",
                 [&] { return Distance(position, manager.CameraCenterRayFloorIntersect()); });
            break;
        case XAxisType::RandomNumOnPlay:
            x = float(ConstantTimeRandom::GetRandomNumber(Id(), 0));
            return true;
        default:
            // Other types go to the default provider, if there is one.
            return manager.DefaultRTPCXProvider && manager.DefaultRTPCXProvider->GetX(type, x);
    }
    // Nothing is logged in frames 0 and 1, though the call still fails.
    if (missing && engine::Time::Frame() >= 2)
        engine::Log::Error("AudioSourceController " + Object().Name() + " is trying to get " + missing);
    return !missing;
}

}  // namespace Sonwick
