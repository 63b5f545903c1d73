/*
 * Answers questions of distance, touch and sight for solids in three dimensions, and moves objects
 * by the forces on them. Enabled colliders stand in one static list, which OnEnable and OnDisable
 * keep. Distance carries the rest: OnLateFrame compares it with Reach to raise enter and exit
 * events, and CastAll feels its way along a ray with it. SpaceRays merely stores its rays and
 * casts them in Take.
 */
#include "engine/physics/Space.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"

namespace engine {

namespace {

std::vector<SpaceCollider*>& Colliders()
{
    static std::vector<SpaceCollider*> all;
    return all;
}

}  // namespace

void SpaceCollider::OnEnable()
{
    Colliders().push_back(this);
}

void SpaceCollider::OnDisable()
{
    std::erase(Colliders(), this);
    // Emptied before anybody is told, so that a listener can't cause the same exit to be raised
    // twice.
    const std::vector<Ref<SpaceCollider>> left = std::exchange(inside_, {});
    for (const Ref<SpaceCollider>& other : left)
        if (other)
            onExit.Raise(*other);
}

float SpaceCollider::Distance(Vector3 world) const
{
    // The scale is taken along each axis, so that the distance stays one of the world.
    const Vector3 scale = Object().WorldScale();
    const Vector3 p = Object().Rotation().Inverse() * (world - Object().Position());
    const float widest = std::max(std::abs(scale.x), std::abs(scale.z));
    switch (shape) {
        case Shape::Sphere:
            return p.Length() - radius * std::max(widest, std::abs(scale.y));
        case Shape::Capsule: {
            const float thick = radius * widest;
            // Half of the middle line without the round ends: height 2 and radius 0.5 give 0.5 at
            // scale 1. If the ends leave no room, it is 0 and the capsule becomes a sphere.
            const float half = std::max(height * std::abs(scale.y) / 2 - thick, 0.0f);
            return Vector3{p.x, p.y - std::clamp(p.y, -half, half), p.z}.Length() - thick;
        }
        case Shape::Box:
            break;
    }
    const Vector3 out{std::abs(p.x) - std::abs(size.x * scale.x) / 2, std::abs(p.y) - std::abs(size.y * scale.y) / 2,
                      std::abs(p.z) - std::abs(size.z * scale.z) / 2};
    const Vector3 beyond{std::max(out.x, 0.0f), std::max(out.y, 0.0f), std::max(out.z, 0.0f)};
    // Outside, the first term counts and the second is 0; inside, it is the other way round, and
    // the nearest face decides. A box of size 1 gives 1.5 at x = 2 and -0.5 at its middle.
    return beyond.Length() + std::min(std::max({out.x, out.y, out.z}), 0.0f);
}

/// Of a ball within the shape, around its middle: what a trigger feels of it.
float SpaceCollider::Reach() const
{
    return std::max(-Distance(Object().Position()), 0.0f);
}

void SpaceCollider::OnLateFrame(float)
{
    if (!isTrigger)
        return;
    // A copy, because a listener that enables or disables a collider changes the list.
    const std::vector<SpaceCollider*> all = Colliders();
    for (SpaceCollider* other : all) {
        if (other == this || other->isTrigger)
            continue;
        const bool touches = Distance(other->Object().Position()) <= other->Reach();
        const auto known = std::ranges::find_if(inside_, [&](const auto& one) { return one == other; });
        if (touches && known == inside_.end()) {
            inside_.emplace_back(other);
            onEnter.Raise(*other);
        } else if (!touches && known != inside_.end()) {
            inside_.erase(known);
            onExit.Raise(*other);
        }
    }
    // References that have lost their collider go without an exit event, as there is nothing left
    // to hand over.
    std::erase_if(inside_, [](const auto& one) { return !one; });
}

void SpaceBody::OnStep(float seconds)
{
    constexpr float kDegrees = 180 / std::numbers::pi_v<float>;
    // Taking the force empties it, so it acts for one step: 10 on a mass of 2 over 0.02 s adds
    // 0.1.
    velocity += std::exchange(force_, {}) * (seconds / mass);
    // The mass also serves as the moment of inertia.
    angularVelocity += std::exchange(torque_, {}) * (kDegrees * seconds / mass);
    if (velocity != Vector3())
        Object().SetPosition(Object().Position() + velocity * seconds);
    if (angularVelocity != Vector3())
        Object().SetRotation(Quaternion::Euler(angularVelocity * seconds) * Object().Rotation());
}

std::vector<SpaceHit> Space::CastAll(const Ray& ray)
{
    constexpr float kNear = 1e-4f;
    constexpr int kSteps = 128;
    std::vector<SpaceHit> hits;
    for (SpaceCollider* collider : Colliders()) {
        if ((collider->isTrigger && !ray.hitsTriggers) || !(ray.layers >> collider->Object().layer & 1))
            continue;
        // As far as nothing can be in the way, again and again.
        float way = 0, free = collider->Distance(ray.origin);
        if (free <= 0)
            continue;
        // No surface is nearer than `free`, so a step of that length can't jump over one. This
        // needs a direction of length 1. A ray that still hasn't come within kNear after kSteps
        // counts as a miss.
        for (int step = 0; step < kSteps && free > kNear && way <= ray.length; ++step) {
            way += free;
            free = collider->Distance(ray.origin + ray.direction * way);
        }
        if (free <= kNear && way <= ray.length)
            hits.push_back({collider, ray.origin + ray.direction * way, way});
    }
    // Cast relies on this order when it takes the front.
    std::ranges::sort(hits, {}, &SpaceHit::distance);
    return hits;
}

SpaceHit Space::Cast(const Ray& ray)
{
    const std::vector<SpaceHit> hits = CastAll(ray);
    return hits.empty() ? SpaceHit() : hits.front();
}

void SpaceRays::Schedule(std::vector<Space::Ray> rays)
{
    rays_ = std::move(rays);
    frame_ = Time::Frame();
}

bool SpaceRays::IsDone() const
{
    return frame_ != Time::Frame();
}

std::vector<SpaceHit> SpaceRays::Take()
{
    std::vector<SpaceHit> hits;
    // The rays are cast now, against the solids as they stand at this call. They are kept, so
    // another Take casts them again.
    for (const Space::Ray& ray : rays_)
        hits.push_back(Space::Cast(ray));
    return hits;
}

}  // namespace engine
