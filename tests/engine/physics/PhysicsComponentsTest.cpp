/*
 * Checks colliders and rigid bodies as components of scene objects, from falling and touching to
 * place queries and changes of scene. The fixture builds floors, dogs and zones in a World and
 * runs it in frames of 0.02 seconds. Dogs carry Ears, which write down the messages and hand each
 * line to a callback, so a test can change the world in the middle of being told. Take empties
 * that record, so its place between two calls of Play decides which events a check sees. The last
 * test uses Memory instead, which checks the pairing of beginnings and ends by itself.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>
#include <limits>
#include <set>
#include <string>

#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/EdgeCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsSystem.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/physics/Rigidbody.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

/// Writes down what its object meets, and then does what the test asks for.
class Ears final : public Component {
public:
    std::vector<std::string> heard;
    std::function<void(const std::string&, Collider&)> then;
    // Counts solid contacts only, once for each partner and step; trigger stays are not overridden
    // here. Stays add no line to heard and do not reach the callback.
    int stays = 0;

    // Hands over the lines and leaves the record empty, so the next check sees only what came
    // after this call.
    std::vector<std::string> Take() { return std::exchange(heard, {}); }

private:
    void OnContactBegin(const Contact& contact) override { Hear("begin ", contact.other); }
    void OnContactStay(const Contact& contact) override { ++stays; }
    void OnContactEnd(const Contact& contact) override { Hear("end ", contact.other); }
    void OnTriggerEnter(Collider& other) override { Hear("enter ", other); }
    void OnTriggerExit(Collider& other) override { Hear("exit ", other); }
    // The line is stored before the callback runs, so it is on record whatever the callback does.
    // The callback gets a reference into heard, which holds only until another line is added.
    void Hear(const char* what, Collider& other)
    {
        heard.push_back(what + other.Object().Name());
        if (then)
            then(heard.back(), other);
    }
};

class PhysicsComponents : public testing::Test {
protected:
    World world;

    // The height given is that of the surface: the box is 1 high and its centre lies 0.5 lower.
    // Without a Rigidbody it is scenery and does not fall.
    SceneObject& Floor(float y = 0)
    {
        SceneObject& floor = world.Create("floor");
        floor.SetPosition({0, y - 0.5f});
        floor.Add<BoxCollider>(Vector2{40, 1});
        return floor;
    }
    // The place is in world coordinates even under a parent, while the radius is in local ones:
    // 0.25 below a parent of scale 2 makes a dog of radius 0.5.
    SceneObject& Dog(const char* name, Vector2 at, float radius = 0.5f, SceneObject* parent = nullptr)
    {
        SceneObject& dog = parent ? parent->AddChild(name) : world.Create(name);
        dog.SetPosition(at);
        dog.Add<Rigidbody>();
        dog.Add<CircleCollider>(radius);
        dog.Add<Ears>();
        return dog;
    }
    SceneObject& Zone(const char* name, Vector2 at, Vector2 size)
    {
        SceneObject& zone = world.Create(name);
        zone.SetPosition(at);
        zone.Add<BoxCollider>(size).SetTrigger(true);
        return zone;
    }
    // One frame is one physics step, and the counts of stays rely on that. Adding 0.5 before the
    // cut to int rounds to the nearest number of frames, so an inexact quotient just below 5 does
    // not become 4.
    void Play(double seconds)
    {
        for (int i = 0, n = int(seconds / 0.02 + 0.5); i < n; ++i)
            world.Frame(0.02);
    }
    // Gives the first Ears of the object, which must have one, as the pointer is followed
    // unchecked.
    static Ears& Of(SceneObject& object) { return *object.Get<Ears>(); }
};

TEST_F(PhysicsComponents, ObjectsFallAndTellWhatTheyMeet)
{
    Floor();
    Zone("zone", {0, 1}, {4, 2});
    SceneObject& dog = Dog("dog", {0, 0.6f});
    Ears& deaf = dog.AddDisabled<Ears>();  // fleas switch traits off, but these must not lose track
    Play(1);
    EXPECT_NEAR(dog.Position().y, 0.5f, 0.02f);
    // The zone reaches from 0 to 2, so the dog starts inside it and still has to be told that it
    // entered.
    EXPECT_THAT(Of(dog).heard, UnorderedElementsAre("enter zone", "begin floor"));
    EXPECT_EQ(deaf.heard, Of(dog).heard);

    Play(5);
    ASSERT_FALSE(dog.Get<Rigidbody>()->IsAwake());
    const int stays = Of(dog).stays;
    Play(1);
    // A sleeping dog goes on hearing of the floor: one second is 50 steps with one solid partner.
    // The zone adds nothing, since Ears do not count trigger stays.
    EXPECT_EQ(Of(dog).stays, stays + 50);
}

TEST_F(PhysicsComponents, AFrozenDogStaysWhereItWas)
{
    Floor();
    SceneObject& zone = Zone("zone", {0, 1}, {4, 2});
    SceneObject& dog = Dog("dog", {0, 0.5f});
    SceneObject& top = Dog("top", {0, 1.5f}, 0.4f);
    Play(0.5);
    Of(dog).Take();
    for (SceneObject* one : {&dog, &top}) {
        // A kinematic body goes on moving at whatever speed it has, so both speeds are cleared
        // before the switch; otherwise the dogs would drift apart and tell of ends.
        one->Get<Rigidbody>()->SetVelocity({});
        one->Get<Rigidbody>()->SetAngularVelocity(0);
        one->Get<Rigidbody>()->SetKinematic(true);
    }
    const int stays = Of(dog).stays;
    Play(10);
    EXPECT_THAT(Of(dog).heard, IsEmpty());
    // Ten seconds are 500 steps, and the dog touches two solid partners, the floor below and the
    // dog on top. Box2D alone makes no contacts between bodies that are not dynamic, so these have
    // to be kept going in another way.
    EXPECT_EQ(Of(dog).stays, stays + 2 * 500);
    EXPECT_TRUE(dog.Get<Collider>()->IsTouching(*zone.Get<Collider>()));
    // Box2D counts a kinematic body as massless, yet Mass() must still give the area of a circle
    // of radius 0.5.
    EXPECT_NEAR(dog.Get<Rigidbody>()->Mass(), kPi / 4, 0.001f);
    for (SceneObject* one : {&dog, &top})
        one->Get<Rigidbody>()->SetKinematic(false);
    Play(0.1);
    EXPECT_THAT(Of(dog).heard, IsEmpty());
}

TEST_F(PhysicsComponents, CollidersFollowTheScale)
{
    Floor();
    Zone("zone", {0, 1}, {6, 4});
    SceneObject& dog = Dog("dog", {0, 0.5f});
    SceneObject& nose = dog.AddChild("nose");
    nose.SetLocalPosition({0.5f, 0});
    nose.Add<CircleCollider>(0.1f);
    // The nose sits off centre and would make the dog roll, which would spoil the heights checked
    // below.
    dog.Get<Rigidbody>()->SetFixedRotation(true);
    Play(1);
    Of(dog).Take();
    const float mass = dog.Get<Rigidbody>()->Mass();
    // Grows in 15 steps from 1 to 2, with a physics step after each, so that every change of size
    // meets contacts that are already there.
    for (int i = 1; i <= 15; ++i) {
        dog.SetLocalScale(1 + float(i) / 15);
        Play(0.02);
    }
    Play(1);
    // The zone reaches from -1 to 3 and the grown dog only from 0 to 2, so it stays inside and on
    // the floor; any line here would be a false end or beginning.
    EXPECT_THAT(Of(dog).heard, IsEmpty());
    // Mass goes with the area: twice the scale makes four times the mass. Lengths only double, so
    // the dog is 2 high and its nose 0.4.
    EXPECT_NEAR(dog.Get<Rigidbody>()->Mass(), mass * 4, 0.01f);
    EXPECT_NEAR(dog.Get<Collider>()->Bounds().height, 2, 0.001f);
    EXPECT_NEAR(nose.Get<Collider>()->Bounds().height, 0.4f, 0.001f);
    EXPECT_NEAR(dog.Position().y, 1, 0.02f);

    // Down to nothing and back: no outline, but no harm either.
    dog.SetLocalScale(0);
    Play(0.02);
    dog.SetLocalScale(1);
    Play(0.02);
    EXPECT_NEAR(dog.Get<Collider>()->Bounds().height, 1, 0.001f);
}

TEST_F(PhysicsComponents, PartnersHearTheEndWhileTheOtherStillAnswers)
{
    // One way of leaving a contact. The last field says whether the leaver's own Ears hear the end
    // as well: one that is destroyed does not, one that is merely switched off does.
    struct Case {
        const char* what;
        void (*leave)(SceneObject&);
        bool heardByItself;
    };
    const Case cases[] = {
        {"destroyed", [](SceneObject& o) { o.Destroy(); }, false},
        {"destroyed now", [](SceneObject& o) { o.DestroyNow(); }, false},
        {"inactive", [](SceneObject& o) { o.SetActive(false); }, true},
        {"out of the simulation", [](SceneObject& o) { o.Get<Rigidbody>()->SetSimulated(false); }, true},
        {"collider switched off", [](SceneObject& o) { o.Get<Collider>()->SetEnabled(false); }, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        SceneObject& floor = Floor(-9);
        SceneObject& low = Dog("low", {0, -8.5f});
        // Held as a Ref because two of the cases destroy the object, and the test at the end of
        // the round has to find out whether it still exists.
        Ref<SceneObject> high = &Dog("high", {0, -7.5f});
        Play(0.2);
        ASSERT_THAT(Of(low).Take(), UnorderedElementsAre("begin floor", "begin high"));
        Of(*high).Take();
        std::vector<std::string> itself;
        // Set only after both dogs have settled and told of it, so the list holds nothing but what
        // the leaving brings.
        Of(*high).then = [&](const std::string& line, Collider&) { itself.push_back(line); };
        c.leave(*high);
        Play(0.04);
        // Exactly one end, with the name still readable, although two more steps have passed since
        // the other left.
        EXPECT_THAT(Of(low).Take(), ElementsAre("end high"));
        EXPECT_EQ(itself.size(), c.heardByItself ? 1u : 0u);
        if (high)
            high->Destroy();
        low.Destroy();
        floor.Destroy();
        Play(0.02);
    }
}

TEST_F(PhysicsComponents, ListenersMaySpawnDestroyAndAdd)
{
    Floor();
    int merges = 0;
    // Two dogs that meet become one, at once, as in the yard.
    std::function<void(Vector2)> spawn = [&](Vector2 at) {
        SceneObject& dog = Dog("dog", at, 0.3f);
        // Keeps a Ref to its own dog, so that it can still ask about it when the callback runs.
        Of(dog).then = [&, self = Ref<SceneObject>(&dog)](const std::string& line, Collider& other) {
            // Both dogs hear of the same meeting. Whoever is told second finds its partner or
            // itself destroyed and stops here; otherwise one meeting would count as two merges.
            if (line != "begin dog" || self->IsDestroyed() || other.Object().IsDestroyed())
                return;
            ++merges;
            // Copied before anything is destroyed, since the dog may be gone by the time the new
            // one is spawned.
            const Vector2 place = self->Position().XY();
            self->Add<Ears>();
            other.Object().Destroy();
            // Odd merges leave the dog to be removed later, even ones remove it while it is still
            // being told, so both ways are tried in one run.
            if (merges % 2)
                self->Destroy();
            else
                self->DestroyNow();
            spawn(place);
        };
    };
    // Eight in a row, 0.62 apart with a radius of 0.3, so there is a gap of 0.02 and none overlap
    // at the start.
    for (int i = 0; i < 40; ++i)
        spawn({float(i % 8) * 0.62f, 0.4f + float(i / 8) * 0.62f});
    Play(2);
    EXPECT_GT(merges, 20);
    // Each merge takes two dogs and adds one. With the floor and, say, 25 merges, 16 objects are
    // left, and the simulation must hold the same number of bodies.
    EXPECT_EQ(world.CountObjects(), 1 + 40 - merges);
    EXPECT_EQ(int(PhysicsSystem::Get().World().Bodies().size()), 1 + 40 - merges);
}

TEST_F(PhysicsComponents, WhoeverMovesTheObjectMovesTheBody)
{
    SceneObject& yard = world.Create("yard");
    yard.SetPosition({3, 2});
    yard.SetAngle(90);
    yard.SetLocalScale(2);
    SceneObject& floor = Floor();
    // The yard is moved, turned by 90 degrees and doubled in size, yet the dog must fall straight
    // down in the world and come to rest at its radius of 0.5.
    SceneObject& dog = Dog("dog", {0, 5}, 0.25f, &yard);
    dog.SetAngle(30);
    Play(2);
    EXPECT_NEAR(dog.Position().x, 0, 0.01f);
    EXPECT_NEAR(dog.Position().y, 0.5f, 0.02f);
    EXPECT_NEAR(dog.Angle(), 30, 1);

    dog.SetPosition({5, 0.5f});
    // No frame lies between the move and the question, so a query has to see the new place at
    // once.
    EXPECT_EQ(Physics::OverlapPoint({5, 0.5f}), std::vector<Collider*>{dog.Get<Collider>()});
    Of(dog).Take();
    floor.SetPosition({0, -5});
    Play(2);
    // The jump along the floor brings no line, as the dog touches it before and after. Only the
    // floor's drop does: its surface goes from 0 to -4.5, which puts the dog at -4.
    EXPECT_THAT(Of(dog).heard, ElementsAre("end floor", "begin floor"));
    EXPECT_NEAR(dog.Position().x, 5, 0.01f);
    EXPECT_NEAR(dog.Position().y, -4, 0.02f);
}

TEST_F(PhysicsComponents, ForcesActOnTheMass)
{
    SceneObject& dog = Dog("dog", {});
    Rigidbody& body = *dog.Get<Rigidbody>();
    body.SetGravityScale(0);
    // Damping would eat into the spin, and the check of 90 degrees after one second needs all of
    // it.
    body.SetAngularDamping(0);
    body.SetMass(2);
    body.AddForce({4, 0}, ForceMode::Impulse);
    // An impulse works at once, without a step: 4 on a mass of 2 gives a speed of 2.
    EXPECT_FLOAT_EQ(body.Velocity().x, 2);
    for (int i = 0; i < 50; ++i) {
        // A force lasts for one step only and has to be given anew each frame. 6 on a mass of 2
        // over 50 steps of 0.02 adds a speed of 3.
        body.AddForce({0, 6});
        Play(0.02);
    }
    EXPECT_NEAR(body.Velocity().y, 3, 0.001f);
    EXPECT_NEAR(dog.Position().x, 2, 0.001f);
    body.SetAngularVelocity(90);
    Play(1);
    EXPECT_NEAR(dog.Angle(), 90, 0.1f);
    body.SetAutoMass(true);
    // The mass set by hand gives way to the area of the circle again.
    EXPECT_NEAR(body.Mass(), kPi / 4, 0.001f);

    // Thrown before it is part of anything.
    SceneObject& later = world.Create("later");
    later.SetActive(false);
    later.Add<CircleCollider>(1.0f);
    Rigidbody& sleeping = later.Add<Rigidbody>();
    EXPECT_NEAR(sleeping.Mass(), kPi, 0.001f);
    // The object is inactive, so the impulse has to be kept until it joins the simulation. An
    // impulse of pi on a mass of pi makes a speed of 1.
    sleeping.AddForce({kPi, 0}, ForceMode::Impulse);
    later.SetActive(true);
    EXPECT_NEAR(sleeping.Velocity().x, 1, 0.001f);
}

TEST_F(PhysicsComponents, BodiesAreDrawnBetweenTheirLastTwoPoses)
{
    SceneObject& dog = Dog("dog", {});
    Rigidbody& body = *dog.Get<Rigidbody>();
    body.SetGravityScale(0);
    body.SetVelocity({1, 0});
    float last = -1;
    for (int i = 0; i < 60; ++i) {
        // These frames are shorter than a step of 0.02, so some of them pass without one. Drawn at
        // its last pose the body would stand still and then jump; blended between two poses it
        // moves 1/120 each frame.
        world.Frame(1 / 120.0);
        const float drawn = dog.DrawMatrix().m[12];
        // The first few frames are left out, because smooth motion needs two poses to blend
        // between.
        if (i > 4)
            EXPECT_NEAR(drawn - last, 1 / 120.0f, 0.0005f);
        last = drawn;
    }
    body.SetVelocity({});
    Play(2);
    // At rest both poses are the same, and the drawn matrix must equal the real one exactly, not
    // just nearly.
    EXPECT_EQ(dog.DrawMatrix(), dog.WorldMatrix());
}

TEST_F(PhysicsComponents, CollidersBelongToTheNearestBody)
{
    SceneObject& floor = Floor();
    SceneObject& dog = Dog("dog", {0, 0.5f});
    SceneObject& tail = dog.AddChild("tail");
    tail.SetLocalPosition({0, 2});
    Collider& tip = tail.Add<CircleCollider>(0.2f);
    tip.SetTrigger(true);
    Ears& tailEars = tail.Add<Ears>();
    Zone("zone", {0, 2.5f}, {1, 1});
    Play(0.1);
    // The tail has no Rigidbody of its own, so its collider joins the body of the dog above it.
    EXPECT_EQ(tip.Body(), dog.Get<Rigidbody>());
    EXPECT_THAT(Of(dog).heard, UnorderedElementsAre("begin floor", "enter zone"));
    // What the tail's collider meets is told to the tail and to the dog that owns the body, but
    // what the dog's own collider meets is not passed down to the tail.
    EXPECT_THAT(tailEars.heard, ElementsAre("enter zone"));
    EXPECT_THAT(dog.Get<Rigidbody>()->Touching(), testing::SizeIs(2));

    // Moved out of the tree, it stays behind as scenery.
    tail.SetParent(nullptr);
    dog.SetPosition({9, 0.5f});
    Play(0.1);
    EXPECT_EQ(tip.Body(), nullptr);
    EXPECT_NEAR(tip.Bounds().Center().x, 0, 0.001f);

    dog.Get<Rigidbody>()->Destroy();
    Play(0.1);
    EXPECT_FALSE(dog.Get<Collider>()->Body());
    floor.SetActive(false);
    Play(0.5);
    // Without its Rigidbody the dog is scenery, so it stays where it is even after the floor is
    // gone.
    EXPECT_NEAR(dog.Position().y, 0.5f, 0.02f);
}

TEST_F(PhysicsComponents, ChangesWhileTouching)
{
    Floor();
    SceneObject& dog = Dog("dog", {0, 0.5f});
    SceneObject& yard = world.Create("yard");
    Play(0.2);
    Of(dog).Take();
    // The yard stands at the origin, unturned and unscaled, so the dog does not move and the
    // change of parent must not be heard.
    dog.SetParent(&yard);
    Play(0.2);
    EXPECT_THAT(Of(dog).Take(), IsEmpty());
    // As a trigger the dog is no longer held by the floor; without gravity it stays in place and
    // keeps overlapping it.
    dog.Get<Rigidbody>()->SetGravityScale(0);
    dog.Get<Collider>()->SetTrigger(true);
    Play(0.2);
    // The solid contact has to end before the trigger begins, hence a check that minds the order.
    EXPECT_THAT(Of(dog).Take(), ElementsAre("end floor", "enter floor"));
    dog.layer = 3;
    // Leaves out layer 0, on which the floor lies, so the overlap ends although nothing moved.
    dog.Get<Rigidbody>()->SetExcludeLayers(1u << 0);
    Play(0.2);
    EXPECT_THAT(Of(dog).Take(), ElementsAre("exit floor"));
}

TEST_F(PhysicsComponents, OneEndlessNumberDoesNotTakeTheYardAlong)
{
    Floor();
    SceneObject& dog = Dog("dog", {0, 0.5f});
    SceneObject& other = Dog("other", {0, 1.5f});
    const float endless = std::numeric_limits<float>::infinity();
    Play(0.2);
    dog.Get<Rigidbody>()->AddForce({0, endless}, ForceMode::Impulse);
    // Infinity minus infinity is not a number, which no comparison of size would catch.
    dog.Get<Rigidbody>()->SetVelocity({endless - endless, 0});
    dog.Get<Rigidbody>()->SetAngularVelocity(endless);
    dog.SetPosition({endless, 0});
    Play(0.2);
    // Both dogs are where they were, so each of the four endless values must have been turned away
    // before it reached the simulation.
    EXPECT_NEAR(dog.Position().y, 0.5f, 0.05f);
    EXPECT_NEAR(other.Position().y, 1.5f, 0.05f);
}

TEST_F(PhysicsComponents, ShapesHaveTheirSizeAndWeight)
{
    struct Case {
        const char* what;
        std::function<Collider&(SceneObject&)> add;
        // With a density of 1 this is the area: the capsule of 4 by 2 has a middle of 2 by 2 and
        // two half circles of radius 1, so 4 plus pi. The line has no area and counts as 1.
        float mass;
        Vector2 size;
        // For the round shapes the outside point still lies within the bounds, so a test of the
        // box alone would fail. An inside point of zero means there is none to check.
        Vector2 inside, outside;
    };
    std::vector<Vector2> ring;
    for (int i = 0; i < 20; ++i)
        ring.push_back({std::cos(float(i) * kPi / 10), std::sin(float(i) * kPi / 10)});
    const Case cases[] = {
        {"circle",
         [](SceneObject& o) -> Collider& { return o.Add<CircleCollider>(1.0f); },
         kPi,
         {2, 2},
         {0.7f, 0.7f},
         {0.8f, 0.8f}},
        {"box",
         [](SceneObject& o) -> Collider& { return o.Add<BoxCollider>(Vector2{4, 1}); },
         4,
         {4, 1},
         {1.9f, 0.4f},
         {0, 0.6f}},
        {"capsule",
         [](SceneObject& o) -> Collider& { return o.Add<CapsuleCollider>(Vector2{4, 2}); },
         4 + kPi,
         {4, 2},
         {1.6f, 0.7f},
         {1.9f, 0.9f}},
        {"upright capsule",
         [](SceneObject& o) -> Collider& { return o.Add<CapsuleCollider>(Vector2{2, 4}); },
         4 + kPi,
         {2, 4},
         {0.7f, 1.6f},
         {0.9f, 1.9f}},
        {"many corners",
         [&](SceneObject& o) -> Collider& {
             // Twenty corners are more than the eight a Box2D polygon takes by default, so the
             // collider must make do with several pieces. Their area together is 10 times the sine
             // of 18 degrees, about 3.09.
             return o.Add<PolygonCollider>(std::vector<PolygonCollider::Points>{ring});
         },
         3.09f,
         {2, 2},
         {-0.7f, -0.65f},
         {0.8f, -0.8f}},
        {"line",
         [](SceneObject& o) -> Collider& { return o.Add<EdgeCollider>(std::vector<Vector2>{{-1, 0}, {0, 1}, {1, 0}}); },
         1,
         {2, 1},
         {},
         {0, 0.5f}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        SceneObject& object = world.Create(c.what);
        // Away from the origin, so that a mix-up of local and world coordinates shows.
        object.SetPosition({10, 20});
        Rigidbody& body = object.Add<Rigidbody>();
        Collider& collider = c.add(object);
        EXPECT_NEAR(body.Mass(), c.mass, 0.01f);
        EXPECT_NEAR(collider.Bounds().width, c.size.x, 0.03f);
        EXPECT_NEAR(collider.Bounds().height, c.size.y, 0.03f);
        EXPECT_NEAR(collider.Bounds().Center().x, 10, 0.01f);
        if (c.inside != Vector2{})
            EXPECT_TRUE(collider.Contains(c.inside + Vector2{10, 20}));
        EXPECT_FALSE(collider.Contains(c.outside + Vector2{10, 20}));
        // A mirrored outline runs round the other way, which must not turn its area and mass
        // negative.
        object.SetLocalScale({-1, 2, 1});  // mirrored, as dogs that look the other way are
        EXPECT_GT(body.Mass(), 0.9f);
        object.DestroyNow();
    }
}

TEST_F(PhysicsComponents, LinesHoldFromBothSides)
{
    SceneObject& pit = world.Create("pit");
    pit.Add<EdgeCollider>(std::vector<Vector2>{{-2, 3}, {-2, 0}, {2, 0}, {2, 3}});
    SceneObject& roof = world.Create("roof");
    // Drawn from right to left, against the direction of the pit's bottom, so the order of the
    // points must not decide which side holds.
    roof.Add<EdgeCollider>(std::vector<Vector2>{{2, 5}, {-2, 5}});
    SceneObject& in = Dog("in", {0, 1});
    SceneObject& on = Dog("on", {0, 6});
    // At 30 the dog covers 0.6 in a step, more than its radius, and must still be stopped by the
    // wall at 2, which keeps its centre near 1.5 at most.
    in.Get<Rigidbody>()->SetVelocity({30, 0});
    Play(3);
    EXPECT_NEAR(in.Position().y, 0.5f, 0.02f);
    EXPECT_LT(std::abs(in.Position().x), 1.6f);
    EXPECT_NEAR(on.Position().y, 5.5f, 0.02f);
}

TEST_F(PhysicsComponents, QuestionsAboutPlaces)
{
    SceneObject& first = Dog("first", {2, 0});
    SceneObject& second = Dog("second", {4, 0});
    second.layer = 5;
    SceneObject& zone = Zone("zone", {3, 0}, {6, 1});
    Dog("hidden", {3, 0}).SetActive(false);
    // Joins the names in the order found, so the checks below also fix the order of the results.
    const auto names = [](const auto& found) {
        std::string all;
        for (const Collider* collider : found)
            all += collider->Object().Name() + " ";
        return all;
    };
    const auto hits = [&](std::vector<Physics::Hit> found) {
        std::vector<Collider*> colliders;
        for (const Physics::Hit& hit : found)
            colliders.push_back(hit.collider);
        return names(colliders);
    };

    const Physics::Hit hit = Physics::Raycast({-1, 0}, {5, 0});
    ASSERT_EQ(hit.collider, first.Get<Collider>());
    // The direction is 5 long, but the distance is measured in the world: from -1 to the near edge
    // of the circle at 1.5. The zone in between is passed over, since triggers count only when
    // asked for.
    EXPECT_NEAR(hit.distance, 2.5f, 0.001f);
    EXPECT_NEAR(hit.normal.x, -1, 0.001f);
    EXPECT_EQ(hits(Physics::RaycastAll({-1, 0}, {1, 0})), "first second ");
    // A reach of 4 ends at 3, short of the second dog's edge at 3.5. With triggers allowed, the
    // zone comes first, as its edge lies at 0.
    EXPECT_EQ(hits(Physics::RaycastAll({-1, 0}, {1, 0}, 4, Physics::kAllLayers, true)), "zone first ");
    EXPECT_EQ(hits(Physics::RaycastAll({-1, 0}, {1, 0}, 100, 1u << 5)), "second ");
    // The ray starts inside the first dog and has no direction, so it can only find what covers
    // its start.
    EXPECT_EQ(hits(Physics::RaycastAll({2.1f, 0}, {})), "first ");
    EXPECT_EQ(hits(Physics::RaycastAll({2.1f, 0}, {1, 0})), "first second ");
    EXPECT_FALSE(Physics::Raycast({-1, 0}, {-1, 0}));

    EXPECT_EQ(names(Physics::OverlapPoint({2, 0.2f})), "first zone ");
    // The dogs' centres are 1.414 away, their edges 0.914, just within 0.95. The zone's upper edge
    // is 0.5 away, so the smaller circle finds nothing.
    EXPECT_EQ(names(Physics::OverlapCircle({3, 1}, 0.95f)), "first second zone ");
    EXPECT_EQ(names(Physics::OverlapCircle({3, 1}, 0.45f)), "");
    // Turned by 90 degrees the box is 0.5 wide and 4 high and reaches down into the zone, between
    // the two dogs. Unturned it would hang above everything.
    EXPECT_EQ(names(Physics::OverlapBox({3, 1.2f}, {4, 0.5f}, 90, ~(1u << 5))), "zone ");
    zone.Destroy();
    Play(0.02);
    EXPECT_EQ(names(Physics::OverlapBox({3, 0}, {1.2f, 0.1f})), "first second ");
}

TEST_F(PhysicsComponents, NothingStaysWhenScenesAreLeft)
{
    world.RegisterScene("Yard", [&](Scene& scene) {
        scene.Create("floor").Add<BoxCollider>(Vector2{20, 1});
        for (int i = 0; i < 20; ++i) {
            SceneObject& dog = scene.Create("dog");
            dog.SetPosition({float(i % 5), 1 + float(i / 5)});
            // Here the collider comes before the Rigidbody, the other way round than in Dog, and
            // must still end up on the body: the count below allows one for each dog.
            dog.Add<CircleCollider>(0.4f);
            dog.Add<Rigidbody>();
            dog.Add<Ears>();
        }
    });
    world.RegisterScene("Empty", [](Scene&) {});
    for (int i = 0; i < 20; ++i) {
        world.LoadScene("Yard");
        Play(0.3);
        EXPECT_EQ(PhysicsSystem::Get().World().Bodies().size(), 21u);
        world.LoadScene("Empty");
        Play(0.04);
        EXPECT_EQ(PhysicsSystem::Get().World().Bodies().size(), 0u);
        // Asks Box2D itself, so a body that the engine has dropped from its own list but left in
        // the simulation is noticed too.
        EXPECT_EQ(PhysicsSystem::Get().World().Box().GetBodyCount(), 0);
    }
}

/// Knows at every moment whom it touches, as long as nobody forgets to tell.
class Memory final : public Component {
public:
    // Holds the partner's id and whether it was met as a trigger, so a collider that switches
    // between solid and trigger makes two separate entries. An id can be compared even when the
    // partner is gone.
    std::set<std::pair<int, bool>> met;
    // Must be set before the first meeting: Begin and End call it unchecked, and an empty function
    // would throw.
    std::function<void(Collider&)> then;

private:
    void OnContactBegin(const Contact& contact) override { Begin(contact.other, false); }
    void OnContactStay(const Contact& contact) override { EXPECT_TRUE(met.contains({contact.other.Id(), false})); }
    void OnContactEnd(const Contact& contact) override { End(contact.other, false); }
    void OnTriggerEnter(Collider& other) override { Begin(other, true); }
    void OnTriggerStay(Collider& other) override { EXPECT_TRUE(met.contains({other.Id(), true})); }
    void OnTriggerExit(Collider& other) override { End(other, true); }
    // A second beginning without an end between finds its entry already there and fails. The set
    // is changed before the callback, because the callback may itself bring about the end.
    void Begin(Collider& other, bool trigger)
    {
        EXPECT_TRUE(met.insert({other.Id(), trigger}).second);
        then(other);
    }
    // An end needs exactly one beginning before it. Here too the set is up to date before the
    // callback can cause further messages.
    void End(Collider& other, bool trigger)
    {
        EXPECT_EQ(met.erase({other.Id(), trigger}), 1u);
        then(other);
    }
};

TEST_F(PhysicsComponents, NobodyForgetsToTellWhateverListenersDo)
{
    Floor();
    SceneObject& yard = world.Create("yard");
    std::vector<Ref<SceneObject>> dogs;
    unsigned seed = 1;
    // A fixed seed makes the same choices in each run. The division takes the upper bits, as the
    // low bits of such a generator repeat after a few draws.
    const auto random = [&](unsigned below) { return (seed = seed * 1664525u + 1013904223u) / 65536 % below; };
    std::function<void(Collider&)> act;
    const auto spawn = [&] {
        SceneObject& dog = world.Create("dog");
        dog.SetPosition({float(random(60)) / 10 - 3, 1 + float(random(40)) / 10});
        // Calls act through a reference, so it may be filled in after spawn is written but before
        // the first step.
        dog.Add<Memory>().then = [&](Collider& other) { act(other); };
        dog.Add<CircleCollider>(0.3f);
        dog.Add<Rigidbody>();
        dogs.push_back(&dog);
    };
    int meetings = 0;
    // Works on the partner, not on the one being told, so objects change or vanish while their own
    // message may still be on its way.
    act = [&](Collider& other) {
        ++meetings;
        SceneObject& object = other.Object();
        Rigidbody* body = object.Get<Rigidbody>();
        // The floor has no Rigidbody and is spared, and three out of four other meetings are left
        // alone so that contacts last long enough to matter.
        if (!body || random(4))
            return;
        switch (random(11)) {
            case 0:
                object.SetActive(!object.IsActiveSelf());
                break;
            case 1:
                other.SetEnabled(!other.IsEnabled());
                break;
            case 2:
                body->SetEnabled(!body->IsEnabled());
                break;
            case 3:
                other.SetTrigger(!other.IsTrigger());
                break;
            case 4:
                body->SetKinematic(!body->IsKinematic());
                break;
            case 5:
                body->SetSimulated(!body->IsSimulated());
                break;
            case 6:
                object.Destroy();
                break;
            case 7:
                object.DestroyNow();
                break;
            case 8:
                object.SetParent(object.Parent() ? nullptr : &yard);
                break;
            case 9:
                object.SetLocalScale(0.5f + float(random(10)) / 10);
                break;
            case 10:
                object.SetPosition({float(random(60)) / 10 - 3, 1});
                break;
        }
    };
    for (int i = 0; i < 5000; ++i) {
        // Refs of destroyed dogs go first, so that the draw below can pick any of 30 dogs that
        // exist.
        std::erase_if(dogs, [](const Ref<SceneObject>& dog) { return !dog; });
        while (dogs.size() < 30)
            spawn();
        // Whoever took itself out of the game comes back some time.
        SceneObject& dog = *dogs[random(30)];
        dog.SetActive(true);
        if (auto* collider = dog.Get<Collider>())
            collider->SetEnabled(true);
        if (auto* body = dog.Get<Rigidbody>()) {
            body->SetEnabled(true);
            body->SetSimulated(true);
        }
        // Dogs that slip below the floor would fall on for good and meet nobody. The Ref is asked
        // again here, since switching things on above may have led a listener to destroy one.
        for (const Ref<SceneObject>& one : dogs)
            if (one && one->Position().y < -1)
                one->Destroy();
        Play(0.02);
    }
    // Without enough meetings the checks in Memory would pass just because nothing happened.
    EXPECT_GT(meetings, 1000);
}

}  // namespace
