/*
 * Connects scene objects with the physics world and hooks into three phases of the engine's loop.
 * `Solve` takes the game's changes into the bodies through `SyncAll`, steps the world and writes
 * moved bodies back to their objects. Another phase has touches told, which `OnTouch` passes on to
 * listening components, and the last one adjusts the drawing between two steps. The `place` of a
 * body links both directions: it holds the object's place as last read or written, so a difference
 * means that something else has moved the object.
 */
#include "engine/physics/PhysicsSystem.h"

#include <cmath>
#include <memory>
#include <utility>

#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Rigidbody.h"

namespace engine {

namespace {

// Set by the constructor and cleared by the destructor, so `Get` makes a new system once the old
// one is gone.
PhysicsSystem* current = nullptr;

// A place read back through the matrices of the parents is never quite the one that was written.
constexpr float kSamePlace = 1e-4f;
constexpr float kSameAngle = 0.01f;

std::array<float, 6> PlaceOf(const SceneObject& object)
{
    // Two axes and the position of the matrix, enough to notice a move, turn or change of scale in
    // the plane.
    const auto& m = object.WorldMatrix().m;
    return {m[0], m[1], m[4], m[5], m[12], m[13]};
}

/// Where the object is, or `otherwise` if that is no place at all.
Vector2 SoundPosition(const SceneObject& object, Vector2 otherwise)
{
    const Vector2 position = object.Position().XY();
    return std::isfinite(position.x) && std::isfinite(position.y) ? position : otherwise;
}

}  // namespace

PhysicsSystem& PhysicsSystem::Get()
{
    if (!current) {
        // The world keeps it, so that it outlives every body and ends with them.
        const auto system = std::make_shared<PhysicsSystem>();
        // `current` is set by now. The three functions below share the system, which lives until
        // the last of them goes.
        engine::World& world = engine::World::Current();
        world.AddSystem(Phase::Solve, [system] { system->Solve(); });
        world.AddSystem(Phase::Contacts, [system] { system->world_.TellTouches(); });
        world.AddSystem(Phase::Layout, [system] { system->CorrectDrawing(); });
    }
    return *current;
}

PhysicsSystem::PhysicsSystem()
{
    current = this;
}

PhysicsSystem::~PhysicsSystem()
{
    current = nullptr;
}

PhysicsBody* PhysicsSystem::AddBody(SceneObject& object, Rigidbody* rigidbody)
{
    // An object without a finite position starts at the origin.
    const Vector2 position = SoundPosition(object, {});
    PhysicsBody* body = rigidbody ? world_.AddBody(b2_dynamicBody, position, object.Angle())
                                  : world_.AddFixedBody(position, object.Angle());
    body->object = &object;
    body->rigidbody = rigidbody;
    body->place = PlaceOf(object);
    body->scale = object.WorldScale().XY();
    return body;
}

void PhysicsSystem::Sync(PhysicsBody& body)
{
    const std::array<float, 6> place = PlaceOf(*body.object);
    if (place != body.place) {
        body.place = place;
        const Vector2 position = SoundPosition(*body.object, FromBox(body.box->GetPosition()));
        const float degrees = body.box->GetAngle() * kDegrees;
        // A body's angle may count full turns, while the object only tells where it points. With
        // the body at 725 degrees and the object at 10, the difference is 5, so the body goes on
        // to 730 instead of spinning back.
        const float turned = DeltaAngle(degrees, body.object->Angle());
        // For a smaller difference the body keeps its own angle, so that rounding can't turn it
        // bit by bit.
        const bool turnedMuch = std::abs(turned) > kSameAngle;
        if (turnedMuch || Distance(position, FromBox(body.box->GetPosition())) > kSamePlace)
            world_.SetPose(&body, position, turnedMuch ? degrees + turned : degrees);

        const Vector2 scale = body.object->WorldScale().XY();
        if (scale != body.scale) {
            body.scale = scale;
            // The scale is part of each outline, so the shapes have to be built anew.
            for (PhysicsShape* shape : body.shapes)
                static_cast<Collider*>(shape->owner)->Reshape();
        }
    }
    for (const PhysicsShape* shape : body.shapes) {
        auto* collider = static_cast<Collider*>(shape->owner);
        // Only noted here, because `FindPlace` may change the lists of shapes and bodies that are
        // being walked through.
        if (!collider->Sync())
            misplaced_.push_back(collider);
    }
}

void PhysicsSystem::SyncAll()
{
    for (std::size_t i = 0; i < world_.Bodies().size(); ++i)
        Sync(*world_.Bodies()[i]);
    // Changing the body is told to those who touch, and they may do anything.
    while (!misplaced_.empty()) {
        // Taken off the list before the call, which may lead to further entries. The collider may
        // have ended before its turn, hence the check.
        const Ref<Collider> collider = misplaced_.back();
        misplaced_.pop_back();
        if (collider)
            collider->FindPlace();
    }
}

void PhysicsSystem::Solve()
{
    SyncAll();
    // Cleared as it is read, so one request settles one step. It follows the sync, so that the
    // bodies are where the game has put them.
    if (std::exchange(mustSettle_, false))
        world_.Settle();
    world_.Step();
    stepTime_ = Time::Now();
    PlaceObjects();
}

void PhysicsSystem::PlaceObjects()
{
    // Most bodies share a parent, and turning a place around is the larger part of the work.
    const SceneObject* parent = nullptr;
    Matrix4 inverse;
    Quaternion turnBack;
    for (const auto& body : world_.Bodies()) {
        if (!body->stepped || body->fixed)
            continue;
        const b2Transform& now = body->box->GetTransform();
        // Bodies at rest are skipped, which also spares their objects the rounding of the way
        // through the parent's matrix.
        if (now.p == body->before.p && now.q.s == body->before.q.s && now.q.c == body->before.q.c)
            continue;
        SceneObject& object = *body->object;
        // A quaternion holds the sine and cosine of half the angle: 90 degrees around z give about
        // (0, 0, 0.707, 0.707).
        const float half = body->box->GetAngle() / 2;
        Vector3 position(FromBox(now.p), object.Position().z);
        Quaternion rotation{0, 0, std::sin(half), std::cos(half)};
        if (object.Parent()) {
            if (object.Parent() != parent) {
                parent = object.Parent();
                inverse = parent->WorldMatrix().Inverse();
                turnBack = parent->Rotation().Inverse();
            }
            position = inverse.Point(position);
            rotation = turnBack * rotation;
        }
        object.SetLocalPosition(position);
        object.SetLocalRotation(rotation);
        // Read back from the object, not taken from the body, so that the next `Sync` compares
        // like with like and doesn't mistake this for a move by the game.
        body->place = PlaceOf(object);
        // A body may carry another one, whose parent has just moved.
        if (parent && parent->IsChildOf(object))
            parent = nullptr;
    }
}

void PhysicsSystem::CorrectDrawing()
{
    // 0 right after a step, 0.5 when half of a step's time has passed, and no more than 1 however
    // late the next one comes.
    const float share = Clamp01(float((Time::Now() - stepTime_) / PhysicsWorld::kStep));
    for (const auto& body : world_.Bodies()) {
        if (body->fixed)
            continue;
        // What the game has just put somewhere is drawn there.
        if (!body->stepped || PlaceOf(*body->object) != body->place) {
            if (body->corrected)
                body->object->SetDrawCorrection(nullptr);
            body->corrected = false;
            continue;
        }
        const Vector2 now = FromBox(body->box->GetPosition());
        const Vector2 drawn = Lerp(FromBox(body->before.p), now, share);
        // Takes back the part of the turn that is not to be seen yet. After a step from 10 to 30
        // degrees, a share of 0.25 gives -15, so the object is drawn at 15.
        const float turn = (body->angleBefore - body->box->GetAngle()) * (1 - share);
        const float s = std::sin(turn), c = std::cos(turn);
        Matrix4 correction;
        correction.m[0] = c;
        correction.m[1] = s;
        correction.m[4] = -s;
        correction.m[5] = c;
        // The matrix turns around the world's origin. Subtracting the turned position and adding
        // the drawn one makes `now` land exactly on `drawn`.
        correction.m[12] = drawn.x - (c * now.x - s * now.y);
        correction.m[13] = drawn.y - (s * now.x + c * now.y);
        body->object->SetDrawCorrection(&correction);
        body->corrected = true;
    }
}

void PhysicsSystem::OnTouch(PhysicsWorld::Touch touch, const PhysicsPair& pair, int side)
{
    Collider& self = *static_cast<Collider*>(pair.shapes[side]->owner);
    Collider& other = *static_cast<Collider*>(pair.shapes[1 - side]->owner);
    SceneObject& object = *pair.shapes[side]->body->object;
    // Whoever is being swept away has nothing to do with its partners any more.
    if (object.IsEnding())
        return;

    constexpr Hook kContact[] = {Hook::ContactBegin, Hook::ContactStay, Hook::ContactEnd};
    constexpr Hook kTrigger[] = {Hook::TriggerEnter, Hook::TriggerStay, Hook::TriggerExit};
    // Both tables follow the order of `PhysicsWorld::Touch`, whose value is the index.
    const Hook hook = (pair.trigger ? kTrigger : kContact)[int(touch)];

    // Listeners may add components, which have not met anybody yet, and end others.
    const std::size_t first = listeners_.size();
    const auto collect = [&](const SceneObject& from) {
        for (const auto& component : from.Components())
            if (component && component->Hears(hook))
                listeners_.push_back(component.get());
    };
    collect(object);
    // A collider on the body's own object is left out here, or its components would hear
    // everything twice.
    if (&self.Object() != &object)
        collect(self.Object());
    const std::size_t last = listeners_.size();
    if (first == last)
        return;

    // The pair keeps one normal and one velocity for both sides. With a normal of (0, 1), side 0
    // is told (0, -1) and side 1 is told (0, 1).
    const float sign = side == 0 ? 1.0f : -1.0f;
    const PhysicsBody& met = *pair.shapes[1 - side]->body;
    const Contact contact{
        self, other, *met.object, met.rigidbody, pair.point, pair.normal * -sign, pair.relativeVelocity * sign};
    // Goes by index, since a listener may cause another touch to be told, which appends to
    // `listeners_` and may move its storage. That inner call cuts the list back to where it began,
    // so this range stays whole.
    for (std::size_t i = first; i < last; ++i) {
        if (pair.trigger)
            listeners_[i]->TellTrigger(hook, other);
        else
            listeners_[i]->TellContact(hook, contact);
    }
    listeners_.resize(first);
}

}  // namespace engine
