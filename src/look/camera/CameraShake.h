#pragma once

#include <memory>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/objects/Component.h"
#include "look/effects/Effects.h"

namespace Tamsel {

/// How far a shake moves and turns the picture. Of the angles only z can be seen: the camera has no perspective.
struct Displacement {
    engine::Vector3 position, eulerAngles;

    Displacement operator+(const Displacement& o) const { return {position + o.position, eulerAngles + o.eulerAngles}; }
    Displacement operator*(float factor) const { return {position * factor, eulerAngles * factor}; }
    /// Each part by itself.
    Displacement Scaled(const Displacement& o) const { return {position * o.position, eulerAngles * o.eulerAngles}; }
};

/// A running shake. Its shaker moves it on; an effect manager only waits for its end.
class ICameraShake : public IEffectInstance {
public:
    bool isAbandoned = false;  ///< its camera has gone, so nobody moves it on

    virtual Displacement CurrentDisplacement() const = 0;
    virtual bool IsFinished() const = 0;
    virtual void Initialize(engine::Vector3 cameraPosition, engine::Quaternion cameraRotation) {}
    virtual void Update(float seconds, engine::Vector3 cameraPosition, engine::Quaternion cameraRotation) = 0;

    bool QueueForDispose() const override { return IsFinished() || isAbandoned; }
    void Dispose() override {}
    void UpdateEffectInstance() override {}
    IEffectInstanceContainer* Container() const override { return container_; }
    void SetContainer(IEffectInstanceContainer* container) override { container_ = container; }

private:
    IEffectInstanceContainer* container_ = nullptr;
};

/// Swings to and fro, a little less each time, and ends where it began.
class BounceShake final : public ICameraShake {
public:
    struct Params {
        float positionStrength = 0.05f;
        float rotationStrength = 0.1f;  ///< degrees
        Displacement axesMultiplier{{1, 1, 0}, {0, 0, 1}};
        float freq = 25;  ///< swings per second
        int numBounces = 5;
        float randomness = 0.5f;  ///< how much each swing leaves the line of the one before: 0 to 1
    };

    BounceShake(const Params& params, const Displacement& direction);
    /// Into any direction.
    explicit BounceShake(const Params& params);

    Displacement CurrentDisplacement() const override { return current_; }
    bool IsFinished() const override { return bounce_ > params_.numBounces; }
    void Update(float seconds, engine::Vector3, engine::Quaternion) override;

private:
    void NextGoal();

    Params params_;
    Displacement direction_, from_, goal_, current_;
    float share_ = 0;  // of the current swing
    int bounce_ = 0;
};

/// One push, and back.
class KickShake final : public ICameraShake {
public:
    struct Params {
        Displacement strength{{0, 0, 0}, {1, 1, 1}};
        float attackTime = 0.05f;
        engine::Curve attackCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
        float releaseTime = 0.2f;
        engine::Curve releaseCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
    };

    KickShake(const Params& params, const Displacement& direction)
        : params_(params), goal_(direction.Scaled(params.strength))
    {
    }

    Displacement CurrentDisplacement() const override;
    bool IsFinished() const override { return seconds_ >= params_.attackTime + params_.releaseTime; }
    void Update(float seconds, engine::Vector3, engine::Quaternion) override { seconds_ += seconds; }

private:
    Params params_;
    Displacement goal_;
    float seconds_ = 0;
};

/// Trembles without a pattern: quickly louder, then quieter.
class NoiseShake final : public ICameraShake {
public:
    enum class Degree { Linear = 0, Quadratic = 1, Cubic = 2, Quadric = 3 };
    struct Mode {
        float freq, amplitude;
    };
    struct Params {
        Displacement strength;
        std::vector<Mode> noiseModes;
        float attack = 10;  ///< how much louder it gets in a second, up to 1
        float decay = 1;    ///< the same for quieter
        Degree degree = Degree::Cubic;
    };

    explicit NoiseShake(Params params);

    Displacement CurrentDisplacement() const override;
    bool IsFinished() const override { return hasPeaked_ && loudness_ <= 0; }
    void Update(float seconds, engine::Vector3, engine::Quaternion) override;

private:
    Params params_;
    float seed_, seconds_ = 0, loudness_ = 0;
    bool hasPeaked_ = false;
};

/// Shakes the camera on its object by all shakes at once.
class CameraShaker final : public engine::Component {
public:
    /// That of the game's camera; null if there is no camera.
    static CameraShaker* Main();

    void RegisterShake(std::shared_ptr<ICameraShake> shake);

private:
    void OnLateFrame(float seconds) override;
    void OnDisable() override;
    void Show(const Displacement& displacement);

    std::vector<std::shared_ptr<ICameraShake>> shakes_;
};

class ICameraEffectData : public IEffectData {};

/// A bounce as an effect. The trigger may say "direction".
struct CameraBounce final : ICameraEffectData, BounceShake::Params {
    using IEffectData::ApplyEffect;
    EffectRef ApplyEffect(EffectTrigger* trigger, IEffectInstanceContainer* container) override;
};

/// A kick as an effect. Without a "direction" in the trigger it moves nothing.
struct CameraKick final : ICameraEffectData, KickShake::Params {
    using IEffectData::ApplyEffect;
    EffectRef ApplyEffect(EffectTrigger* trigger, IEffectInstanceContainer* container) override;
};

/// Shakes for the usual occasions.
class Presets final {
public:
    explicit Presets(CameraShaker& shaker) : shaker_(&shaker) {}

    void ShortShake2D(float positionStrength = 0.08f, float rotationStrength = 0.1f, float freq = 25,
                      int numBounces = 5);
    /// Along the velocity, without turning.
    void Knockback(engine::Vector2 velocity, float positionStrength = 0.12f, float rotationStrength = 0.1f,
                   float freq = 25, int numBounces = 3);
    void ShortShake3D(float strength = 0.3f, float freq = 25, int numBounces = 5);
    void Explosion2D(float positionStrength = 1, float rotationStrength = 3, float duration = 0.5f);
    void Explosion3D(float strength = 8, float duration = 0.7f);

private:
    void Add(std::shared_ptr<ICameraShake> shake);
    engine::Ref<CameraShaker> shaker_;
};

}  // namespace Tamsel
