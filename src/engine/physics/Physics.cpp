/*
 * Answers questions about places and passes settings on to the physics world. A query first brings
 * the simulation up to date through `World`, then lets Box2D find fixtures, filters them by layer
 * and maps them back to shapes and their colliders. As a shape may have several fixtures, and
 * Box2D reports them in no useful order, the answers are merged by shape and ordered by distance
 * or id. Both raycasts build on `FollowRay`, the overlaps on `ForEachNear` and `Collect`.
 */
#include "engine/physics/Physics.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsSystem.h"

namespace engine {

namespace {

constexpr float kFarthest = 10000;  // Box2D can't follow a ray without an end

/// Synchronised with the objects, as whoever asks expects.
PhysicsWorld& World()
{
    PhysicsSystem& system = PhysicsSystem::Get();
    // This may move colliders to other bodies and so run listeners, all before the query itself
    // begins.
    system.SyncAll();
    return system.World();
}

/// Calls `use` with each piece of a collider that may lie in the rectangle.
template <class Use>
void ForEachNear(b2World& world, const b2AABB& area, std::uint32_t layers, Use use)
{
    struct Query : b2QueryCallback {
        Query(std::uint32_t layers, Use& use) : layers(layers), use(use) {}
        bool ReportFixture(b2Fixture* fixture) override
        {
            // Bit n of `layers` stands for layer n: with a mask of binary 101, layers 0 and 2 pass
            // and layer 1 does not.
            if (layers >> PhysicsWorld::ShapeOf(fixture)->layer & 1)
                use(*fixture);
            // Goes on with the search; false would end it at this piece.
            return true;
        }
        std::uint32_t layers;
        Use& use;
    } query(layers, use);
    world.QueryAABB(&query, area);
}

/// Calls `add` with each piece of a collider on the way, in no order.
template <class Add>
void FollowRay(Vector2 from, Vector2 direction, float distance, std::uint32_t layers, bool triggers, Add add)
{
    const auto tell = [&](const PhysicsShape& shape, Vector2 point, Vector2 normal, float way) {
        if (triggers || !shape.trigger)
            add(shape, Physics::Hit{static_cast<Collider*>(shape.owner), point, normal, way});
    };
    b2World& world = World().Box();
    const b2Vec2 start = ToBox(from);
    const Vector2 along = direction.Normalized();
    // Box2D does not see what a ray starts in.
    ForEachNear(world, {start, start}, layers, [&](b2Fixture& fixture) {
        // The query compares only bounding boxes, so the point itself still has to be tested. Such
        // a hit has a distance of 0 and a normal that faces back along the ray.
        if (fixture.TestPoint(start))
            tell(*PhysicsWorld::ShapeOf(&fixture), from, -along, 0);
    });

    // Comes after the look at the start, so that a ray without direction or length still finds
    // what it begins in. An endless distance has to be cut before it is multiplied: infinity times
    // a zero component would not be a number.
    distance = std::min(distance, kFarthest);
    if (along == Vector2{} || distance <= 0)
        return;
    const auto report = [&](b2Fixture& fixture, Vector2 point, Vector2 normal, float share) {
        const PhysicsShape* shape = PhysicsWorld::ShapeOf(&fixture);
        // `share` is the part of the way that was covered: 0.25 of a ray of 8 units is a distance
        // of 2.
        if (layers >> shape->layer & 1)
            tell(*shape, point, normal, share * distance);
    };
    struct Ray : b2RayCastCallback {
        explicit Ray(decltype(report)& report) : report(report) {}
        float ReportFixture(b2Fixture* fixture, const b2Vec2& point, const b2Vec2& normal, float share) override
        {
            report(*fixture, FromBox(point), FromBox(normal), share);
            // Keeps the ray at its full length, so that pieces farther away are reported too.
            // Returning `share` would cut it off at this one.
            return 1;
        }
        decltype(report)& report;
    } ray(report);
    world.RayCast(&ray, start, ToBox(from + along * distance));
}

std::vector<Collider*> Collect(std::vector<PhysicsShape*>& shapes)
{
    // `unique` removes only equal neighbours, so the sorting has to come first; it also makes the
    // order independent of Box2D's tree.
    std::sort(shapes.begin(), shapes.end(), [](const PhysicsShape* a, const PhysicsShape* b) { return a->id < b->id; });
    shapes.erase(std::unique(shapes.begin(), shapes.end()), shapes.end());
    std::vector<Collider*> colliders;
    for (const PhysicsShape* shape : shapes)
        colliders.push_back(static_cast<Collider*>(shape->owner));
    return colliders;
}

std::vector<Collider*> Overlap(const b2Shape& form, const b2Transform& place, std::uint32_t layers)
{
    b2AABB area;
    form.ComputeAABB(&area, place, 0);
    std::vector<PhysicsShape*> found;
    ForEachNear(World().Box(), area, layers, [&](b2Fixture& fixture) {
        // Overlapping boxes only narrow the choice; this exact test between the two forms decides.
        if (b2TestOverlap(&form, 0, fixture.GetShape(), 0, place, fixture.GetBody()->GetTransform()))
            found.push_back(PhysicsWorld::ShapeOf(&fixture));
    });
    return Collect(found);
}

}  // namespace

Vector2 Physics::Gravity()
{
    return PhysicsSystem::Get().World().Gravity();
}

void Physics::SetGravity(Vector2 gravity)
{
    PhysicsSystem::Get().World().SetGravity(gravity);
}

void Physics::SetLayersMeet(int a, int b, bool meet)
{
    PhysicsSystem::Get().World().SetLayersMeet(a, b, meet);
}

void Physics::Settle(std::vector<Pressure> pressures)
{
    PhysicsSystem& system = PhysicsSystem::Get();
    // Without a list, the pressures that the world already has are left alone.
    if (!pressures.empty())
        system.World().SetPressures(std::move(pressures));
    system.SettleFirst();
}

std::vector<Pressure> Physics::Pressures()
{
    return PhysicsSystem::Get().World().Pressures();
}

Physics::Hit Physics::Raycast(Vector2 from, Vector2 direction, float distance, std::uint32_t layers, bool triggers)
{
    Hit nearest;
    const PhysicsShape* nearestShape = nullptr;
    FollowRay(from, direction, distance, layers, triggers, [&](const PhysicsShape& shape, const Hit& hit) {
        // Several colliders around the start all have a distance of 0. The lower id then wins, so
        // the answer does not depend on who is reported first.
        const bool wins = !nearestShape || hit.distance < nearest.distance ||
                          (hit.distance == nearest.distance && shape.id < nearestShape->id);
        if (wins) {
            nearest = hit;
            nearestShape = &shape;
        }
    });
    return nearest;
}

std::vector<Physics::Hit> Physics::RaycastAll(Vector2 from, Vector2 direction, float distance, std::uint32_t layers,
                                              bool triggers)
{
    struct Found {
        const PhysicsShape* shape;
        Hit hit;
    };
    std::vector<Found> found;
    FollowRay(from, direction, distance, layers, triggers, [&](const PhysicsShape& shape, const Hit& hit) {
        // A capsule, for one, can be hit in its rectangle and in both circles. It is listed once,
        // with the nearest of these hits.
        const auto known = std::find_if(found.begin(), found.end(), [&](const Found& f) { return f.shape == &shape; });
        if (known == found.end())
            found.push_back({&shape, hit});
        else if (hit.distance < known->hit.distance)
            known->hit = hit;
    });
    std::sort(found.begin(), found.end(), [](const Found& a, const Found& b) {
        return a.hit.distance != b.hit.distance ? a.hit.distance < b.hit.distance : a.shape->id < b.shape->id;
    });
    std::vector<Hit> hits;
    for (const Found& one : found)
        hits.push_back(one.hit);
    return hits;
}

std::vector<Collider*> Physics::OverlapPoint(Vector2 point, std::uint32_t layers)
{
    const b2Vec2 at = ToBox(point);
    std::vector<PhysicsShape*> found;
    ForEachNear(World().Box(), {at, at}, layers, [&](b2Fixture& fixture) {
        if (fixture.TestPoint(at))
            found.push_back(PhysicsWorld::ShapeOf(&fixture));
    });
    return Collect(found);
}

std::vector<Collider*> Physics::OverlapCircle(Vector2 center, float radius, std::uint32_t layers)
{
    b2CircleShape circle;
    circle.m_p = ToBox(center);
    // A negative radius counts as 0, which leaves just the center.
    circle.m_radius = std::max(radius, 0.0f);
    return Overlap(circle, b2Transform(b2Vec2_zero, b2Rot(0)), layers);
}

std::vector<Collider*> Physics::OverlapBox(Vector2 center, Vector2 size, float degrees, std::uint32_t layers)
{
    b2PolygonShape box;
    // Negative sides count by their length, and a side of 0 still gets a sliver of width, since a
    // Box2D polygon needs an area.
    const auto half = [](float side) { return std::max(std::abs(side) / 2, b2_linearSlop); };
    box.SetAsBox(half(size.x), half(size.y));
    // `SetAsBox` leaves the usual polygon skin, with which the box would find things slightly
    // beyond its sides.
    box.m_radius = 0;
    return Overlap(box, b2Transform(ToBox(center), b2Rot(degrees * kRadians)), layers);
}

}  // namespace engine
