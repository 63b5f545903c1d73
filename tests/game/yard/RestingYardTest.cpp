#include <sstream>

#include "game/yard/YardTest.h"

using namespace Scrumble;

class RestingYard : public YardTest {
protected:
    static std::vector<Vector3> Places()
    {
        std::vector<Vector3> all;
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            all.push_back(entity->Object().Position());
        return all;
    }
    void ExpectNobodyMoves(const std::vector<Vector3>& before)
    {
        for (int i = 0; i < 20; ++i) {
            match.Advance(0.2);
            const std::vector<Vector3> now = Places();
            ASSERT_EQ(now.size(), before.size()) << "after " << i * 0.2 << " s";
            for (std::size_t dog = 0; dog < now.size(); ++dog)
                ASSERT_LT((now[dog] - before[dog]).Length(), 0.05f) << "dog " << dog << " after " << i * 0.2 << " s";
        }
    }
};

/// Calm dogs are calm still, and nobody has to grow or shrink again among the others.
TEST_F(RestingYard, StaysAsItWasWhenTheRunGoesOn)
{
    Lay(4, -3, {"Timid"});
    Lay(4, 3, {"Timid"});
    Lay(6, 0, {"Royal"});
    Lay(3, -1.8f, {"Miniature"});
    Lay(2, 1.8f);
    match.Advance(12);
    const std::vector<Vector3> before = Places();
    match.Leave();
    ASSERT_TRUE(match.Continue());
    ExpectNobodyMoves(before);
}

/// A Timid dog between two of its size shrinks from the same one as before.
TEST_F(RestingYard, TimidDogsKnowWhomTheyFearWhenTheRunGoesOn)
{
    Lay(6, 4.2f);
    Lay(6, -0.2f, {"Timid", "Royal", "Crated"});
    Lay(6, 2, {"Timid", "Royal", "Crated"});
    match.Advance(20);
    const std::vector<Vector3> before = Places();
    match.Leave();
    ASSERT_TRUE(match.Continue());
    ExpectNobodyMoves(before);
}

/// However deep they begin inside each other, as when a whole pack drops in at once.
TEST_F(RestingYard, HasNobodyInsideAnother)
{
    for (const int size : {1, 3, 6}) {
        for (const float away : {0.02f, 0.1f, 0.2f, 0.3f, 0.4f, 0.6f}) {
            const Dog& left = Put(size, 0, 4, {"Crated", "Royal"});
            const Dog& right = Put(size, away, 4, {"Crated", "Royal"});
            match.Advance(3);
            const Rect bounds = left.Body()->Colliders().front()->Bounds();
            EXPECT_GT((left.Object().Position() - right.Object().Position()).Length(),
                      0.9f * std::min(bounds.width, bounds.height))
                << "size " << size << ", " << away << " apart";
            for (const Ref<YardEntity>& dog : YardEntity::ActiveEntities())
                dog->Object().Destroy();
            match.Advance(0.1);
        }
    }
}

/// Sizes of dogs, some with a trait, and where they are dropped one after the other.
class RestingHeap : public RestingYard, public testing::WithParamInterface<const char*> {};

/// Each lies on the brink: two like dogs would meet, or one would roll off, if it were only put together again.
INSTANTIATE_TEST_SUITE_P(
    OnTheBrink, RestingHeap,
    testing::Values(
        "4 -3.9 4 -3.1 6 -0.3 3 -2.4 4 -2.5 6 2.5 1 -0.4 8 1.2 7 3.9 1 -3.2 3 0.7",
        "3 -3.7 5 1.7 2 4 3 2.1 6 0.9 7 -0.8 2 -2.5 3 -2.7 5 0.3 3 0.7 6 3.2 4 2.8",
        "2 2 4 -1.8 7 3.8 1 -0.7 5 2.6 4 3.4 2 1.3 5 3.8 1 1.7 7 -3.7 8 0.3 7 -2.2 6 1.3 2 1.2 2 1 8 0.9 3 -3.6 7 -2.6 "
        "4 1.2",
        "4 -1.6 3 -3.9 5 2 5 0.2 1 3.8 2 -3.3 1 2.9 5 1.3 7 -3.7 7 2.6 1 1.1 4 3.7 7 0.5 6 -2.5 1 3.5 6 2.4",
        "8 0.4 7 -4 2 0.1 6 3.1 5 -1.7 8 -0.1 4 1.5 8 0.5 6 0.5 6 0.4 5 2.2 5 -3.2 2 -2.2 6 3.4 6 -0.7 3 2.2 8 0.1 5 "
        "-0.9",
        // Sleepy dogs press all the time, and some of the others hang between two by that alone.
        "2 -2.7 2:Sleepy -2.5 7 0.6 2 2.1 7 1.2 1 -2.1 7 -3.9 8:Sleepy -0.4 3 2.6 7 0.6 3:Royal 1.9 6 -0.2 3 -3.8 5 0 "
        "3:Sleepy 1.3 8:Sleepy -2 7 2.9 2 -2.5 3 -0.2 8 2.4 7 -0.8 8 0.5 4:Sleepy -2.9",
        "1 1.9 5 -0.4 2 3.3 8 -3 6 3.1 4 -1.7 1 -1.6 2 -1.6 2:Sleepy 1.5 2 -0.7 8 3.1 7 -1.7 1 1.3 5 2 2 -3.8 8 -3.7 "
        "2 0.4 6 -0.4 3 2",
        "3 0.3 1 -3.7 2:Royal -2.7 1 -2 4 1.4 5 -1 2 3.2 2 -0.5 5:Crated 3.3 2 1.8 4 -3.3 4 0.4 3:Royal -1.1 3 -3.4 "
        "1:Royal 2.3 7 1.7 7:Sleepy -2.5 7 2.5 6:Sleepy -3.6 1 -1.5",
        "6 4 8:Sleepy -0.3 1 -2.8 3 -3.5 6 2.2 5 2.8 2 -2.8 8:Royal -3.6 5 -0.6 1 3.8 1:Crated 1.5 3 -3.9 2 -3.7 7 3.7 "
        "7 -2 3:Sleepy 2.9 7 1 7 0.1 1 3"));

TEST_P(RestingHeap, StaysAsItWasAfterAPauseAndWhenTheRunGoesOn)
{
    std::istringstream drops(GetParam());
    float x = 0;
    for (std::string dog; drops >> dog >> x;) {
        const std::size_t colon = dog.find(':');
        Put(std::stoi(dog), x, 4, colon == std::string::npos ? Traits{} : Traits{dog.substr(colon + 1)});
        match.Advance(0.5);
    }
    match.Advance(15);
    const std::vector<Vector3> before = Places();
    match.manager().AddLocks({"physics"});
    match.Advance(1);
    match.manager().RemoveLocks({"physics"});
    match.manager().AddLocks({"physics"});  // one panel follows another
    match.Advance(1);
    match.manager().RemoveLocks({"physics"});
    ExpectNobodyMoves(before);
    match.manager().AddLocks({"physics"});  // as under the panel in which a player leaves
    match.Leave();
    ASSERT_TRUE(match.Continue());
    ExpectNobodyMoves(before);
}
