/*
 * Keeps the settings of a body in plain members and copies them into a Box2D body that lives from
 * OnEnable to OnDisable. Setters store a value first and pass it on if there is a body, so what is
 * set while switched off takes effect at the next enabling. Speeds differ: while the body lives,
 * Box2D holds the true ones, and OnDisable reads them back. Colliders are reached through the
 * owner pointers of the body's shapes, and they leave and join anew when the body comes or goes.
 */
#include "engine/physics/Rigidbody.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsSystem.h"

namespace engine {

namespace {

PhysicsWorld& World()
{
    return PhysicsSystem::Get().World();
}

/// A single endless speed, from a division by zero say, would take every body of the yard along.
bool IsSound(const Rigidbody& body, Vector2 value)
{
    // Also false for NaN, so 0/0 is caught as well as 1/0.
    if (std::isfinite(value.x) && std::isfinite(value.y))
        return true;
    Log::Warning("A body was pushed without measure; ignored: " + body.Name(), body.Id());
    return false;
}

}  // namespace

void Rigidbody::OnEnable()
{
    const PhysicsWorld::Hold hold(World());
    body_ = PhysicsSystem::Get().AddBody(Object(), this);
    World().SetType(body_, kinematic_ ? b2_kinematicBody : b2_dynamicBody);
    World().SetFixedRotation(body_, fixedRotation_);
    World().SetMass(body_, mass_);
    World().SetLayers(body_, includeLayers_, excludeLayers_);
    World().SetSimulated(body_, simulated_);
    body_->box->SetGravityScale(gravityScale_);
    body_->box->SetLinearDamping(linearDamping_);
    body_->box->SetAngularDamping(angularDamping_);
    body_->box->SetLinearVelocity(ToBox(velocity_));
    // Box2D counts in radians, the members in degrees: 180 degrees per second go in as about 3.14.
    body_->box->SetAngularVelocity(angularVelocity_ * kRadians);

    // Those that came first stand about as scenery, and the others would leave the body without weight for a moment.
    for (Collider* collider : Object().GetAllInChildren<Collider>()) {
        // FindBody leaves out colliders further down that belong to another body.
        if (collider->IsEnabled() && !collider->HasEnded() && collider->FindBody() == this) {
            collider->Leave();
            collider->Join();
        }
    }
}

void Rigidbody::OnDisable()
{
    const PhysicsWorld::Hold hold(World());
    // Both getters ask Box2D only while body_ is set, so the speeds must be saved before it is
    // cleared below.
    velocity_ = Velocity();
    angularVelocity_ = AngularVelocity();
    if (body_->corrected)
        Object().SetDrawCorrection(nullptr);

    // From here on the getters and setters work on the members alone, while the local pointer
    // still serves to take the body apart.
    PhysicsBody* body = std::exchange(body_, nullptr);
    // A copy of the list, since the owners are needed once more after RemoveBody.
    const std::vector<PhysicsShape*> shapes = body->shapes;
    for (const PhysicsShape* shape : shapes)
        static_cast<Collider*>(shape->owner)->Leave();
    World().RemoveBody(body);

    // Without the body, its colliders are scenery.
    if (Object().IsActive() && !Object().IsDestroyed())
        for (const PhysicsShape* shape : shapes)
            if (auto* collider = static_cast<Collider*>(shape->owner); collider->IsActiveAndEnabled())
                collider->Join();
}

void Rigidbody::SetKinematic(bool kinematic)
{
    kinematic_ = kinematic;
    if (body_)
        World().SetType(body_, kinematic ? b2_kinematicBody : b2_dynamicBody);
}

void Rigidbody::SetSimulated(bool simulated)
{
    simulated_ = simulated;
    if (body_)
        World().SetSimulated(body_, simulated);
}

void Rigidbody::SetFixedRotation(bool fixedRotation)
{
    fixedRotation_ = fixedRotation;
    if (body_)
        World().SetFixedRotation(body_, fixedRotation);
}

Vector2 Rigidbody::Velocity() const
{
    // Box2D changes the speed in its steps, so the member may be out of date while there is a
    // body.
    return body_ ? FromBox(body_->box->GetLinearVelocity()) : velocity_;
}

void Rigidbody::SetVelocity(Vector2 velocity)
{
    if (!IsSound(*this, velocity))
        return;
    velocity_ = velocity;
    if (body_)
        body_->box->SetLinearVelocity(ToBox(velocity));
}

float Rigidbody::AngularVelocity() const
{
    return body_ ? body_->box->GetAngularVelocity() * kDegrees : angularVelocity_;
}

void Rigidbody::SetAngularVelocity(float degreesPerSecond)
{
    // The single number travels as the x of a vector, so that the same test serves for turning.
    if (!IsSound(*this, {degreesPerSecond, 0}))
        return;
    angularVelocity_ = degreesPerSecond;
    if (body_)
        body_->box->SetAngularVelocity(degreesPerSecond * kRadians);
}

bool Rigidbody::IsAwake() const
{
    // Box2D keeps its awake flag apart from being enabled, so simulated_ has to be asked too.
    return body_ && simulated_ && body_->box->IsAwake();
}

bool Rigidbody::IsAtRest() const
{
    // Only a dynamic body is judged by Box2D's own sleep; a kinematic one relies on the mark
    // `rests`. Without a body the answer is false.
    return body_ && (body_->IsDynamic() ? !body_->box->IsAwake() : body_->rests);
}

void Rigidbody::SetAtRest()
{
    if (!body_)
        return;
    PhysicsSystem::Get().Sync(*body_);  // whatever was done to it before doesn't wake it later
    body_->rests = true;
}

float Rigidbody::Mass() const
{
    // A mass above 0 was set and wins. Otherwise it is summed up: from the fixtures if there is a
    // body, else from the outlines of the enabled solid colliders that belong to this one.
    if (mass_ > 0)
        return mass_;
    float mass = 0;
    if (body_) {
        // Box2D gives a kinematic body no mass, but a frozen dog is as heavy as ever.
        for (const PhysicsShape* shape : body_->shapes) {
            for (const b2Fixture* fixture : shape->fixtures) {
                b2MassData data;
                // Worked out from the fixture's form and density, whatever the type of its body.
                fixture->GetMassData(&data);
                mass += data.mass;
            }
        }
    } else {
        for (const Collider* collider : Object().GetAllInChildren<Collider>(true))
            if (collider->IsEnabled() && !collider->IsTrigger() && collider->Body() == this)
                mass += PhysicsWorld::MassOf(collider->OwnPieces());
    }
    // The result is above 0 even without solid colliders, as AddForce divides by it.
    return mass > 0 ? mass : 1;
}

void Rigidbody::SetMass(float mass)
{
    // 0 is the mark for automatic mass, so a set mass must stay above it: SetMass(0) stores
    // 0.0001, and HasAutoMass remains false.
    mass_ = std::max(mass, 1e-4f);
    if (body_)
        World().SetMass(body_, mass_);
}

void Rigidbody::SetAutoMass(bool autoMass)
{
    if (autoMass == HasAutoMass())
        return;
    // When switching off, mass_ is still 0 here, so Mass() returns the sum from the shapes and
    // that becomes the set value: shapes of 2.5 together leave mass_ at 2.5. When switching on, 0
    // tells the world to use the area again.
    mass_ = autoMass ? 0 : Mass();
    if (body_)
        World().SetMass(body_, mass_);
}

void Rigidbody::SetGravityScale(float scale)
{
    gravityScale_ = scale;
    if (body_) {
        body_->box->SetGravityScale(scale);
        // Gravity does not act on a sleeping body, which would otherwise hang on under the old
        // scale until something else woke it.
        body_->box->SetAwake(true);
    }
}

void Rigidbody::SetLinearDamping(float damping)
{
    linearDamping_ = damping;
    if (body_)
        body_->box->SetLinearDamping(damping);
}

void Rigidbody::SetAngularDamping(float damping)
{
    angularDamping_ = damping;
    if (body_)
        body_->box->SetAngularDamping(damping);
}

void Rigidbody::AddForce(Vector2 force, ForceMode mode)
{
    if (!IsSound(*this, force))
        return;
    if (!body_) {
        // An impulse goes straight into the kept speed: 6 on a mass of 3 adds 2. A lasting force
        // has no step to act in and is dropped. Kinematic bodies are left out here because Box2D
        // ignores impulses on them too.
        if (mode == ForceMode::Impulse && !kinematic_)
            velocity_ += force / Mass();
    } else if (mode == ForceMode::Impulse) {
        // The last argument wakes the body; Box2D would drop the impulse on a sleeping one.
        body_->box->ApplyLinearImpulseToCenter(ToBox(force), true);
    } else {
        body_->box->ApplyForceToCenter(ToBox(force), true);
    }
}

void Rigidbody::AddTorque(float torque, ForceMode mode)
{
    // Without a body the moment of inertia is not known here, so a torque is dropped, impulse or
    // not.
    if (!body_ || !IsSound(*this, {torque, 0}))
        return;
    if (mode == ForceMode::Impulse)
        body_->box->ApplyAngularImpulse(torque, true);
    else
        body_->box->ApplyTorque(torque, true);
}

void Rigidbody::SetIncludeLayers(std::uint32_t layers)
{
    includeLayers_ = layers;
    // The world takes both masks in one call, so the unchanged one is handed over again.
    if (body_)
        World().SetLayers(body_, includeLayers_, excludeLayers_);
}

void Rigidbody::SetExcludeLayers(std::uint32_t layers)
{
    excludeLayers_ = layers;
    if (body_)
        World().SetLayers(body_, includeLayers_, excludeLayers_);
}

void Rigidbody::SetMaterial(PhysicsMaterial material)
{
    material_ = material;
    // Each collider is asked for its own answer, so one with its own material keeps it. material_
    // has to be stored before this.
    if (body_)
        for (PhysicsShape* shape : body_->shapes)
            World().SetMaterial(shape, static_cast<Collider*>(shape->owner)->EffectiveMaterial());
}

std::vector<Collider*> Rigidbody::Colliders() const
{
    std::vector<Collider*> colliders;
    if (body_)
        for (const PhysicsShape* shape : body_->shapes)
            colliders.push_back(static_cast<Collider*>(shape->owner));
    return colliders;
}

std::vector<Collider*> Rigidbody::Touching() const
{
    std::vector<Collider*> all;
    // Two colliders of this body may touch the same other one; the search lists it once, at the
    // place where it was first found.
    for (const Collider* collider : Colliders())
        for (Collider* other : collider->Touching())
            if (std::find(all.begin(), all.end(), other) == all.end())
                all.push_back(other);
    return all;
}

}  // namespace engine
