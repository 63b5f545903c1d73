/*
 * Declares the component that runs a trail and the data that starts one. The data's ApplyEffect
 * makes an instance, which copies the numbers into its own settings and shares only the rotation
 * effect, so later changes to the other values don't reach a running trail. Samples go through the
 * matrix form of AddTrailPoints into the history, from which the images are placed. A run lasts
 * from Begin to Dispose, and the same component can then be started again.
 */
#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/view/SpriteRenderer.h"
#include "foundation/pools/Pooling.h"
#include "foundation/targeting/MatrixExtensions.h"
#include "look/effects/Effects.h"

namespace Tamsel {

// Needed ahead because Begin takes it, while its own definition needs the complete AfterImage for
// the nested RotationEffect.
struct AfterImageEffect;

/// A trail of fading copies behind a picture that moves: some of its pictures show where that was a moment ago.
class AfterImage final : public engine::Component,
                         public IEffectInstanceInit,
                         public IManagedDisposableDuration,
                         public IDurationSet,
                         public IPoolObject {
public:
    /// Lets the trail circle around its source.
    struct RotationEffect {
        float rotationSpeed = 0;  ///< degrees per second
        // Radius of the circle; has no effect while rotationSpeed is 0.
        float offsetDistance = 0;
        // In degrees; carries over from one ApplyToMatrix to the next.
        float angle = 0;

        void ApplyToMatrix(engine::Matrix4& matrix);
    };
    // One sample: where the source stood and the sprite it showed then, so an animated source
    // leaves its earlier pictures behind.
    struct TrailPoint final : ITransformMatrix {
        TrailPoint(const engine::Matrix4& matrix, std::shared_ptr<const engine::Sprite> sprite)
            : sprite(std::move(sprite)), matrix_(matrix)
        {
        }
        engine::Matrix4 Matrix() const override { return matrix_; }
        void SetMatrix(const engine::Matrix4& matrix) override { matrix_ = matrix; }
        std::shared_ptr<const engine::Sprite> sprite;

    private:
        engine::Matrix4 matrix_;
    };

    // Supplies the sprite of each sample. Without it the next update ends the trail.
    engine::Ref<engine::SpriteRenderer> followRenderer;
    // Supplies the matrix of each sample; null stands for this object itself.
    engine::Ref<engine::SceneObject> followTransform;
    // Empty entries are skipped, and an image count above this size adds nothing.
    std::vector<engine::Ref<engine::SpriteRenderer>> trailRenderers;  ///< below this object

    const std::vector<TrailPoint>& TrailPoints() const { return points_; }  ///< the newest first
    // Fills a gap that is too long with interpolated points first. These all carry the new sprite,
    // not the one of the previous point.
    void AddTrailPoints(const engine::Matrix4& matrix, const std::shared_ptr<const engine::Sprite>& sprite);
    /// As large as the object itself is, whatever the size of its parents.
    void AddTrailPoints(const engine::SceneObject& object, const std::shared_ptr<const engine::Sprite>& sprite)
    {
        AddTrailPoints(MatrixExtensions::WorldToMatrix(object), sprite);
    }
    void AddTrailPoints(engine::Vector3 position, engine::Quaternion rotation, engine::Vector3 scale,
                        const std::shared_ptr<const engine::Sprite>& sprite)
    {
        AddTrailPoints(engine::Matrix4::Place(position, rotation, scale), sprite);
    }

    // Data of another type is ignored. With a null trigger the data's duration holds and
    // followRenderer stays as it was.
    void InitialiseEffectInstance(EffectTrigger* trigger, IEffectData* data) override;
    IEffectInstanceContainer* Container() const override { return container_; }
    void SetContainer(IEffectInstanceContainer* container) override { container_ = container; }
    // To be called once per frame, as each call takes the whole frame's time off the duration.
    void UpdateEffectInstance() override;
    bool QueueForDispose() const override { return IManagedDisposableDuration::QueueForDispose(); }
    void Dispose() override;
    float Duration() const override { return duration_; }
    // An EffectObject with a forced duration calls this on registering, after the trigger's
    // duration was read, and so has the last word.
    void SetDuration(float seconds) override { duration_ = seconds; }
    void OnGet(IPool&) override {}
    // Neither pool callback resets anything: Dispose hides the images and Begin clears the
    // history.
    void OnRelease() override {}

private:
    void OnFrame(float seconds) override;
    void Begin(const AfterImageEffect& data, std::shared_ptr<RotationEffect> rotation);
    void AddTrailPoint(const engine::Matrix4& matrix, const std::shared_ptr<const engine::Sprite>& sprite);
    void UpdateTrailImages();

    struct Settings {
        // A longestGap of 0 or less turns the filling of gaps off.
        float sampleRate, longestGap, zOffset;
        int firstPoint, pointStep, imageCount;
    };
    Settings settings_{};
    std::shared_ptr<RotationEffect> rotation_;
    std::vector<TrailPoint> points_;
    // Not owned. While it is null, OnFrame does the updates.
    IEffectInstanceContainer* container_ = nullptr;
    float duration_ = 0;
    // Stays true once Begin has run, even after disposal.
    bool initialised_ = false;
    // Set by Dispose and cleared by Begin; updates do nothing in between.
    bool isOver_ = false;
};

struct AfterImageEffect final : IEffectData {
    enum class SpriteTarget { FromTargetRenderer = 0, FromSpriteSheet = 1 };

    float TrailPointSampleRate = 60;              ///< per second
    float MaximumDistanceBetweenTrailPoints = 1;  ///< longer gaps are filled
    int InitialPointOffset = 2;                   ///< how many samples old the first image is
    int PointOffsetPerImage = 1;
    int ImageCount = 5;
    // Also links the trail to the trigger's ILinkedDisposable, if it has one.
    bool durationFromEffectTrigger = true;
    bool followTargetRendererPosition = true;
    SpriteTarget spriteTarget = SpriteTarget::FromTargetRenderer;
    float duration = 3;  ///< seconds; -1: until it is disposed
    // Must carry an AfterImage component, or ApplyEffect answers with an empty reference.
    std::shared_ptr<engine::Template> prefab;
    float ZOffsetPerImage = 0.5f;
    std::shared_ptr<AfterImage::RotationEffect> rotationEffect;  ///< turned on by all trails of this effect

    using IEffectData::ApplyEffect;
    EffectRef ApplyEffect(EffectTrigger* trigger, IEffectInstanceContainer* container) override;
};

}  // namespace Tamsel
