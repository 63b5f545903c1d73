/*
 * Keeps a collider's shape in the physics world in step with its component. Enabling leads to
 * `Join`, which looks for the nearest body and adds a shape to it, or to a body of its own;
 * disabling leads to `Leave`. While `shape_` is set, a new outline or material is passed on to it;
 * without it, they are only stored for the next `Join`. `Sync` compares parent, layer and local
 * places with what is remembered, and its false answer calls for `FindPlace`. The questions about
 * bounds and touches read the shape's fixtures and neighbours.
 */
#include "engine/physics/Collider.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "engine/physics/PhysicsSystem.h"
#include "engine/physics/Rigidbody.h"

namespace engine {

void Collider::SetTrigger(bool trigger)
{
    if (trigger == trigger_)
        return;
    // Stored first, because `Join` hands `trigger_` to the new shape.
    trigger_ = trigger;
    // To the others it is something else now: they part, and may meet anew.
    if (shape_) {
        const PhysicsWorld::Hold hold(PhysicsSystem::Get().World());
        Leave();
        Join();
    }
}

void Collider::SetOffset(Vector2 offset)
{
    if (offset == offset_)
        return;
    offset_ = offset;
    Reshape();
}

void Collider::SetMaterial(std::optional<PhysicsMaterial> material)
{
    material_ = material;
    if (shape_)
        PhysicsSystem::Get().World().SetMaterial(shape_, EffectiveMaterial());
}

// The collider's own material wins, then that of the `Rigidbody` it is attached to, then the
// default.
PhysicsMaterial Collider::EffectiveMaterial() const
{
    if (material_)
        return *material_;
    return shape_ && shape_->body->rigidbody ? shape_->body->rigidbody->Material() : PhysicsMaterial{};
}

Rigidbody* Collider::Body() const
{
    // With a shape, this is the body it is really attached to, even if the hierarchy has changed
    // since.
    return shape_ ? shape_->body->rigidbody : FindBody();
}

SceneObject& Collider::BodyObject() const
{
    const Rigidbody* body = Body();
    return body ? body->Object() : Object();
}

Rigidbody* Collider::FindBody() const
{
    // A `Rigidbody` that is already simulated counts as it is; one that is not yet counts only if
    // it is enabled and not destroyed. Others are passed over, and the search goes on above.
    for (const SceneObject* object = &Object(); object; object = object->Parent())
        if (Rigidbody* body = object->Get<Rigidbody>())
            if (body->body_ || (body->IsEnabled() && !body->IsDestroyed()))
                return body;
    return nullptr;
}

void Collider::OnEnable()
{
    Join();
}

void Collider::OnDisable()
{
    Leave();
}

void Collider::Join()
{
    if (shape_)
        return;
    PhysicsSystem& system = PhysicsSystem::Get();
    const Rigidbody* rigidbody = FindBody();
    // Its body comes in a moment and takes it along.
    if (rigidbody && !rigidbody->body_)
        return;
    // Scenery gets a body of its own without a `Rigidbody`, which is why `Leave` removes that
    // whole body and not just the shape.
    PhysicsBody* body = rigidbody ? rigidbody->body_ : system.AddBody(Object(), nullptr);
    const PhysicsMaterial material = material_ ? *material_ : rigidbody ? rigidbody->Material() : PhysicsMaterial{};
    parent_ = Object().Parent();
    shape_ = system.World().AddShape(body, PiecesFor(*body->object), trigger_, Object().layer, material, this);
}

void Collider::Leave()
{
    if (!shape_)
        return;
    PhysicsWorld& world = PhysicsSystem::Get().World();
    const PhysicsWorld::Hold hold(world);
    // Cleared before the removal, so that whatever runs during it finds a collider without a
    // shape.
    PhysicsShape* shape = std::exchange(shape_, nullptr);
    if (shape->body->rigidbody)
        world.RemoveShape(shape);
    else
        world.RemoveBody(shape->body);
}

void Collider::Reshape()
{
    if (shape_)
        PhysicsSystem::Get().World().Reshape(shape_, PiecesFor(*shape_->body->object));
}

bool Collider::Sync()
{
    // Under a new parent another `Rigidbody` may be the nearest, so the search has to be made
    // again.
    if (!IsActiveAndEnabled() || Object().Parent() != parent_)
        return false;
    if (shape_->layer != Object().layer)
        PhysicsSystem::Get().World().SetLayer(shape_, Object().layer);

    std::size_t i = 0;
    // Walks the same way up as `PiecesFor` did. Running out of parents, or taking more steps than
    // were kept, means that the hierarchy has changed. The first difference rebuilds the whole
    // outline and refills `places_`, so the walk must end there.
    for (const SceneObject* object = &Object(); object != shape_->body->object; object = object->Parent(), ++i) {
        if (!object || i == places_.size())
            return false;
        if (places_[i] != Place{object->LocalPosition(), object->LocalScale(), object->LocalRotation()}) {
            Reshape();
            break;
        }
    }
    return true;
}

/// Goes where it belongs by now. If that is still the same body, nobody notices.
void Collider::FindPlace()
{
    if (!shape_)
        return;
    // For scenery both sides are null, so it keeps its body unless a `Rigidbody` has turned up.
    if (IsActiveAndEnabled() && FindBody() == shape_->body->rigidbody) {
        parent_ = Object().Parent();
        Reshape();
        return;
    }
    const PhysicsWorld::Hold hold(PhysicsSystem::Get().World());
    Leave();
    if (IsActiveAndEnabled())
        Join();
}

std::vector<ShapePiece> Collider::OwnPieces() const
{
    std::vector<ShapePiece> pieces;
    Outline(Object().WorldScale().XY(), pieces);
    return pieces;
}

std::vector<ShapePiece> Collider::PiecesFor(const SceneObject& bodyObject)
{
    std::vector<ShapePiece> pieces = OwnPieces();
    // Stays empty on the body's own object, whose changes `PhysicsSystem::Sync` notices itself.
    places_.clear();
    if (&bodyObject == &Object())
        return pieces;

    for (const SceneObject* object = &Object(); object && object != &bodyObject; object = object->Parent())
        places_.push_back({object->LocalPosition(), object->LocalScale(), object->LocalRotation()});
    // Points are turned and shifted into the body's frame, but not scaled, as `OwnPieces` has used
    // the world scale already. With no rotation, a body at (2, 0) and an object at (3, 0), the
    // point (0.5, 0) becomes (1.5, 0).
    const Quaternion back = bodyObject.Rotation().Inverse();
    const Vector3 origin = back * (Object().Position() - bodyObject.Position());
    const Quaternion turn = back * Object().Rotation();
    for (ShapePiece& piece : pieces)
        for (Vector2& point : piece.points)
            point = (origin + turn * Vector3(point)).XY();
    return pieces;
}

/// Whether it has an outline, which is then where its object is.
bool Collider::IsReady() const
{
    if (shape_)
        PhysicsSystem::Get().Sync(*shape_->body);
    return shape_ && !shape_->fixtures.empty();
}

Rect Collider::Bounds() const
{
    if (!IsReady())
        return {};
    // Starts inside out, so that the first box combined with it replaces it.
    b2AABB all{{b2_maxFloat, b2_maxFloat}, {-b2_maxFloat, -b2_maxFloat}};
    for (const b2Fixture* fixture : shape_->fixtures) {
        b2AABB one;
        fixture->GetShape()->ComputeAABB(&one, shape_->body->box->GetTransform(), 0);
        // Box2D keeps a thin skin around everything that has corners.
        if (fixture->GetType() != b2Shape::e_circle) {
            const b2Vec2 skin{fixture->GetShape()->m_radius, fixture->GetShape()->m_radius};
            one.lowerBound += skin;
            one.upperBound -= skin;
        }
        all.Combine(one);
    }
    return Rect::MinMax(FromBox(all.lowerBound), FromBox(all.upperBound));
}

bool Collider::Contains(Vector2 point) const
{
    if (!IsReady())
        return false;
    return std::any_of(shape_->fixtures.begin(), shape_->fixtures.end(),
                       [&](const b2Fixture* fixture) { return fixture->TestPoint(ToBox(point)); });
}

std::vector<Collider*> Collider::Touching() const
{
    std::vector<Collider*> found;
    if (shape_)
        for (const PhysicsShape::Neighbour& neighbour : shape_->neighbours)
            if (PhysicsSystem::Get().World().Pair(neighbour.pair).touching)
                found.push_back(static_cast<Collider*>(neighbour.shape->owner));
    return found;
}

bool Collider::IsTouching(const Collider& other) const
{
    if (shape_)
        for (const PhysicsShape::Neighbour& neighbour : shape_->neighbours)
            if (neighbour.shape->owner == &other)
                return PhysicsSystem::Get().World().Pair(neighbour.pair).touching;
    return false;
}

}  // namespace engine
