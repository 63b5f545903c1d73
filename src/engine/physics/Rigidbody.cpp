#include "engine/physics/Rigidbody.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsSystem.h"

namespace engine {

namespace {

PhysicsWorld& World()
{
    return PhysicsSystem::Get().World();
}

}  // namespace

Rigidbody::Rigidbody() = default;
Rigidbody::~Rigidbody() = default;

void Rigidbody::OnEnable()
{
    anchor_ = std::make_unique<PhysicsAnchor>(PhysicsSystem::Get().MakeAnchor(Object(), this));
    PhysicsBody* body = anchor_->body;
    body->owner = anchor_.get();
    World().SetType(body, kinematic_ ? b2_kinematicBody : b2_dynamicBody);
    World().SetFixedRotation(body, fixedRotation_);
    World().SetMass(body, mass_);
    World().SetLayers(body, includeLayers_, excludeLayers_);
    World().SetSimulated(body, simulated_);
    body->box->SetGravityScale(gravityScale_);
    body->box->SetLinearDamping(linearDamping_);
    body->box->SetAngularDamping(angularDamping_);
    body->box->SetLinearVelocity(ToBox(velocity_));
    body->box->SetAngularVelocity(angularVelocity_ * kRadians);

    // Those that came first stand about as scenery, and the others would leave the body without weight for a moment.
    for (Collider* collider : Object().GetAllInChildren<Collider>()) {
        if (collider->IsEnabled() && !collider->HasEnded() && collider->FindBody() == this) {
            collider->Leave();
            collider->Join();
        }
    }
}

void Rigidbody::OnDisable()
{
    velocity_ = Velocity();
    angularVelocity_ = AngularVelocity();
    if (anchor_->corrected)
        Object().SetDrawCorrection(nullptr);

    // The partners hear of the end in here, and may do anything.
    const std::unique_ptr<PhysicsAnchor> anchor = std::move(anchor_);
    std::vector<Ref<Collider>> left;
    while (!anchor->body->shapes.empty()) {
        auto* collider = static_cast<Collider*>(anchor->body->shapes.front()->owner);
        left.push_back(collider);
        collider->Leave();
    }
    World().RemoveBody(anchor->body);

    // Without the body, its colliders are scenery.
    if (Object().IsActive() && !Object().IsDestroyed())
        for (const Ref<Collider>& collider : left)
            if (collider && collider->IsActiveAndEnabled())
                collider->Join();
}

void Rigidbody::SetKinematic(bool kinematic)
{
    kinematic_ = kinematic;
    if (anchor_)
        World().SetType(anchor_->body, kinematic ? b2_kinematicBody : b2_dynamicBody);
}

void Rigidbody::SetSimulated(bool simulated)
{
    simulated_ = simulated;
    if (anchor_)
        World().SetSimulated(anchor_->body, simulated);
}

void Rigidbody::SetFixedRotation(bool fixedRotation)
{
    fixedRotation_ = fixedRotation;
    if (anchor_)
        World().SetFixedRotation(anchor_->body, fixedRotation);
}

Vector2 Rigidbody::Velocity() const
{
    return anchor_ ? FromBox(anchor_->body->box->GetLinearVelocity()) : velocity_;
}

void Rigidbody::SetVelocity(Vector2 velocity)
{
    velocity_ = velocity;
    if (anchor_)
        anchor_->body->box->SetLinearVelocity(ToBox(velocity));
}

float Rigidbody::AngularVelocity() const
{
    return anchor_ ? anchor_->body->box->GetAngularVelocity() * kDegrees : angularVelocity_;
}

void Rigidbody::SetAngularVelocity(float degreesPerSecond)
{
    angularVelocity_ = degreesPerSecond;
    if (anchor_)
        anchor_->body->box->SetAngularVelocity(degreesPerSecond * kRadians);
}

bool Rigidbody::IsAwake() const
{
    return anchor_ && simulated_ && anchor_->body->box->IsAwake();
}

float Rigidbody::Mass() const
{
    if (mass_ > 0)
        return mass_;
    float mass = 0;
    if (anchor_) {
        // Box2D gives a kinematic body no mass, but a frozen dog is as heavy as ever.
        for (const PhysicsShape* shape : anchor_->body->shapes) {
            for (const b2Fixture* fixture : shape->fixtures) {
                b2MassData data;
                fixture->GetMassData(&data);
                mass += data.mass;
            }
        }
    } else {
        for (const Collider* collider : Object().GetAllInChildren<Collider>(true))
            if (collider->IsEnabled() && !collider->IsTrigger() && collider->Body() == this)
                mass += PhysicsWorld::MassOf(collider->OwnPieces());
    }
    return mass > 0 ? mass : 1;
}

void Rigidbody::SetMass(float mass)
{
    mass_ = std::max(mass, 1e-4f);
    if (anchor_)
        World().SetMass(anchor_->body, mass_);
}

void Rigidbody::SetAutoMass(bool autoMass)
{
    if (autoMass == HasAutoMass())
        return;
    mass_ = autoMass ? 0 : Mass();
    if (anchor_)
        World().SetMass(anchor_->body, mass_);
}

void Rigidbody::SetGravityScale(float scale)
{
    gravityScale_ = scale;
    if (anchor_) {
        anchor_->body->box->SetGravityScale(scale);
        anchor_->body->box->SetAwake(true);
    }
}

void Rigidbody::SetLinearDamping(float damping)
{
    linearDamping_ = damping;
    if (anchor_)
        anchor_->body->box->SetLinearDamping(damping);
}

void Rigidbody::SetAngularDamping(float damping)
{
    angularDamping_ = damping;
    if (anchor_)
        anchor_->body->box->SetAngularDamping(damping);
}

void Rigidbody::AddForce(Vector2 force, ForceMode mode)
{
    if (!anchor_) {
        if (mode == ForceMode::Impulse && !kinematic_)
            velocity_ += force / Mass();
    } else if (mode == ForceMode::Impulse) {
        anchor_->body->box->ApplyLinearImpulseToCenter(ToBox(force), true);
    } else {
        anchor_->body->box->ApplyForceToCenter(ToBox(force), true);
    }
}

void Rigidbody::AddForceAt(Vector2 force, Vector2 point, ForceMode mode)
{
    if (!anchor_)
        AddForce(force, mode);
    else if (mode == ForceMode::Impulse)
        anchor_->body->box->ApplyLinearImpulse(ToBox(force), ToBox(point), true);
    else
        anchor_->body->box->ApplyForce(ToBox(force), ToBox(point), true);
}

void Rigidbody::AddTorque(float torque, ForceMode mode)
{
    if (!anchor_)
        return;
    if (mode == ForceMode::Impulse)
        anchor_->body->box->ApplyAngularImpulse(torque, true);
    else
        anchor_->body->box->ApplyTorque(torque, true);
}

void Rigidbody::SetIncludeLayers(std::uint32_t layers)
{
    includeLayers_ = layers;
    if (anchor_)
        World().SetLayers(anchor_->body, includeLayers_, excludeLayers_);
}

void Rigidbody::SetExcludeLayers(std::uint32_t layers)
{
    excludeLayers_ = layers;
    if (anchor_)
        World().SetLayers(anchor_->body, includeLayers_, excludeLayers_);
}

void Rigidbody::SetMaterial(PhysicsMaterial material)
{
    material_ = material;
    if (anchor_)
        for (PhysicsShape* shape : anchor_->body->shapes)
            World().SetMaterial(shape, static_cast<Collider*>(shape->owner)->EffectiveMaterial());
}

std::vector<Collider*> Rigidbody::Colliders() const
{
    std::vector<Collider*> colliders;
    if (anchor_)
        for (const PhysicsShape* shape : anchor_->body->shapes)
            colliders.push_back(static_cast<Collider*>(shape->owner));
    return colliders;
}

std::vector<Collider*> Rigidbody::Touching() const
{
    std::vector<Collider*> all;
    for (const Collider* collider : Colliders())
        for (Collider* other : collider->Touching())
            if (std::find(all.begin(), all.end(), other) == all.end())
                all.push_back(other);
    return all;
}

}  // namespace engine
