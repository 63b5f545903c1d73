/*
 * Plays a trail of sprite images behind a followed renderer. Applying the effect takes an object
 * from the pool, initialises its component and then offers it to the container. Each update counts
 * down the duration, samples the source's matrix and sprite into a short history, and puts every
 * image at a fixed index of that history. The container drives the updates if there is one,
 * otherwise the component's own frame does. Disposal hides the images and gives the object back to
 * the pool, so the next run has to start by clearing the history.
 */
#include "look/effects/AfterImage.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "look/effects/EffectTrigger.h"
#include "look/masking/Masking.h"

namespace Tamsel {

using engine::Matrix4;
using engine::SpriteRenderer;
using engine::Vector3;

namespace {
constexpr std::size_t kMostPoints = 50;
}

void AfterImage::RotationEffect::ApplyToMatrix(Matrix4& matrix)
{
    // At speed 0 the offset is left out as well, so offsetDistance alone moves nothing.
    if (rotationSpeed == 0)
        return;
    // With a speed of 90 and a delta of 0.5 the angle grows by 45 degrees; from 0, a distance of 2
    // then gives an offset of about (1.41, 1.41).
    angle += rotationSpeed * engine::Time::Delta();
    const float radians = angle * std::numbers::pi_v<float> / 180;
    const Vector3 offset{std::cos(radians) * offsetDistance, std::sin(radians) * offsetDistance, 0};
    matrix = matrix * Matrix4::Place(offset, {}, {1, 1, 1});
}

EffectRef AfterImageEffect::ApplyEffect(EffectTrigger* trigger, IEffectInstanceContainer* container)
{
    // The global pool only stands in when there is no manager. A manager without a pool means that
    // nothing is played.
    IEffectManager* manager = container ? container->Manager() : nullptr;
    IPoolManager* pools = manager ? manager->EffectPooling() : Pooling::manager;
    engine::SceneObject* object = pools && prefab ? pools->Get(*prefab) : nullptr;
    auto* image = object ? object->Get<AfterImage>() : nullptr;
    if (!image)
        return {};
    const EffectRef instance{engine::Ref<IEffectInstance>(image)};
    image->InitialiseEffectInstance(trigger, this);
    // EffectManager and EffectObjectInstance adopt only an instance without a container, so one
    // left from an earlier use would keep this from being registered.
    image->SetContainer(nullptr);
    if (container)
        container->RegisterEffectInstance(instance);
    return instance;
}

void AfterImage::InitialiseEffectInstance(EffectTrigger* trigger, IEffectData* effectData)
{
    const auto* data = dynamic_cast<const AfterImageEffect*>(effectData);
    if (!data)
        return;
    // Comes first because it sets duration_ from the data, which the trigger's duration may then
    // replace.
    Begin(*data, data->rotationEffect);
    if (!trigger)
        return;
    if (data->durationFromEffectTrigger) {
        if (ILinkedDisposable* owner = nullptr; trigger->GetData(owner) && owner)
            owner->LinkDisposable(*this);
        if (IDuration* lasting = nullptr; trigger->GetData(lasting) && lasting)
            duration_ = lasting->Duration();
    }
    // A renderer of another kind leaves followRenderer null, and the next update ends the trail.
    if (IRenderer* source = nullptr; trigger->GetData(source) && source)
        followRenderer = dynamic_cast<SpriteRenderer*>(source->Renderer());
    followTransform = followRenderer ? &followRenderer->Object() : &Object();
}

void AfterImage::Begin(const AfterImageEffect& data, std::shared_ptr<RotationEffect> rotation)
{
    settings_ = {data.TrailPointSampleRate, data.MaximumDistanceBetweenTrailPoints,
                 data.ZOffsetPerImage,      data.InitialPointOffset,
                 data.PointOffsetPerImage,  data.ImageCount};
    rotation_ = std::move(rotation);
    duration_ = data.duration;
    initialised_ = true;
    isOver_ = false;
    // The images below take the sampled scales as local ones, so this object must not add a scale
    // of its own.
    Object().SetLocalScale(1);
    points_.clear();
    points_.reserve(kMostPoints);
    for (const auto& image : trailRenderers)
        if (image) {
            image->Object().SetLocalPosition({});
            image->SetEnabled(false);
        }
}

void AfterImage::OnFrame(float)
{
    // With a container the update comes from there; a second one here would count the frame's time
    // twice.
    if (!container_)
        UpdateEffectInstance();
}

void AfterImage::UpdateEffectInstance()
{
    if (isOver_)
        return;
    // A component that no effect has initialised starts here with the default data.
    if (!initialised_)
        Begin(AfterImageEffect(), nullptr);
    if (!followRenderer) {
        // A container ends it by itself, and would do so a second time.
        duration_ = 0;
        if (!container_)
            Dispose();
        return;
    }
    const float frame = engine::Time::Delta();
    // Only a positive duration counts down, and it stops at exactly 0. A value of -1 stays as it
    // is.
    if (duration_ > 0)
        duration_ = std::max(duration_ - frame, 0.0f);
    // True when a sampling moment fell within this frame. At 10 samples per second and frames of
    // 0.05, time 1.23 leaves 0.03 and samples, while 1.28 leaves 0.08 and doesn't. A frame takes
    // one sample at most.
    if (frame > 0 && std::fmod(engine::Time::Now(), 1.0 / settings_.sampleRate) <= frame) {
        engine::SceneObject& source = followTransform ? *followTransform : Object();
        if (&source != &Object())
            Object().SetPosition(source.Position());
        Matrix4 matrix = MatrixExtensions::WorldToMatrix(source, true);
        if (rotation_)
            rotation_->ApplyToMatrix(matrix);
        AddTrailPoints(matrix, followRenderer->sprite);
    }
    UpdateTrailImages();
}

void AfterImage::AddTrailPoints(const Matrix4& matrix, const std::shared_ptr<const engine::Sprite>& sprite)
{
    if (!points_.empty() && settings_.longestGap > 0) {
        // A copy, since the insertions below shift the points.
        const Matrix4 last = points_.front().Matrix();
        const float gap = (MatrixExtensions::GetPosition(matrix) - MatrixExtensions::GetPosition(last)).Length();
        // More than the history holds would only push each other out.
        const int steps = int(std::min(std::ceil(gap / settings_.longestGap), float(kMostPoints)));
        for (int i = 1; i < steps; ++i)
            AddTrailPoint(MatrixExtensions::Lerp(last, matrix, float(i) / float(steps)), sprite);
    }
    AddTrailPoint(matrix, sprite);
}

void AfterImage::AddTrailPoint(const Matrix4& matrix, const std::shared_ptr<const engine::Sprite>& sprite)
{
    if (points_.size() >= kMostPoints)
        points_.pop_back();
    points_.insert(points_.begin(), TrailPoint(matrix, sprite));
}

void AfterImage::UpdateTrailImages()
{
    for (int i = std::min(settings_.imageCount, int(trailRenderers.size())) - 1; i >= 0; --i) {
        SpriteRenderer* image = trailRenderers[std::size_t(i)].Get();
        if (!image)
            continue;
        // With the defaults 2 and 1, five images show points 2 to 6, and each stays hidden until
        // the history reaches its point.
        const int index = settings_.firstPoint + i * settings_.pointStep;
        const bool shown = index >= 0 && index < int(points_.size());
        image->SetEnabled(shown);
        if (!shown)
            continue;
        const TrailPoint& point = points_[std::size_t(index)];
        image->sprite = point.sprite;
        engine::SceneObject& object = image->Object();
        object.SetLocalScale(point.Scale());
        object.SetRotation(point.Rotation());
        object.SetPosition(point.Position());
        // Has to follow SetPosition, which would overwrite it. At 0.5 per image the first is
        // shifted by 0.5 and the fifth by 2.5.
        object.SetLocalPosition(object.LocalPosition() + Vector3(0, 0, settings_.zOffset * float(i + 1)));
    }
}

void AfterImage::Dispose()
{
    // A second call does nothing, so the object isn't given back twice.
    if (std::exchange(isOver_, true))
        return;
    for (const auto& image : trailRenderers)
        if (image)
            image->SetEnabled(false);
    // Without a pool, or if the pool doesn't take the object, it is destroyed instead.
    if (!Pooling::manager || !Pooling::manager->Release(Object()))
        Object().Destroy();
}

}  // namespace Tamsel
