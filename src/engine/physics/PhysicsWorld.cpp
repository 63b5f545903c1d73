/*
 * Wraps a Box2D world and keeps its own record of which shapes touch, so that a listener can be
 * told when each touch begins, lasts and ends. Changes to bodies and shapes go to Box2D at once
 * and raise `changed_`. `Step` and `Settle` then have `Prepare` find new contacts and save the
 * state before the step, let Box2D solve, and have `ReadContacts` turn the contacts into pairs.
 * `TellTouches` reads those pairs afterwards, while pairs broken off by a removal wait in `ended_`
 * for `TellEnds`. Removed shapes and bodies are kept until the next `Step`, because ended pairs
 * still point at them.
 */
#include "engine/physics/PhysicsWorld.h"

#include <box2d/b2_distance.h>

#include <algorithm>
#include <array>
#include <utility>

namespace engine {

namespace {

constexpr int kVelocityIterations = 8;
constexpr int kPositionIterations = 3;

/// Resting pairs hang this close together without quite overlapping.
constexpr float kRestingGap = 2 * b2_linearSlop;

/// Calls `use` with a Box2D shape for each piece; leaves out what has shrunk to nothing, which Box2D would not survive.
template <class Use>
void ForEachForm(std::span<const ShapePiece> pieces, Use use)
{
    // The number of points picks the kind: one is a circle, two an edge, more a polygon. Each form
    // lives just for the call of `use`, so whoever needs it longer has to copy it.
    for (const ShapePiece& piece : pieces) {
        const std::vector<Vector2>& points = piece.points;
        if (points.size() == 1) {
            // Written as a negated comparison so that a radius that is not a number is dropped
            // too.
            if (!(piece.radius > b2_linearSlop))
                continue;
            b2CircleShape circle;
            circle.m_p = ToBox(points[0]);
            circle.m_radius = piece.radius;
            use(circle, piece.density);
        } else if (points.size() == 2) {
            if (!(Distance(points[0], points[1]) > b2_linearSlop))
                continue;
            b2EdgeShape edge;
            edge.SetTwoSided(ToBox(points[0]), ToBox(points[1]));
            use(edge, piece.density);
        } else {
            // A polygon of Box2D has eight corners at most, so a rounder one is cut into slices.
            for (std::size_t first = 1; first + 1 < points.size(); first += b2_maxPolygonVertices - 2) {
                // Slices fan out from point 0 and share a border corner. With Box2D's limit of
                // eight and 20 points, they take points 1 to 7, 7 to 13 and 13 to 19, each
                // together with point 0.
                const std::size_t last = std::min(first + b2_maxPolygonVertices - 2, points.size() - 1);
                std::array<b2Vec2, b2_maxPolygonVertices> corners;
                int count = 0;
                const auto add = [&](Vector2 p) {
                    // Corners closer than the slop are merged. That may leave fewer than three,
                    // whose area stays 0, so the check further down drops the slice.
                    for (int i = 0; i < count; ++i)
                        if (Distance(FromBox(corners[i]), p) < b2_linearSlop)
                            return;
                    corners[count++] = ToBox(p);
                };
                add(points[0]);
                for (std::size_t i = first; i <= last; ++i)
                    add(points[i]);

                // Sums the triangles that fan out from corner 0. Comparing the area with the
                // longest reach finds slivers of any size: with a slop of 0.005, a triangle 1 long
                // and 0.008 high has an area of 0.004 and is left out.
                float area = 0;
                float longest = 0;
                for (int i = 1; i + 1 < count; ++i) {
                    area += b2Cross(corners[i] - corners[0], corners[i + 1] - corners[0]) / 2;
                    longest =
                        std::max({longest, b2Distance(corners[i], corners[0]), b2Distance(corners[i + 1], corners[0])});
                }
                if (!(std::abs(area) > longest * b2_linearSlop))
                    continue;
                b2PolygonShape polygon;
                polygon.Set(corners.data(), count);
                use(polygon, piece.density);
            }
        }
    }
}

/// Puts the outline into the existing shape, so that Box2D's contacts with it last. False if the kinds differ.
bool Replace(b2Shape& old, const b2Shape& form)
{
    if (old.GetType() != form.GetType())
        return false;
    // The casts are needed because assigning through `b2Shape` would copy the base part alone and
    // leave the old points in place.
    switch (form.GetType()) {
        case b2Shape::e_circle:
            static_cast<b2CircleShape&>(old) = static_cast<const b2CircleShape&>(form);
            break;
        case b2Shape::e_edge:
            static_cast<b2EdgeShape&>(old) = static_cast<const b2EdgeShape&>(form);
            break;
        case b2Shape::e_polygon:
            static_cast<b2PolygonShape&>(old) = static_cast<const b2PolygonShape&>(form);
            break;
        default:
            return false;
    }
    return true;
}

// A contact that `PreSolve` has disabled still touches but carries no load, so it has no pressure
// to report or to take over.
bool Presses(const b2Contact& contact)
{
    return contact.IsTouching() && contact.IsEnabled();
}

// Notes the impulses by their place in the world rather than by contact, so that they outlive the
// contact and can be matched to a new one in `TakePressures`.
void AddPressures(const b2Contact& contact, std::vector<Pressure>& all)
{
    if (!Presses(contact))
        return;
    b2WorldManifold places;
    contact.GetWorldManifold(&places);
    const b2Manifold& manifold = *contact.GetManifold();
    for (int i = 0; i < manifold.pointCount; ++i) {
        const b2ManifoldPoint& point = manifold.points[i];
        all.push_back({FromBox(places.points[i]), point.normalImpulse, point.tangentImpulse});
    }
}

}  // namespace

PhysicsWorld::PhysicsWorld(Listener* listener) : listener_(listener), box_({0, -9.81f})
{
    box_.Step(kStep, 1, 1);  // in its first step, Box2D has no use for known pressures
    // All bits set: at first every layer meets every other.
    std::fill(std::begin(layers_), std::end(layers_), ~0u);
    box_.SetContactFilter(&filter_);
    box_.SetContactListener(&solver_);
}

// Shapes are held by plain pointers in their body's list. `RemoveShape` takes a shape out of that
// list, so none that was removed earlier is deleted here.
PhysicsWorld::~PhysicsWorld()
{
    for (const auto& body : bodies_)
        for (PhysicsShape* shape : body->shapes)
            delete shape;
}

// Bodies and shapes draw their ids from one counter, so a lower id means an earlier creation. Pair
// order and contact order build on that.
PhysicsBody* PhysicsWorld::AddBody(b2BodyType type, Vector2 position, float degrees)
{
    auto body = std::make_unique<PhysicsBody>();
    b2BodyDef def;
    def.type = type;
    def.position = ToBox(position);
    def.angle = degrees * kRadians;
    body->box = box_.CreateBody(&def);
    body->id = ++lastId_;
    body->before = body->box->GetTransform();
    body->angleBefore = def.angle;
    changed_ = true;
    return bodies_.emplace_back(std::move(body)).get();
}

// Being fixed is more than being static: `MayMeet` refuses two fixed bodies, while a body that
// merely became static through `SetType` can still meet a fixed one.
PhysicsBody* PhysicsWorld::AddFixedBody(Vector2 position, float degrees)
{
    PhysicsBody* body = AddBody(b2_staticBody, position, degrees);
    body->fixed = true;
    return body;
}

void PhysicsWorld::RemoveBody(PhysicsBody* body)
{
    const Hold hold(*this);
    // The shapes must go before the Box2D body. `DestroyBody` would take the fixtures with it, and
    // the shapes would be left holding dead pointers.
    while (!body->shapes.empty())
        RemoveShape(body->shapes.back());
    box_.DestroyBody(body->box);
    // Keeps the others in their order, which the order of all events depends on.
    const auto place = std::find_if(bodies_.begin(), bodies_.end(), [&](const auto& b) { return b.get() == body; });
    removedBodies_.push_back(std::move(*place));
    bodies_.erase(place);
}

PhysicsShape* PhysicsWorld::AddShape(PhysicsBody* body, std::span<const ShapePiece> pieces, bool trigger, int layer,
                                     PhysicsMaterial material, void* owner)
{
    auto* shape = new PhysicsShape;
    shape->id = ++lastId_;
    shape->body = body;
    shape->owner = owner;
    shape->trigger = trigger;
    shape->layer = layer;
    shape->material = material;
    body->shapes.push_back(shape);
    ForEachForm(pieces, [&](const b2Shape& form, float density) { MakeFixture(*shape, form, density); });
    UpdateMass(*body);
    Changed(*body);
    return shape;
}

// Takes the shape out of the simulation at once but keeps the object alive in `removedShapes_`,
// since the pairs that `PartAll` queues still refer to it and its body.
void PhysicsWorld::RemoveShape(PhysicsShape* shape)
{
    const Hold hold(*this);
    PhysicsBody* body = shape->body;
    std::erase(body->shapes, shape);
    for (b2Fixture* fixture : shape->fixtures)
        body->box->DestroyFixture(fixture);
    shape->fixtures.clear();
    removedShapes_.emplace_back(shape);
    UpdateMass(*body);
    Changed(*body);
    PartAll(*shape);
}

void PhysicsWorld::Reshape(PhysicsShape* shape, std::span<const ShapePiece> pieces)
{
    PhysicsBody* body = shape->body;
    std::size_t used = 0;
    // Fixtures are reused in order until the first one of another kind; from there on all are
    // rebuilt. Going from circle, polygon, polygon to circle, circle keeps the first fixture,
    // destroys the other two and makes one new circle.
    ForEachForm(pieces, [&](const b2Shape& form, float density) {
        if (used < shape->fixtures.size()) {
            if (Replace(*shape->fixtures[used]->GetShape(), form)) {
                // Box2D does not recompute the body's mass when a density changes; `UpdateMass`
                // below does it for all fixtures together.
                shape->fixtures[used]->SetDensity(shape->trigger ? 0 : density);
                ++used;
                return;
            }
            for (std::size_t i = used; i < shape->fixtures.size(); ++i)
                body->box->DestroyFixture(shape->fixtures[i]);
            shape->fixtures.resize(used);
        }
        MakeFixture(*shape, form, density);
        ++used;
    });
    // With fewer pieces than before, the fixtures left over at the end go. With no usable piece at
    // all, the shape stays but has no fixture.
    for (std::size_t i = used; i < shape->fixtures.size(); ++i)
        body->box->DestroyFixture(shape->fixtures[i]);
    shape->fixtures.resize(used);

    UpdateMass(*body);
    // Only this brings the new outline to the search for neighbours.
    body->box->SetTransform(body->box->GetPosition(), body->box->GetAngle());
    Changed(*body);
}

void PhysicsWorld::MakeFixture(PhysicsShape& shape, const b2Shape& form, float density)
{
    b2FixtureDef def;
    def.shape = &form;
    // The way back from a Box2D fixture to its shape. Filter, contact reading and neighbour search
    // all depend on it.
    def.userData.pointer = reinterpret_cast<std::uintptr_t>(&shape);
    def.friction = shape.material.friction;
    def.restitution = shape.material.bounciness;
    // What a dog merely senses has no weight.
    def.density = shape.trigger ? 0.0f : density;
    def.isSensor = shape.trigger;
    shape.fixtures.push_back(shape.body->box->CreateFixture(&def));
}

// `Refilter` makes Box2D ask `ShouldCollide` again for existing contacts and look for pairs that
// were refused before.
void PhysicsWorld::SetLayer(PhysicsShape* shape, int layer)
{
    if (shape->layer == layer)
        return;
    shape->layer = layer;
    for (b2Fixture* fixture : shape->fixtures)
        fixture->Refilter();
    Changed(*shape->body);
}

// Does not go through `Changed`, so a resting body is not woken by a new material.
void PhysicsWorld::SetMaterial(PhysicsShape* shape, PhysicsMaterial material)
{
    if (shape->material == material)
        return;
    shape->material = material;
    for (b2Fixture* fixture : shape->fixtures) {
        fixture->SetFriction(material.friction);
        fixture->SetRestitution(material.bounciness);
    }
    // Contacts that exist keep the old mixture unless they are told.
    for (b2ContactEdge* edge = shape->body->box->GetContactList(); edge; edge = edge->next) {
        edge->contact->ResetFriction();
        edge->contact->ResetRestitution();
    }
}

void PhysicsWorld::SetType(PhysicsBody* body, b2BodyType type)
{
    if (body->box->GetType() == type)
        return;
    if (type != b2_dynamicBody) {
        // Must come before `SetType` of Box2D, which destroys the body's contacts and their
        // impulses with them. `TakePressures` gives them back once the body is dynamic again.
        for (const b2ContactEdge* edge = body->box->GetContactList(); edge; edge = edge->next)
            AddPressures(*edge->contact, body->pressures);
        // Box2D wakes the neighbours, which are perhaps the next to be frozen.
        body->rests = body->rests || !body->box->IsAwake();
        for (b2ContactEdge* edge = body->box->GetContactList(); edge; edge = edge->next)
            if (!edge->other->IsAwake())
                ShapeOf(edge->other->GetFixtureList())->body->rests = true;
    }
    body->box->SetType(type);
    // Box2D recomputes the mass from the densities when the type changes, so a mass set by hand
    // has to be put back.
    UpdateMass(*body);
    changed_ = true;
}

void PhysicsWorld::SetSimulated(PhysicsBody* body, bool simulated)
{
    if (body->box->IsEnabled() == simulated)
        return;
    const Hold hold(*this);
    body->box->SetEnabled(simulated);
    Changed(*body);
    // Disabling destroys the Box2D contacts without any word to the pairs, so they are ended here
    // by hand.
    if (!simulated)
        for (PhysicsShape* shape : body->shapes)
            PartAll(*shape);
}

void PhysicsWorld::SetPose(PhysicsBody* body, Vector2 position, float degrees)
{
    body->box->SetTransform(ToBox(position), degrees * kRadians);
    Changed(*body);
}

// Box2D resets the mass data along with this flag, which would lose a mass set by hand.
void PhysicsWorld::SetFixedRotation(PhysicsBody* body, bool fixedRotation)
{
    body->box->SetFixedRotation(fixedRotation);
    UpdateMass(*body);
}

// A mass of zero or less hands the weight back to the densities of the shapes.
void PhysicsWorld::SetMass(PhysicsBody* body, float mass)
{
    body->mass = mass;
    UpdateMass(*body);
}

void PhysicsWorld::SetLayers(PhysicsBody* body, std::uint32_t include, std::uint32_t exclude)
{
    if (body->includeLayers == include && body->excludeLayers == exclude)
        return;
    body->includeLayers = include;
    body->excludeLayers = exclude;
    for (PhysicsShape* shape : body->shapes)
        for (b2Fixture* fixture : shape->fixtures)
            fixture->Refilter();
    Changed(*body);
}

void PhysicsWorld::SetLayersMeet(int a, int b, bool meet)
{
    const auto set = [&](int from, int to) {
        // Each layer has a word with one bit per partner, and both sides are kept equal. For
        // layers 2 and 5, bit 5 changes in `layers_[2]` and bit 2 in `layers_[5]`. Layers have to
        // lie between 0 and 31.
        layers_[from] = meet ? layers_[from] | 1u << to : layers_[from] & ~(1u << to);
    };
    set(a, b);
    set(b, a);
    for (const auto& body : bodies_) {
        for (PhysicsShape* shape : body->shapes)
            for (b2Fixture* fixture : shape->fixtures)
                fixture->Refilter();
        Changed(*body);
    }
}

void PhysicsWorld::SetGravity(Vector2 gravity)
{
    box_.SetGravity(ToBox(gravity));
    // Gravity does not act on sleepers, so without this they would hang where they are under the
    // new pull.
    for (const auto& body : bodies_)
        body->box->SetAwake(true);
}

// Every change that can alter who touches whom has to come through here. `moved` lets
// `ReadContacts` test the body against its neighbours and end stale pairs, and clearing `rests`
// stops `Settle` from putting it back to sleep.
void PhysicsWorld::Changed(PhysicsBody& body)
{
    body.moved = true;
    body.rests = false;
    body.box->SetAwake(true);  // Box2D does not look at contacts between sleepers
    changed_ = true;
}

void PhysicsWorld::UpdateMass(PhysicsBody& body)
{
    if (!body.IsDynamic())
        return;
    body.box->ResetMassData();
    if (body.mass > 0) {
        b2MassData data;
        body.box->GetMassData(&data);
        // The inertia grows with the mass, as if all densities were scaled alike: from mass 2 and
        // inertia 0.5, a wanted mass of 6 gives an inertia of 1.5. The centre of mass stays where
        // the shapes put it.
        data.I *= body.mass / data.mass;
        data.mass = body.mass;
        body.box->SetMassData(&data);
    }
}

bool PhysicsWorld::MayMeet(const PhysicsShape& a, const PhysicsShape& b) const
{
    const PhysicsBody& bodyA = *a.body;
    const PhysicsBody& bodyB = *b.body;
    if (&bodyA == &bodyB || (bodyA.fixed && bodyB.fixed))
        return false;
    // An exclusion by either body beats everything below. After that, one inclusion by either side
    // is enough, even where the layer table says no.
    if (bodyA.excludeLayers >> b.layer & 1 || bodyB.excludeLayers >> a.layer & 1)
        return false;
    return LayersMeet(a.layer, b.layer) || bodyA.includeLayers >> b.layer & 1 || bodyB.includeLayers >> a.layer & 1;
}

bool PhysicsWorld::Filter::ShouldCollide(b2Fixture* a, b2Fixture* b)
{
    // `SortNewContacts` takes this count as the upper limit of contacts made since it last ran.
    // Refused pairs and refiltered contacts count too, so it may be higher than the true number.
    ++asked;
    return world_.MayMeet(*ShapeOf(a), *ShapeOf(b));
}

void PhysicsWorld::Solver::PreSolve(b2Contact* contact, const b2Manifold*)
{
    const b2Body& a = *contact->GetFixtureA()->GetBody();
    const b2Body& b = *contact->GetFixtureB()->GetBody();
    if (a.GetType() != b2_dynamicBody || b.GetType() != b2_dynamicBody)
        return;
    b2WorldManifold manifold;
    contact->GetWorldManifold(&manifold);
    // The normal points from A to B. If B's centre lies on the other side, the contact would push
    // the two further through each other, so it is switched off for this step. The pair still
    // counts as touching.
    if (b2Dot(manifold.normal, b.GetWorldCenter() - a.GetWorldCenter()) < 0)
        contact->SetEnabled(false);
}

void PhysicsWorld::Step()
{
    removedShapes_.clear();
    removedBodies_.clear();
    // With everybody asleep and nothing changed, the last answers are still right.
    if (!Prepare())
        return;
    box_.Step(kStep, kVelocityIterations, kPositionIterations);
    ReadContacts();
}

std::vector<Pressure> PhysicsWorld::Pressures() const
{
    std::vector<Pressure> all = pressures_;
    for (const auto& body : bodies_)
        all.insert(all.end(), body->pressures.begin(), body->pressures.end());
    for (const b2Contact* contact = box_.GetContactList(); contact; contact = contact->GetNext())
        AddPressures(*contact, all);
    return all;
}

// Gives saved impulses to the contact points nearest to where they were noted, so that the solver
// starts from a known load instead of from zero.
void PhysicsWorld::TakePressures()
{
    constexpr float kSamePlace = 0.03f;  // a hair more or less, and the middle of a contact jumps
    std::vector<Pressure> known = std::exchange(pressures_, {});
    for (const auto& body : bodies_) {
        known.insert(known.end(), body->pressures.begin(), body->pressures.end());
        body->pressures.clear();
    }
    // Contacts just found have no contact points yet; this computes them so that there is
    // something to match against.
    const_cast<b2ContactManager&>(box_.GetContactManager()).Collide();
    for (b2Contact* contact = box_.GetContactList(); contact && !known.empty(); contact = contact->GetNext()) {
        if (!Presses(*contact))
            continue;
        b2WorldManifold places;
        contact->GetWorldManifold(&places);
        b2Manifold& manifold = *contact->GetManifold();
        for (int i = 0; i < manifold.pointCount; ++i) {
            const auto away = [place = FromBox(places.points[i])](const Pressure& p) {
                return Distance(p.place, place);
            };
            const auto same = std::ranges::min_element(known, {}, away);
            if (same == known.end() || away(*same) > kSamePlace)
                continue;
            manifold.points[i].normalImpulse = same->push;
            manifold.points[i].tangentImpulse = same->grip;
            // Each saved impulse is used once, so two points close together cannot both take the
            // same load.
            known.erase(same);
        }
    }
}

// Lets the solver work out the loads between bodies without moving them: many steps run, and after
// each one the bodies go back to their starting pose.
void PhysicsWorld::Settle()
{
    // Long enough for Box2D to put those to sleep who gain no speed.
    constexpr int kSteps = static_cast<int>(b2_timeToSleep / kStep) + 2;
    if (!Prepare())
        return;
    if (std::ranges::any_of(bodies_, [](const auto& body) { return body->stepped && body->IsDynamic(); }))
        TakePressures();
    const bool continuous = box_.GetContinuousPhysics();
    box_.SetContinuousPhysics(false);
    box_.SetAutoClearForces(false);  // what pushes now pushes all the time
    // `Prepare` saves the linear velocity but not the spin, so it is kept here, at the same index
    // as in `bodies_`.
    std::vector<float> spins;
    for (const auto& body : bodies_)
        spins.push_back(body->box->GetAngularVelocity());
    for (int i = 0; i < kSteps; ++i) {
        box_.Step(kStep, kVelocityIterations, kPositionIterations);
        for (const auto& body : bodies_)
            if (body->stepped)
                body->box->SetTransform(body->before.p, body->angleBefore);
    }
    box_.SetContinuousPhysics(continuous);
    box_.SetAutoClearForces(true);
    // Bodies marked as resting go back to sleep. One that fell asleep during the loop stays so;
    // one still awake gets its old velocities back, since those of the loop are not real motion.
    for (std::size_t i = 0; i < bodies_.size(); ++i) {
        const PhysicsBody& body = *bodies_[i];
        if (body.rests && body.IsDynamic())
            body.box->SetAwake(false);
        if (!body.stepped || !body.box->IsAwake())
            continue;
        body.box->SetLinearVelocity(body.velocityBefore);
        body.box->SetAngularVelocity(spins[i]);
    }
    ReadContacts();
}

// For two shapes of the same kind, which one is A depends on Box2D's internal numbering. Putting
// the body with the lower id first gives the solver the same order each time.
void PhysicsWorld::SortNewContacts()
{
    auto& contacts = const_cast<b2ContactManager&>(box_.GetContactManager());
    // Copied beforehand because `AddPair` asks the filter again and raises the count during the
    // loop.
    int left = filter_.asked;
    // They stand in front.
    for (b2Contact *contact = box_.GetContactList(), *next = nullptr; contact && left > 0; contact = next, --left) {
        next = contact->GetNext();
        b2Fixture *a = contact->GetFixtureA(), *b = contact->GetFixtureB();
        // Different kinds are skipped because Box2D orders those by kind itself and would undo the
        // swap.
        if (a->GetType() != b->GetType() || ShapeOf(a)->body->id < ShapeOf(b)->body->id)
            continue;
        // `AddPair` reads the fixture and the child index alone, so box and proxy id can stay
        // blank.
        b2FixtureProxy first{{}, b, contact->GetChildIndexB(), 0}, second{{}, a, contact->GetChildIndexA(), 0};
        contacts.Destroy(contact);
        contacts.AddPair(&first, &second);
    }
    filter_.asked = 0;
}

// Returns false when nothing changed and nobody moves, and the caller then leaves the pairs as
// they are.
bool PhysicsWorld::Prepare()
{
    if (changed_) {
        // Box2D itself looks for neighbours after the solver only, and a body that was just thawed would sink for a
        // step.
        const_cast<b2ContactManager&>(box_.GetContactManager()).FindNewContacts();
        // Scenery never counts as awake, so its neighbours have to be for the change to be seen.
        for (const auto& body : bodies_)
            if (body->moved && body->box->GetType() == b2_staticBody)
                for (b2ContactEdge* edge = body->box->GetContactList(); edge; edge = edge->next)
                    edge->other->SetAwake(true);
    }
    bool active = changed_;
    changed_ = false;
    for (const auto& body : bodies_) {
        body->stepped = body->box->IsAwake() && body->box->GetType() != b2_staticBody && body->box->IsEnabled();
        if (!body->stepped)
            continue;
        active = true;
        // Taken before the solver runs: `Settle` puts bodies back to this pose, and `Describe`
        // needs the speed before the impact.
        body->before = body->box->GetTransform();
        body->angleBefore = body->box->GetAngle();
        body->velocityBefore = body->box->GetLinearVelocity();
    }
    if (active)
        SortNewContacts();
    return active;
}

void PhysicsWorld::ReadContacts()
{
    // A new number makes every `seen` mark of earlier steps stale at once, without a pass over all
    // pairs.
    ++step_;
    for (b2Contact* contact = box_.GetContactList(); contact; contact = contact->GetNext()) {
        if (!contact->IsTouching())
            continue;
        PhysicsShape& a = *ShapeOf(contact->GetFixtureA());
        PhysicsShape& b = *ShapeOf(contact->GetFixtureB());
        PhysicsPair& pair = Meet(a, b);
        // Shapes of several pieces have several contacts; the first one speaks for all.
        if (pair.seen == step_)
            continue;
        pair.seen = step_;
        // Between two bodies that did not step, the last description is kept.
        if (!pair.trigger && (a.body->stepped || b.body->stepped))
            Describe(pair, *contact);
    }

    for (const auto& body : bodies_) {
        if (body->IsDynamic() || !body->box->IsEnabled())
            continue;
        const b2Transform& now = body->box->GetTransform();
        // Catches bodies that were carried along by their own velocity, which no call to `Changed`
        // has announced. The comparison is exact, so the slightest motion counts.
        if (body->stepped && (now.p != body->before.p || now.q.s != body->before.q.s || now.q.c != body->before.q.c)) {
            body->moved = true;
            body->rests = false;
        }
        if (body->moved)
            MeetNeighbours(*body);
    }

    for (PhysicsPair& pair : pairs_) {
        if (!pair.shapes[0])
            continue;
        const PhysicsBody& a = *pair.shapes[0]->body;
        const PhysicsBody& b = *pair.shapes[1]->body;
        // A pair not seen is ended just if something could have parted it. Two kinematic bodies
        // that both stood still were not tested in this step, so their pair keeps its last state.
        if (pair.seen == step_)
            pair.touching = true;
        else if (a.IsDynamic() || b.IsDynamic() || a.moved || b.moved)
            pair.touching = false;
    }

    // Cleared last, as both loops above still read `moved`.
    for (const auto& body : bodies_) {
        body->moved = false;
        body->rests = body->rests && !body->IsDynamic();
    }
}

/// Box2D does not judge two bodies of which neither is dynamic, so their overlap is tested here.
void PhysicsWorld::MeetNeighbours(PhysicsBody& body)
{
    struct Collect : b2QueryCallback {
        explicit Collect(std::vector<b2Fixture*>& found) : found(found) {}
        bool ReportFixture(b2Fixture* fixture) override
        {
            found.push_back(fixture);
            return true;
        }
        std::vector<b2Fixture*>& found;
    };
    for (PhysicsShape* shape : body.shapes) {
        found_.clear();
        Collect collect(found_);
        for (const b2Fixture* fixture : shape->fixtures)
            box_.QueryAABB(&collect, fixture->GetAABB(0));
        // The query compares bounding boxes that Box2D has enlarged, so these are candidates,
        // possibly listed twice; `Near` decides.
        for (const b2Fixture* fixture : found_) {
            PhysicsShape& other = *ShapeOf(fixture);
            if (other.body->IsDynamic() || !MayMeet(*shape, other))
                continue;
            // Already seen in this step, through another fixture or because the other body moved
            // too and was tested first.
            PhysicsPair* known = Find(*shape, other);
            if (known && known->seen == step_)
                continue;
            Vector2 point;
            // A new pair has to overlap, while a known one may drift apart by the resting gap.
            // Without that difference, two bodies lying flush would begin and end their touch
            // again and again.
            if (!Near(*shape, other, known ? kRestingGap : 0, &point))
                continue;
            PhysicsPair& pair = known ? *known : Meet(*shape, other);
            pair.seen = step_;
            pair.point = point;
            pair.relativeVelocity = {};
        }
    }
}

// Weighs pieces without a body, by the same rules for leaving out tiny ones. A circle of radius 1
// and density 2 weighs about 6.28; an edge weighs nothing.
float PhysicsWorld::MassOf(std::span<const ShapePiece> pieces)
{
    float mass = 0;
    ForEachForm(pieces, [&](const b2Shape& form, float density) {
        b2MassData data;
        form.ComputeMass(&data, density);
        mass += data.mass;
    });
    return mass;
}

bool PhysicsWorld::Near(const PhysicsShape& a, const PhysicsShape& b, float margin, Vector2* point)
{
    for (b2Fixture* fixtureA : a.fixtures) {
        for (b2Fixture* fixtureB : b.fixtures) {
            b2DistanceInput input;
            input.proxyA.Set(fixtureA->GetShape(), 0);
            input.proxyB.Set(fixtureB->GetShape(), 0);
            input.transformA = a.body->box->GetTransform();
            input.transformB = b.body->box->GetTransform();
            input.useRadii = true;
            b2SimplexCache cache;
            cache.count = 0;
            b2DistanceOutput output;
            b2Distance(&output, &cache, &input);
            // The small constant absorbs rounding, so with no margin this means touching or
            // overlapping. The first pair of fixtures close enough gives the answer, not the
            // closest one.
            if (output.distance < 10 * b2_epsilon + margin) {
                if (point)
                    *point = FromBox(0.5f * (output.pointA + output.pointB));
                return true;
            }
        }
    }
    return false;
}

PhysicsPair* PhysicsWorld::Find(PhysicsShape& a, PhysicsShape& b)
{
    // The floor has a hundred neighbours, the dog on it a few.
    const bool fewerAtA = a.neighbours.size() <= b.neighbours.size();
    const PhysicsShape* other = fewerAtA ? &b : &a;
    for (const PhysicsShape::Neighbour& neighbour : (fewerAtA ? a : b).neighbours)
        if (neighbour.shape == other)
            return &pairs_[neighbour.pair];
    return nullptr;
}

// Returns the known pair or enters a new one in both shapes' lists, so that `Find` can search
// whichever is shorter.
PhysicsPair& PhysicsWorld::Meet(PhysicsShape& a, PhysicsShape& b)
{
    if (PhysicsPair* known = Find(a, b))
        return *known;

    int index;
    if (freePairs_.empty()) {
        index = static_cast<int>(pairs_.size());
        pairs_.emplace_back();
    } else {
        index = freePairs_.back();
        freePairs_.pop_back();
    }
    PhysicsPair& pair = pairs_[index];
    // A reused slot still holds the marks of its last pair; without the reset, a new touch could
    // be reported as lasting.
    pair = {};
    pair.shapes[0] = a.id < b.id ? &a : &b;
    pair.shapes[1] = a.id < b.id ? &b : &a;
    pair.trigger = a.trigger || b.trigger;
    // Tells this pair from any other that uses the same slot before or after it; `Tell` relies on
    // it.
    pair.serial = ++serial_;
    a.neighbours.push_back({&b, index});
    b.neighbours.push_back({&a, index});
    return pair;
}

void PhysicsWorld::Describe(PhysicsPair& pair, b2Contact& contact)
{
    b2WorldManifold manifold;
    contact.GetWorldManifold(&manifold);
    // Box2D's A may be the pair's second shape. Turning the normal round then keeps it pointing
    // from `shapes[0]` to `shapes[1]`.
    const bool inOrder = ShapeOf(contact.GetFixtureA()) == pair.shapes[0];
    pair.point = FromBox(manifold.points[0]);
    pair.normal = FromBox(inOrder ? manifold.normal : -manifold.normal);
    const auto velocity = [](const PhysicsBody& body) {
        return body.stepped ? FromBox(body.velocityBefore) : Vector2{};
    };
    // The second body as seen from the first: if the first moves right at 3 and the second stands
    // still, this is 3 to the left.
    pair.relativeVelocity = velocity(*pair.shapes[1]->body) - velocity(*pair.shapes[0]->body);
}

// Frees the slot without telling anybody, so a caller who needs the pair afterwards has to copy it
// first.
void PhysicsWorld::Part(int index)
{
    PhysicsPair& pair = pairs_[index];
    for (PhysicsShape* shape : pair.shapes)
        std::erase_if(shape->neighbours, [&](const PhysicsShape::Neighbour& n) { return n.pair == index; });
    pair.shapes[0] = pair.shapes[1] = nullptr;
    pair.serial = 0;
    freePairs_.push_back(index);
}

void PhysicsWorld::PartAll(PhysicsShape& shape)
{
    // `Part` removes the entry from this very list, so the front is read afresh each time round.
    while (!shape.neighbours.empty()) {
        const int index = shape.neighbours.front().pair;
        shape.neighbours.front().shape->body->rests = false;  // it may have lain on this one
        ended_.push_back(pairs_[index]);
        Part(index);
    }
}

void PhysicsWorld::TellEnds()
{
    // What listeners end meanwhile joins the queue.
    if (tellingEnds_)
        return;
    tellingEnds_ = true;
    for (std::size_t i = 0; i < ended_.size(); ++i) {
        // A copy, because a listener may add to `ended_` and so move its elements. For the same
        // reason the loop counts by index and reads the size each time.
        const PhysicsPair pair = ended_[i];
        // A side that never heard of the beginning hears nothing of the end.
        for (int side : {0, 1})
            if (pair.told[side] && listener_)
                listener_->OnTouch(Touch::End, pair, side);
    }
    ended_.clear();
    tellingEnds_ = false;
}

void PhysicsWorld::TellTouches()
{
    // Solid touches are told before those with triggers.
    Tell(false);
    Tell(true);
}

void PhysicsWorld::Tell(bool triggers)
{
    // No pair is added before the next step, whatever the listeners do; but any of them may go.
    for (std::size_t i = 0; i < pairs_.size(); ++i) {
        PhysicsPair& pair = pairs_[i];
        if (!pair.shapes[0] || pair.trigger != triggers)
            continue;
        const std::uint32_t serial = pair.serial;
        if (!pair.touching) {
            // Copied and parted before anyone is told, so a listener that removes one of the
            // shapes meanwhile cannot cause a second end for this pair.
            const PhysicsPair ended = pair;
            Part(static_cast<int>(i));
            for (int side : {0, 1})
                if (ended.told[side] && listener_)
                    listener_->OnTouch(Touch::End, ended, side);
            continue;
        }
        for (int side : {0, 1}) {
            const Touch touch = pair.told[side] ? Touch::Stay : Touch::Begin;
            // Set before the call: if the listener removes a shape, `PartAll` copies the pair with
            // this mark, and this side still gets its end.
            pair.told[side] = true;
            if (listener_)
                listener_->OnTouch(touch, pair, side);
            // The listener has parted the pair, so its shapes are null now and the other side must
            // not be told of a touch.
            if (pair.serial != serial)
                break;
        }
    }
}

}  // namespace engine
