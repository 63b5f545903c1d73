/*
 * Runs camera shakes and starts them from effects or presets. A shake is registered with the
 * shaker on the camera's object, which in each late frame moves all of them on, adds up their
 * displacements and writes the sum to the camera. Shakes are shared: an effect container may hold
 * the same one and learns from `IsFinished()` or `isAbandoned` that it can let go. Whoever takes a
 * shake away from its shaker early must therefore mark it as abandoned, or it would never count as
 * over.
 */
#include "look/camera/CameraShake.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/Camera.h"
#include "look/effects/EffectTrigger.h"

namespace Tamsel {

using engine::Sparkle;
using engine::Vector3;

namespace {

Vector3 InsideUnitSphere()
{
    // Draws from the cube around the sphere until a point falls inside. Scaling outside points
    // down instead would crowd them at the surface.
    for (;;) {
        const float x = Sparkle::RandomFloat(-1, 1);
        const float y = Sparkle::RandomFloat(-1, 1);
        const float z = Sparkle::RandomFloat(-1, 1);
        if (const Vector3 point{x, y, z}; point.Length() <= 1)
            return point;
    }
}

Displacement InAnyDirection()
{
    const Vector3 position = InsideUnitSphere();
    return {position, InsideUnitSphere()};
}

/// Smooth chance between -1 and 1.
float Noise(float time, std::uint32_t row)
{
    // Hashes a whole number and a row to a fixed value: the same place gives the same result in
    // each frame, and each row is a sequence of its own. The unsigned products may wrap. The low
    // 16 bits are mapped so that 0 becomes -1 and 65535 becomes 1.
    const auto at = [row](std::int32_t place) {
        std::uint32_t bits = std::uint32_t(place) * 374761393u + row * 668265263u;
        bits = (bits ^ bits >> 13) * 1274126177u;
        return float((bits ^ bits >> 16) & 0xffff) / 32767.5f - 1;
    };
    const float floor = std::floor(time), share = time - floor;
    // Flat at both ends, so the curve passes through the whole numbers without a kink.
    const float eased = share * share * (3 - 2 * share);
    return engine::Lerp(at(std::int32_t(floor)), at(std::int32_t(floor) + 1), eased);
}

}  // namespace

// -------------------------------------------------------------------------------------------------------- shakes

BounceShake::BounceShake(const Params& params, const Displacement& direction) : params_(params), direction_(direction)
{
    NextGoal();
}

BounceShake::BounceShake(const Params& params) : BounceShake(params, InAnyDirection()) {}

// Begins a swing where the last one ended, so `current_` must already stand at the old goal.
void BounceShake::NextGoal()
{
    from_ = current_;
    // After the last bounce one more swing leads back to rest. This also keeps `numBounces` of 0
    // away from the division below.
    if (bounce_ >= params_.numBounces) {
        goal_ = {};
        return;
    }
    // Squared below: with 5 bounces the swings reach 1, 0.64, 0.36, 0.16 and 0.04 of the full
    // strength.
    const float left = 1 - float(bounce_) / float(params_.numBounces);
    Displacement strength = params_.axesMultiplier;
    strength.position = strength.position * params_.positionStrength;
    strength.eulerAngles = strength.eulerAngles * params_.rotationStrength;
    goal_ = direction_.Scaled(strength) * (left * left);
    // Turns round for the next swing and strays a little. The stray part has angles too, so a
    // shake that starts without turning can turn later.
    direction_ = direction_ * -1 + InAnyDirection() * params_.randomness;
}

void BounceShake::Update(float seconds, Vector3, engine::Quaternion)
{
    if (IsFinished())
        return;
    share_ += seconds * params_.freq;
    // A long frame can hold several swings: at 25 per second, 0.1 seconds make 2.5, so two are
    // completed and the third is half done. Each must go through `NextGoal()`, which counts on the
    // bounces coming one by one.
    while (share_ >= 1 && !IsFinished()) {
        share_ -= 1;
        current_ = goal_;
        ++bounce_;
        NextGoal();
    }
    const float eased = share_ * share_ * (3 - 2 * share_);
    current_ = IsFinished() ? Displacement() : from_ * (1 - eased) + goal_ * eased;
}

Displacement KickShake::CurrentDisplacement() const
{
    // Also guards the division below: with a `releaseTime` of 0 the shake is over once the attack
    // is.
    if (IsFinished())
        return {};
    if (seconds_ < params_.attackTime)
        return goal_ * params_.attackCurve.Evaluate(seconds_ / params_.attackTime);
    // With the default times, 0.15 seconds is halfway through the release, and half of the push is
    // left. The picture jumps at the change of phase unless the attack curve ends at 1 and the
    // release curve starts at 0.
    return goal_ * (1 - params_.releaseCurve.Evaluate((seconds_ - params_.attackTime) / params_.releaseTime));
}

// The seed shifts the place in the noise, so that shakes started together don't tremble alike.
NoiseShake::NoiseShake(Params params) : params_(std::move(params)), seed_(Sparkle::RandomFloat(0, 1000)) {}

void NoiseShake::Update(float seconds, Vector3, engine::Quaternion)
{
    seconds_ += seconds;
    // Rises until it has once reached 1, then only falls. With the default rates that takes 0.1
    // seconds up and 1 second down.
    loudness_ += seconds * (hasPeaked_ ? -params_.decay : params_.attack);
    hasPeaked_ |= loudness_ >= 1;
    // Cuts off what a long frame overshoots, so the decay starts from exactly 1.
    loudness_ = engine::Clamp01(loudness_);
}

Displacement NoiseShake::CurrentDisplacement() const
{
    // The exponent is one more than the enum's number: `Cubic` is 2 and gives 3, so a loudness of
    // 0.5 shows as 0.125.
    const float strength = std::pow(loudness_, float(int(params_.degree) + 1));
    float noise[6] = {};
    for (const Mode& mode : params_.noiseModes)
        for (std::uint32_t i = 0; i < std::size(noise); ++i)
            noise[i] += mode.amplitude * Noise(seed_ + seconds_ * mode.freq, i);
    return params_.strength.Scaled({{noise[0], noise[1], noise[2]}, {noise[3], noise[4], noise[5]}}) * strength;
}

// -------------------------------------------------------------------------------------------------------- camera

CameraShaker* CameraShaker::Main()
{
    engine::Camera* camera = engine::Camera::Main();
    if (!camera)
        return nullptr;
    auto* shaker = camera->Object().Get<CameraShaker>();
    // Added on first use, so a camera needs no shaker set up beforehand.
    return shaker ? shaker : &camera->Object().Add<CameraShaker>();
}

void CameraShaker::RegisterShake(std::shared_ptr<ICameraShake> shake)
{
    // The shake must not be null, and it learns the camera's pose before its first update.
    shake->Initialize(Object().Position(), Object().Rotation());
    shakes_.push_back(std::move(shake));
}

void CameraShaker::OnLateFrame(float seconds)
{
    if (shakes_.empty())
        return;
    Displacement sum;
    for (const auto& shake : shakes_) {
        shake->Update(seconds, Object().Position(), Object().Rotation());
        sum = sum + shake->CurrentDisplacement();
    }
    // Removed only after the sum is taken.
    std::erase_if(shakes_, [](const auto& shake) { return shake->IsFinished(); });
    // Once the last shake has gone, the early return above skips later frames, so the camera has
    // to be set back to rest now.
    Show(shakes_.empty() ? Displacement() : sum);
}

void CameraShaker::OnDisable()
{
    // Effect managers may still hold these shakes, and nobody will move them on to their end.
    for (const auto& shake : shakes_)
        shake->isAbandoned = true;
    shakes_.clear();
    Show({});
}

void CameraShaker::Show(const Displacement& displacement)
{
    if (auto* camera = Object().Get<engine::Camera>()) {
        camera->shake = displacement.position;
        camera->shakeAngle = displacement.eulerAngles.z;
    }
}

// ------------------------------------------------------------------------------------------------------- effects

namespace {

// Always returns an instance. Without a camera it is marked as abandoned at once, so that its
// container can drop it.
EffectRef Start(std::shared_ptr<ICameraShake> shake, IEffectInstanceContainer* container)
{
    if (CameraShaker* shaker = CameraShaker::Main())
        shaker->RegisterShake(shake);
    else
        shake->isAbandoned = true;
    const EffectRef instance(std::move(shake));
    if (container)
        container->RegisterEffectInstance(instance);
    return instance;
}

}  // namespace

EffectRef CameraBounce::ApplyEffect(EffectTrigger* trigger, IEffectInstanceContainer* container)
{
    Vector3 direction;
    // Falls back to a random direction if there is no trigger or it has no such entry.
    if (!trigger || !trigger->GetData(direction, "direction"))
        direction = InsideUnitSphere();
    return Start(std::make_shared<BounceShake>(*this, Displacement{direction, {}}), container);
}

EffectRef CameraKick::ApplyEffect(EffectTrigger* trigger, IEffectInstanceContainer* container)
{
    Vector3 direction;
    if (trigger)
        trigger->GetData(direction, "direction");
    return Start(std::make_shared<KickShake>(*this, Displacement{direction, {}}), container);
}

void Presets::Add(std::shared_ptr<ICameraShake> shake)
{
    // The shaker may have gone since the presets were made; the shake is then dropped.
    if (shaker_)
        shaker_->RegisterShake(std::move(shake));
}

void Presets::ShortShake2D(float positionStrength, float rotationStrength, float freq, int numBounces)
{
    Add(std::make_shared<BounceShake>(BounceShake::Params{.positionStrength = positionStrength,
                                                          .rotationStrength = rotationStrength,
                                                          .freq = freq,
                                                          .numBounces = numBounces}));
}

void Presets::Knockback(engine::Vector2 velocity, float positionStrength, float rotationStrength, float freq,
                        int numBounces)
{
    Add(std::make_shared<BounceShake>(BounceShake::Params{.positionStrength = positionStrength,
                                                          .rotationStrength = rotationStrength,
                                                          .axesMultiplier = {Vector3(velocity), {}},
                                                          .freq = freq,
                                                          .numBounces = numBounces}));
}

void Presets::ShortShake3D(float strength, float freq, int numBounces)
{
    // Position is multiplied by 0, so this only turns. Of the default strength of 0.3, the z axis
    // gets 0.12 degrees.
    Add(std::make_shared<BounceShake>(BounceShake::Params{.rotationStrength = strength,
                                                          .axesMultiplier = {{0, 0, 0}, {1, 1, 0.4f}},
                                                          .freq = freq,
                                                          .numBounces = numBounces}));
}

void Presets::Explosion2D(float positionStrength, float rotationStrength, float duration)
{
    Add(std::make_shared<NoiseShake>(NoiseShake::Params{
        .strength = {{positionStrength, positionStrength, 0}, {0, 0, rotationStrength}},
        .noiseModes = {{8, 1}, {20, 0.3f}},
        .decay = duration <= 0 ? 1 : 1 / duration,
    }));
}

void Presets::Explosion3D(float strength, float duration)
{
    Add(std::make_shared<NoiseShake>(NoiseShake::Params{
        .strength = {{0, 0, 0}, {strength, strength, strength / 2}},
        .noiseModes = {{6, 1}, {20, 0.2f}},
        .decay = duration <= 0 ? 1 : 1 / duration,
    }));
}

}  // namespace Tamsel
