/*
 * Checks the physics world directly, below the scene objects: which touches are told, when, and to
 * whom, as bodies sleep, freeze, grow, move and vanish. Yard is both the world and its listener;
 * each step is followed by telling the touches, and OnTouch checks their pairing while it writes
 * them down. One line stands for one pair, with the shape that was added first named first.
 * Removing a body or taking it out of the simulation tells its ends at once, without a step. The
 * last test compares two whole runs byte for byte.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstring>
#include <functional>
#include <set>
#include <string>
#include <tuple>

#include "engine/physics/PhysicsWorld.h"

using namespace engine;

namespace {

// A circle is a piece with a single corner and a radius around it.
ShapePiece Circle(float radius, Vector2 at = {})
{
    return {{at}, radius};
}

// Four corners, counterclockwise around the centre, with no rounding.
ShapePiece Box(float width, float height)
{
    return {{{-width / 2, -height / 2}, {width / 2, -height / 2}, {width / 2, height / 2}, {-width / 2, height / 2}},
            0};
}

/// A yard with a floor at height 0 that writes down what it is told, as "begin dog floor". Everybody must hear of a
/// beginning first and of an end last.
struct Yard : PhysicsWorld::Listener {
    PhysicsWorld world{this};
    std::vector<std::string> heard;
    std::vector<PhysicsPair> pairs;
    // Called for each touch and both sides, stays included, whatever the flag below says.
    // Listeners change the world through it while they are being told.
    std::function<void(PhysicsWorld::Touch, const PhysicsPair&, int)> also;
    bool stays = false;
    std::set<std::tuple<int, int>> touching;  ///< who is told, and of whom

    // Comes twice for each pair, once for each side. Both sides are checked, each under its own
    // key of teller and partner, but only side 0 writes a line, so a pair is not listed double.
    void OnTouch(PhysicsWorld::Touch touch, const PhysicsPair& pair, int side) override
    {
        const std::tuple who{pair.shapes[side]->id, pair.shapes[1 - side]->id};
        if (touch == PhysicsWorld::Touch::Begin)
            EXPECT_TRUE(touching.insert(who).second);
        else
            EXPECT_TRUE(touch == PhysicsWorld::Touch::End ? touching.erase(who) == 1 : touching.contains(who));

        // Picked by the value of the touch, so the order has to match that of the enum: begin,
        // stay, end.
        static const char* words[] = {"begin ", "stay ", "end "};
        if (side == 0 && (stays || touch != PhysicsWorld::Touch::Stay)) {
            heard.push_back(words[static_cast<int>(touch)] + NameOf(pair.shapes[0]) + " " + NameOf(pair.shapes[1]));
            pairs.push_back(pair);
        }
        if (also)
            also(touch, pair, side);
    }

    // Reads the owner back as the text that Name put there, so every shape in a yard must be added
    // with a name.
    static std::string NameOf(const PhysicsShape* shape) { return static_cast<const char*>(shape->owner); }

    PhysicsBody* Floor()
    {
        PhysicsBody* floor = world.AddFixedBody({0, -0.5f}, 0);
        const ShapePiece piece = Box(40, 1);
        world.AddShape(floor, {&piece, 1}, false, 0, {}, Name("floor"));
        return floor;
    }
    PhysicsBody* Add(const char* name, ShapePiece piece, Vector2 at, bool trigger = false,
                     b2BodyType type = b2_dynamicBody)
    {
        PhysicsBody* body = world.AddBody(type, at, 0);
        world.AddShape(body, {&piece, 1}, trigger, 0, {}, Name(name));
        return body;
    }
    PhysicsBody* Zone(const char* name, ShapePiece piece, Vector2 at)
    {
        PhysicsBody* body = world.AddFixedBody(at, 0);
        world.AddShape(body, {&piece, 1}, true, 0, {}, Name(name));
        return body;
    }
    // A step only moves things on; its touches are heard when they are told afterwards, outside
    // the step, where bodies may be added and removed.
    void Steps(int count)
    {
        for (int i = 0; i < count; ++i) {
            world.Step();
            world.TellTouches();
        }
    }
    std::vector<std::string> Take() { return std::exchange(heard, {}); }

    // The owner is an untyped pointer that is not const, hence the cast; the text is only read. It
    // is not copied here, so it has to outlive the shape, as a literal does.
    static void* Name(const char* name) { return const_cast<char*>(name); }
};

using testing::IsEmpty;
using testing::UnorderedElementsAre;

// The speeds go first, because a kinematic body keeps moving at the speed it has.
void Freeze(Yard& yard, PhysicsBody* body)
{
    body->box->SetLinearVelocity(b2Vec2_zero);
    body->box->SetAngularVelocity(0);
    yard.world.SetType(body, b2_kinematicBody);
}

TEST(PhysicsWorld, SleepersGoOnTouching)
{
    Yard yard;
    yard.Floor();
    PhysicsBody* low = yard.Add("low", Box(1, 1), {0, 0.5f});
    yard.Add("high", Box(1, 1), {0, 1.5f});
    yard.Steps(200);
    EXPECT_THAT(yard.Take(), UnorderedElementsAre("begin floor low", "begin low high"));
    ASSERT_FALSE(low->box->IsAwake());
    yard.stays = true;
    yard.Steps(2);
    // Two steps with two touching pairs make four lines, even though the bodies sleep and Box2D
    // does no work on them.
    EXPECT_THAT(yard.Take(),
                UnorderedElementsAre("stay floor low", "stay low high", "stay floor low", "stay low high"));
}

TEST(PhysicsWorld, FrozenBodiesKeepWhatTheyTouch)
{
    // Frozen in its sleep, and frozen as soon as it has landed.
    for (const int steps : {200, 40}) {
        SCOPED_TRACE(steps);
        Yard yard;
        yard.Floor();
        yard.Zone("zone", Box(6, 6), {0, 0});
        std::vector<PhysicsBody*> dogs{yard.Add("a", Circle(0.5f), {0, 0.6f}), yard.Add("b", Box(1, 1), {1.2f, 0.6f}),
                                       yard.Add("c", Box(1, 1), {1.2f, 1.7f})};
        yard.Steps(steps);
        const std::vector<std::string> before = yard.Take();
        EXPECT_THAT(before, testing::Contains("begin floor a"));
        EXPECT_THAT(before, testing::Contains("begin zone c"));

        for (PhysicsBody* dog : dogs)
            Freeze(yard, dog);
        yard.Steps(500);
        EXPECT_THAT(yard.Take(), IsEmpty());
        yard.stays = true;
        yard.Steps(1);
        // Each beginning heard before the freeze is still open, so a single step must bring one
        // stay for each of them.
        EXPECT_EQ(yard.Take().size(), before.size());
        yard.stays = false;

        for (PhysicsBody* dog : dogs)
            yard.world.SetType(dog, b2_dynamicBody);
        yard.Steps(100);
        EXPECT_THAT(yard.Take(), IsEmpty());
    }
}

/// Frozen and thawed, a heap sleeps on where it lay, but nobody floats who has lost what it lay on, or was falling.
TEST(PhysicsWorld, ASettledHeapSleepsOn)
{
    for (const bool loses : {false, true}) {
        SCOPED_TRACE(loses);
        Yard yard;
        yard.Floor();
        // The third lies on the first two and depends on both; the fourth stands apart and must
        // not be disturbed by anything that happens to the heap.
        std::vector<PhysicsBody*> dogs{yard.Add("a", Circle(0.5f), {-0.5f, 0.5f}),
                                       yard.Add("b", Box(1, 1), {0.6f, 0.5f}),
                                       yard.Add("c", Circle(0.4f), {0.1f, 1.5f}), yard.Add("d", Box(1, 1), {5, 0.5f})};
        yard.Steps(500);
        dogs.push_back(yard.Add("falling", Circle(0.5f), {-5, 9}));
        yard.Steps(1);
        std::vector<b2Vec2> places;
        for (PhysicsBody* dog : dogs) {
            // All but the one just dropped are asleep by now, and only those may later be found
            // where they lay.
            ASSERT_EQ(dog->box->IsAwake(), dog == dogs.back());
            places.push_back(dog->box->GetPosition());
        }
        for (PhysicsBody* dog : dogs)
            Freeze(yard, dog);
        yard.Steps(50);
        if (loses)
            yard.world.RemoveBody(dogs[1]);
        // The removed body is left out here, as its pointer stays in the list but may no longer be
        // followed.
        for (PhysicsBody* dog : dogs)
            if (!loses || dog != dogs[1])
                yard.world.SetType(dog, b2_dynamicBody);
        // Comes after all of them are dynamic again, so that it can judge the heap as a whole.
        yard.world.Settle();
        yard.Steps(50);
        // Compares exactly: undisturbed bodies may not shift by even the last bit. Without the
        // second one the heap gives way, and both the first and the third have to move.
        EXPECT_EQ(dogs[0]->box->GetPosition() == places[0], !loses);
        EXPECT_EQ(dogs[2]->box->GetPosition() == places[2], !loses);
        EXPECT_EQ(dogs[3]->box->GetPosition(), places[3]);
        EXPECT_LT(dogs[4]->box->GetPosition().y, places[4].y - 1);
    }
}

TEST(PhysicsWorld, FrozenBodiesThatMoveAreTestedAgain)
{
    Yard yard;
    yard.Floor();
    yard.Zone("zone", Box(2, 2), {5, 1});
    PhysicsBody* dog = yard.Add("dog", Circle(0.5f), {0, 0.5f});
    yard.Add("other", Circle(0.5f), {3, 0.5f}, false, b2_kinematicBody);
    yard.Steps(100);
    // The floor and a kinematic body are told of as well, though Box2D makes no contact unless one
    // of the two is dynamic.
    EXPECT_THAT(yard.Take(), UnorderedElementsAre("begin floor other", "begin floor dog"));
    Freeze(yard, dog);
    yard.Steps(100);

    // From 2.2 to 3 is less than the two radii together, so the two overlap, while the dog still
    // touches the floor and says nothing new about it.
    yard.world.SetPose(dog, {2.2f, 0.5f}, 0);
    yard.Steps(2);
    EXPECT_THAT(yard.Take(), UnorderedElementsAre("begin dog other"));
    // Its lower edge is now at 1, clear of the floor, and its centre lies within the zone, which
    // reaches from 4 to 6.
    yard.world.SetPose(dog, {5, 1.5f}, 0);
    yard.Steps(2);
    EXPECT_THAT(yard.Take(), UnorderedElementsAre("end floor dog", "end dog other", "begin zone dog"));

    // By its own speed, too.
    dog->box->SetLinearVelocity({0, 10});
    yard.Steps(50);
    EXPECT_THAT(yard.Take(), UnorderedElementsAre("end zone dog"));
}

TEST(PhysicsWorld, GrowingMakesNoFalseEvents)
{
    for (const bool frozen : {false, true}) {
        SCOPED_TRACE(frozen);
        Yard yard;
        yard.Floor();
        yard.Zone("zone", Box(8, 8), {0, 0});
        PhysicsBody* dog = yard.Add("dog", Circle(0.5f), {0, 0.5f});
        // Without turning, the hat cannot tip off the round dog, so its contact lasts while the
        // dog grows below it.
        yard.Add("hat", Box(0.4f, 0.4f), {0, 1.2f})->box->SetFixedRotation(true);
        yard.Steps(150);
        yard.Take();
        const float mass = dog->box->GetMass();
        if (frozen)
            Freeze(yard, dog);
        for (int i = 1; i <= 15; ++i) {
            const ShapePiece piece = Circle(0.5f + 0.01f * float(i));
            // A new outline must keep the touches of the old one; taking the shape away and adding
            // another would tell of an end and a beginning.
            yard.world.Reshape(dog->shapes[0], {&piece, 1});
            yard.Steps(1);
        }
        // Even another number of pieces is still the same shape.
        const ShapePiece pieces[] = {Box(0.9f, 0.9f), Circle(0.65f)};
        yard.world.Reshape(dog->shapes[0], pieces);
        yard.Steps(50);
        EXPECT_THAT(yard.Take(), IsEmpty());
        // The circle alone grows from a mass of 0.785 to 1.33, already more than half as much
        // again. A frozen body has no mass in Box2D, so it is not compared.
        if (!frozen)
            EXPECT_GT(dog->box->GetMass(), mass * 1.5f);
    }
}

TEST(PhysicsWorld, SceneryThatComesAndGoesIsNoticedBySleepers)
{
    Yard yard;
    PhysicsBody* floor = yard.Floor();
    PhysicsBody* dog = yard.Add("dog", Circle(0.5f), {0, 0.5f});
    yard.Steps(200);
    ASSERT_FALSE(dog->box->IsAwake());
    yard.Take();
    // Fixed bodies do not wake anyone by themselves, so a zone put around a sleeper shows whether
    // it is still noticed.
    PhysicsBody* zone = yard.Zone("zone", Box(1, 1), {0, 0.5f});
    yard.Steps(2);
    EXPECT_THAT(yard.Take(), UnorderedElementsAre("begin dog zone"));
    yard.Steps(200);
    yard.world.SetPose(zone, {9, 0.5f}, 0);
    yard.Steps(2);
    EXPECT_THAT(yard.Take(), UnorderedElementsAre("end dog zone"));
    yard.Steps(200);
    // Now the support itself goes: the sleeper has to wake and fall, not just hear of the end.
    yard.world.SetPose(floor, {0, -20}, 0);
    yard.Steps(50);
    EXPECT_THAT(yard.Take(), UnorderedElementsAre("end floor dog"));
    EXPECT_LT(dog->box->GetPosition().y, -1);
}

TEST(PhysicsWorld, TellsTheSpeedBeforeTheImpact)
{
    Yard yard;
    yard.Floor();
    PhysicsBody* dog = yard.Add("dog", Circle(0.5f), {0, 5.5f});
    yard.world.SetMaterial(dog->shapes[0], {0.4f, 0.5f});
    float after = 0;
    // Takes the speed at the first beginning only; later bounces find it already set.
    yard.also = [&](PhysicsWorld::Touch touch, const PhysicsPair&, int) {
        if (touch == PhysicsWorld::Touch::Begin && after == 0)
            after = dog->box->GetLinearVelocity().y;
    };
    yard.Steps(60);
    ASSERT_FALSE(yard.pairs.empty());
    const PhysicsPair& landing = yard.pairs[0];
    // The dog falls 5, from 5.5 down to its radius, which makes 9.9. The slack allows for the
    // whole steps in which the fall is worked out.
    EXPECT_NEAR(landing.relativeVelocity.y, -std::sqrt(2 * 9.81f * 5), 0.4f);
    EXPECT_GT(after, 3);  // already on its way up
    EXPECT_NEAR(landing.point.y, 0, 0.1f);
    // Points from the floor, which is first in the pair, up to the dog.
    EXPECT_NEAR(landing.normal.y, 1, 0.01f);
}

TEST(PhysicsWorld, PartnersHearTheEndOfWhatIsRemoved)
{
    Yard yard;
    yard.Floor();
    yard.Zone("zone", Box(6, 6), {0, 0});
    PhysicsBody* dog = yard.Add("dog", Circle(0.5f), {0, 0.5f});
    yard.Steps(10);
    yard.Take();
    yard.world.SetSimulated(dog, false);
    // Heard without another step: the partners are told inside the call, while both shapes can
    // still be named.
    EXPECT_THAT(yard.Take(), UnorderedElementsAre("end zone dog", "end floor dog"));
    yard.Steps(5);
    EXPECT_THAT(yard.Take(), IsEmpty());
    // Back in the simulation the dog meets floor and zone afresh, so there are two beginnings, not
    // a silent return.
    yard.world.SetSimulated(dog, true);
    yard.Steps(5);
    EXPECT_EQ(yard.Take().size(), 2u);
    yard.world.RemoveBody(dog);
    EXPECT_EQ(yard.Take().size(), 2u);
    yard.Steps(5);
    EXPECT_THAT(yard.Take(), IsEmpty());
}

TEST(PhysicsWorld, ListenersMayRemoveAndAddBodies)
{
    Yard yard;
    yard.Floor();
    std::vector<PhysicsBody*> dogs;
    for (int i = 0; i < 30; ++i)
        dogs.push_back(yard.Add("dog", Circle(0.3f), {float(i % 6) * 0.7f, 0.4f + float(i / 6) * 0.7f}));
    int merges = 0;
    // The removals below tell of ends and come back into this function, where anything but a
    // beginning returns at once.
    yard.also = [&](PhysicsWorld::Touch touch, const PhysicsPair& pair, int side) {
        PhysicsBody* a = pair.shapes[side]->body;
        PhysicsBody* b = pair.shapes[1 - side]->body;
        if (touch != PhysicsWorld::Touch::Begin || a->fixed || b->fixed)
            return;
        ++merges;
        // Read before the body is removed, as its pointer is of no use afterwards.
        const Vector2 place = FromBox(a->box->GetPosition());
        yard.world.RemoveBody(a);
        yard.world.RemoveBody(b);
        yard.Add("dog", Circle(0.3f), place);
    };
    yard.Steps(300);
    EXPECT_GT(merges, 15);
    // The floor and 30 dogs make 31, and each merge takes two and adds one. If both sides of a
    // pair had merged, the count would not fit.
    EXPECT_EQ(yard.world.Bodies().size(), 31u - merges);
}

TEST(PhysicsWorld, LayersDecideWhoMeets)
{
    struct Case {
        const char* what;
        bool matrix;
        // Bit masks, one bit for each layer; bit 0 stands for the floor's layer.
        std::uint32_t include, exclude;
        bool meets;
    };
    for (const Case& c : {Case{"nothing said", true, 0, 0, true}, Case{"excluded", true, 0, 1u << 0, false},
                          Case{"layers apart", false, 0, 0, false}, Case{"included again", false, 1u << 0, 0, true}}) {
        SCOPED_TRACE(c.what);
        Yard yard;
        yard.Floor();
        PhysicsBody* dog = yard.Add("dog", Circle(0.5f), {0, 0.5f});
        yard.world.SetLayer(dog->shapes[0], 31);
        // The dog has landed before the rules change, so they have to reach a contact that already
        // exists.
        yard.Steps(100);
        yard.world.SetLayersMeet(31, 0, c.matrix);
        yard.world.SetLayers(dog, c.include, c.exclude);
        yard.Steps(50);
        // Still near 0.5 means the floor holds it; otherwise it has fallen through. The last case
        // shows that an include wins over layers set apart.
        EXPECT_EQ(dog->box->GetPosition().y > 0.4f, c.meets);
    }
}

TEST(PhysicsWorld, ShapesShrunkToNothingDoNoHarm)
{
    Yard yard;
    yard.Floor();
    PhysicsBody* dog = yard.Add("dog", Box(1, 1), {0, 0.5f});
    // Outlines without area come one after the other, each for one step, and the last is a proper
    // box again, which has to catch the dog before it has sunk far.
    for (const ShapePiece& piece : {Box(0, 0), Box(1, 0), Circle(0), ShapePiece{{{1, 1}, {1, 1}}, 0}, Box(1, 1)}) {
        yard.world.Reshape(dog->shapes[0], {&piece, 1});
        yard.Steps(1);
    }
    yard.Steps(20);
    EXPECT_GT(dog->box->GetPosition().y, 0.4f);
}

/// Drops, kicks, freezes and grows; returns every position bit for bit, and everything that was told.
std::string Play()
{
    Yard yard;
    yard.Floor();
    yard.Zone("zone", Box(4, 4), {0, 2});
    std::vector<PhysicsBody*> dogs;
    for (int i = 0; i < 60; ++i)
        dogs.push_back(
            yard.Add("dog", i % 3 ? Circle(0.3f) : Box(0.5f, 0.4f), {float(i % 8) * 0.6f - 2, 1 + float(i / 8)}));
    // Adds the id and the kind of every touch for both sides, stays too, so a mere change in the
    // order of telling makes two runs differ.
    yard.also = [&](PhysicsWorld::Touch touch, const PhysicsPair& pair, int side) {
        yard.heard.push_back(std::to_string(pair.shapes[side]->id) + char('0' + int(touch)));
    };
    for (int i = 0; i < 400; ++i) {
        yard.Steps(1);
        if (i % 50 == 0)
            for (std::size_t d = 0; d < dogs.size(); d += 7)
                dogs[d]->box->ApplyLinearImpulseToCenter({0.1f * float(d % 5), 1.5f}, true);
        if (i == 200)
            Freeze(yard, dogs[5]);
        if (i == 260)
            yard.world.SetType(dogs[5], b2_dynamicBody);
    }
    std::string result;
    for (PhysicsBody* dog : dogs) {
        // Kept as raw bytes, because printed numbers could round away a difference in the last
        // bit.
        const float values[] = {dog->box->GetPosition().x, dog->box->GetPosition().y, dog->box->GetAngle()};
        result.append(reinterpret_cast<const char*>(values), sizeof values);
    }
    for (const std::string& line : yard.heard)
        result += line;
    return result;
}

TEST(PhysicsWorld, EqualRunsEndEqualBitForBit)
{
    const std::string first = Play();
    // Other addresses must not matter.
    std::vector<std::unique_ptr<char[]>> noise;
    // Blocks of mixed sizes, of which every third is freed again, leave holes in the heap, so the
    // second run is likely to get other addresses. Anything ordered by pointer would then show.
    for (int i = 1; i < 500; ++i)
        noise.push_back(std::make_unique<char[]>(i * 7 % 900 + 1));
    for (std::size_t i = 0; i < noise.size(); i += 3)
        noise[i].reset();
    // Compared inside EXPECT_TRUE, so a failure does not print two long strings of raw bytes.
    EXPECT_TRUE(first == Play());
}

}  // namespace
