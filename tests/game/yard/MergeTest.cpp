/*
 * Checks how two dogs become one: who may merge, when it happens, what it pays, and what is left
 * when a partner or a listener fails. Most tests put dogs next to each other and let physics find
 * the pair, while others ask the comparisons directly or register a pair by hand. A merge first
 * raises an event in which listeners can change points and money, and then one with the result.
 * Sizes of the yard and the total score show the outcome.
 */
#include <algorithm>

#include "engine/base/Time.h"
#include "game/common/GameEvents.h"
#include "game/yard/MergeEvent.h"
#include "game/yard/MergeManager.h"
#include "game/yard/YardTest.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Showdog.h"

using namespace Scrumble;

namespace {

class Merge : public YardTest {};

// One merge of two dogs of the same size, with the size that results and what the merge adds to
// points and money.
struct Pay {
    const char* what;
    int size;
    std::vector<std::string> traits, otherTraits;
    int result;
    int points, money;
};

}  // namespace

TEST_F(Merge, PaysBySizeAndTraits)
{
    // Each show dog adds 2 to the usual 1 of money, so one gives 3 and two give 5. Extra Good
    // turns 20 points into 40, and a second one doesn't double them again. Stinky takes both
    // points and money, whatever the partner has, unless the dog has fleas too.
    const Pay cases[] = {
        {"two Aces", 1, {}, {}, 2, 20, 1},
        {"two Queens", 12, {}, {}, 13, 680, 1},
        {"a show dog", 1, {"Showdog"}, {}, 2, 20, 3},
        {"two show dogs", 1, {"Showdog"}, {"Showdog"}, 2, 20, 5},
        {"Extra Good doubles once", 1, {"Extra Good"}, {"Extra Good"}, 2, 40, 1},
        {"a stinky one spoils it all", 1, {"Stinky", "Showdog"}, {"Extra Good"}, 2, 0, 0},
        {"but not with fleas", 1, {"Stinky", "Fleas"}, {}, 2, 20, 1},
        {"two Kings start over, and win", 13, {}, {}, 1, 2000, 1},
    };
    for (const Pay& pay : cases) {
        SCOPED_TRACE(pay.what);
        // Score and money grow from row to row, so only the differences are compared.
        const int total = Total(), money = match.player().Money();
        Lay(pay.size, -2, pay.traits);
        Dog& other = Lay(pay.size, 2, pay.otherTraits);
        // They lie 4 apart and would not meet by themselves; this pushes the right one into the
        // left one.
        other.Body()->SetVelocity({-8, 0});
        ASSERT_TRUE(match.WaitFor([] { return Sizes().size() == 1; }, 10));
        EXPECT_EQ(Sizes(), std::vector{pay.result});
        EXPECT_EQ(Total() - total, pay.points);
        EXPECT_EQ(match.player().Money() - money, pay.money);
        // The merged dog has to go, or the next row would never get down to a single size.
        for (const auto& entity : YardEntity::ActiveEntities())
            YardEntity::DestroyYardEntity(entity.Get());
        match.Frame();
    }
}

TEST_F(Merge, WaitsUntilBothAreOldEnough)
{
    Put(1, 0, 0);
    match.Advance(0.07);
    Put(1, 0.1f, 0);
    // The first dog is now 0.15 seconds old and the second 0.08, which is still too young. After
    // 0.1 more the second is 0.18 and they merge.
    match.Advance(0.08);
    EXPECT_EQ(Sizes(), (std::vector{1, 1}));
    match.Advance(0.1);
    EXPECT_EQ(Sizes(), std::vector{2});
}

TEST_F(Merge, FollowsExceptionsFromTheRuleOfSizes)
{
    Dog& two = Put(2, 0, 0);
    Dog& three = Put(3, 3, 0);
    Dog& other = Put(2, -3, 0, {"Barky"});
    EXPECT_TRUE(two.CompareSize(other));
    EXPECT_FALSE(two.CompareSize(three));

    // The exclusion belongs to one dog, but it also holds when the other one asks.
    two.mergeOverride.excludedSizes = {2, 3};
    EXPECT_FALSE(other.CompareSize(two)) << "either of the two can refuse";
    // The 2 still excludes 3, so this shows that an added size beats an excluded one, even across
    // the two dogs.
    three.mergeOverride.additionalValidSizes = {2};
    EXPECT_TRUE(two.CompareSize(three)) << "what is added wins";
    // Counts for partners that have the trait: the Barky 2 fits, the plain one doesn't.
    three.mergeOverride.additionalTraits = {"Barky"};
    EXPECT_TRUE(other.CompareTraits(three));
    EXPECT_FALSE(two.CompareTraits(three));

    // As long as the holder lives, the exceptions are ignored and sizes and traits count as usual
    // again.
    const Switch::Holder natural = YardEntity::NaturalMergesOnly.Hold();
    EXPECT_TRUE(two.CompareSize(other));
    EXPECT_FALSE(two.CompareSize(three));
    EXPECT_FALSE(other.CompareTraits(three));
}

TEST_F(Merge, HappensOnceForEachPair)
{
    // Three in a heap: two of them merge, and the third one stays free.
    Put(1, 0, 0);
    Put(1, 0.3f, 0);
    Put(1, 0.15f, 0.4f);
    match.Advance(0.2);
    EXPECT_EQ(Sizes(), (std::vector{1, 2}));
    // The dog left over was a candidate as well, and a flag that stayed set would keep it from
    // merging later.
    for (const auto& entity : YardEntity::ActiveEntities())
        EXPECT_FALSE(entity->isMerging);
}

TEST_F(Merge, FreesWhoeverIsLeftWhenThePartnerHasGone)
{
    Dog& left = Put(4, -2, 0);
    Dog& gone = Put(4, 2, 0);
    // Registered by hand, because at this distance they would not touch. The partner then goes
    // before the merge is done.
    MergeManager::Instance()->RegisterMergeCandidate(&left, &gone, {});
    EXPECT_TRUE(left.isMerging);
    gone.Object().Destroy();
    match.Advance(0.1);
    EXPECT_EQ(Sizes(), std::vector{4});
    EXPECT_FALSE(left.isMerging);
    EXPECT_EQ(Total(), 0);
}

namespace {

// Changes what a merge pays and then throws, to show that the values set before the exception
// hold. Its second listener notes whether both parents and the result exist at the same time.
class Meddler : public Component {
public:
    void OnPreMerge(const MergeEventPtr& merge)
    {
        merge->Money = 0;
        merge->Points = 7;
        throw std::runtime_error("and then it breaks");
    }
    void OnMerge(const MergeEventPtr& merge)
    {
        ++merges;
        parentsStillThere = merge->EntityA && merge->EntityB && merge->ResultingEntity;
    }
    int merges = 0;
    bool parentsStillThere = false;
};

}  // namespace

TEST_F(Merge, GoesOnWhenAListenerBreaks)
{
    auto& meddler = match.runtime.world.Create("meddler").Add<Meddler>();
    meddler.Listen(GameEvents::OnPreMerge, &Meddler::OnPreMerge);
    meddler.Listen(GameEvents::OnMerge, &Meddler::OnMerge);
    const int money = match.player().Money();
    // The exception is meant, so the error it causes must not fail the test.
    match.expectsErrors = true;
    Put(3, 0, 0);
    Put(3, 0.2f, 0);
    match.Advance(0.3);
    EXPECT_EQ(Sizes(), std::vector{4});
    EXPECT_EQ(meddler.merges, 1);
    EXPECT_TRUE(meddler.parentsStillThere);
    EXPECT_EQ(Total(), 7);
    EXPECT_EQ(match.player().Money(), money);
}

TEST_F(Merge, CountsPointsAfterTheScoreWasTakenBack)
{
    MergeManager& merges = *MergeManager::Instance();
    merges.playerscore = 50;
    merges.playerscore = 10;  // a goal was met
    merges.playerscore = 30;
    // Only rises count: 50, then nothing for the fall to 10, then 20 up to 30, which makes 70.
    EXPECT_EQ(Total(), 70);
}
