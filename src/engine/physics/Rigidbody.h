#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Math.h"
#include "engine/objects/Component.h"
#include "engine/physics/PhysicsMaterial.h"

namespace engine {

class Collider;
struct PhysicsBody;

enum class ForceMode {
    Force,    ///< acts during the next step; to be added again for every step
    Impulse,  ///< changes the speed at once
};

/// Moves its object by the laws of physics, together with all colliders on it and below. Angles are degrees.
///
/// The object's place is exact after every step. Whoever moves the object moves the body with it.
class Rigidbody final : public Component {
public:
    /// A kinematic body is moved by its velocity or by its object alone. It goes on touching what it touches.
    bool IsKinematic() const { return kinematic_; }
    void SetKinematic(bool kinematic);
    /// Out of the simulation, while the object stays as it is.
    bool IsSimulated() const { return simulated_; }
    void SetSimulated(bool simulated);
    bool HasFixedRotation() const { return fixedRotation_; }
    void SetFixedRotation(bool fixedRotation);

    Vector2 Velocity() const;
    void SetVelocity(Vector2 velocity);
    float AngularVelocity() const;
    void SetAngularVelocity(float degreesPerSecond);
    bool IsAwake() const;
    /// Whether it sleeps, or did when it was made kinematic and has lain there since.
    bool IsAtRest() const;
    /// For a body that is made anew where it slept: `Physics::Settle` lets it sleep on.
    void SetAtRest();

    /// From the area of the solid colliders, unless it was set.
    float Mass() const;
    void SetMass(float mass);
    bool HasAutoMass() const { return mass_ == 0; }
    /// Switched off, the mass stays what it is now.
    void SetAutoMass(bool autoMass);

    float GravityScale() const { return gravityScale_; }
    void SetGravityScale(float scale);
    float LinearDamping() const { return linearDamping_; }
    void SetLinearDamping(float damping);
    float AngularDamping() const { return angularDamping_; }
    void SetAngularDamping(float damping);

    void AddForce(Vector2 force, ForceMode mode = ForceMode::Force);
    void AddTorque(float torque, ForceMode mode = ForceMode::Force);

    /// Layers, one bit each, that it meets although their layers are kept apart, and those that it never meets.
    std::uint32_t IncludeLayers() const { return includeLayers_; }
    void SetIncludeLayers(std::uint32_t layers);
    std::uint32_t ExcludeLayers() const { return excludeLayers_; }
    void SetExcludeLayers(std::uint32_t layers);

    /// For all its colliders that have none of their own.
    PhysicsMaterial Material() const { return material_; }
    void SetMaterial(PhysicsMaterial material);

    /// Those that are part of it now.
    std::vector<Collider*> Colliders() const;
    /// Who touched one of them in the last step, triggers included.
    std::vector<Collider*> Touching() const;

private:
    friend class Collider;
    friend class PhysicsSystem;

    void OnEnable() override;
    void OnDisable() override;

    PhysicsBody* body_ = nullptr;  // null while it is switched off
    Vector2 velocity_;             // these two while there is no body
    float angularVelocity_ = 0;
    float mass_ = 0;
    float gravityScale_ = 1;
    float linearDamping_ = 0;
    float angularDamping_ = 0.05f;
    std::uint32_t includeLayers_ = 0;
    std::uint32_t excludeLayers_ = 0;
    PhysicsMaterial material_;
    bool kinematic_ = false;
    bool simulated_ = true;
    bool fixedRotation_ = false;
};

}  // namespace engine
