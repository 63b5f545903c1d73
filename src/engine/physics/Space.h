#pragma once

#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace engine {

/// A solid in three dimensions, for ears and eyes rather than for bodies: it stops rays and notices who is inside, and
/// never moves anything. Follows its object's place, turn and scale.
class SpaceCollider final : public Component {
public:
    enum class Shape { Box, Sphere, Capsule };

    Shape shape = Shape::Box;
    Vector3 size{1, 1, 1};  ///< of a box
    float radius = 0.5f;    ///< of a sphere or capsule
    float height = 2;       ///< of a capsule, along its y axis, with both ends
    bool isTrigger = false;
    std::string material;  ///< what it is made of, for whoever asks

    /// Of a trigger: another collider has come in, or has left.
    Event<SpaceCollider&> onEnter, onExit;

    /// How far outside the point is; negative within.
    float Distance(Vector3 world) const;

private:
    friend class Space;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame(float seconds) override;
    float Reach() const;

    std::vector<Ref<SpaceCollider>> inside_;
};

/// Lets forces move and turn its object in three dimensions. Nothing stops it.
class SpaceBody final : public Component {
public:
    float mass = 1;
    Vector3 velocity;
    Vector3 angularVelocity;  ///< degrees per second

    /// For the next step of the physics.
    void AddForce(Vector3 force) { force_ += force; }
    void AddTorque(Vector3 torque) { torque_ += torque; }

private:
    void OnStep(float seconds) override;

    Vector3 force_, torque_;
};

struct SpaceHit {
    Ref<SpaceCollider> collider;
    Vector3 point;
    float distance = 0;
};

/// Questions to all solids that are there.
class Space {
public:
    struct Ray {
        Vector3 origin, direction;  ///< of length 1
        float length = 0;
        unsigned layers = ~0u;  ///< one bit for each layer of scene objects
        bool hitsTriggers = false;
    };
    /// Everything on the way, the nearest first. What the ray starts in is not hit.
    static std::vector<SpaceHit> CastAll(const Ray& ray);
    /// The first thing on the way.
    static SpaceHit Cast(const Ray& ray);
};

/// Many rays at once, answered in a later frame.
class SpaceRays {
public:
    void Schedule(std::vector<Space::Ray> rays);
    /// True from the next frame on, and when nothing was asked.
    bool IsDone() const;
    /// One for each ray, empty where nothing was hit.
    std::vector<SpaceHit> Take();

private:
    std::vector<Space::Ray> rays_;
    int frame_ = -1;
};

}  // namespace engine
