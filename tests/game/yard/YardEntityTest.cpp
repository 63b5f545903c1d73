/*
 * Checks what holds for any dog in the yard, whatever its traits: when it is listed, when it
 * counts as grounded, where it is lost, how it is dimmed and what a copy contains. Two tests at
 * the end build matches of their own, one for winning with a King and one that plays the same
 * drops at two frame rates. Destruction takes effect at the end of a frame, which decides where
 * frames are run before a check.
 */
#include "engine/view/SpriteRenderer.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/screens/SettingsPanel.h"
#include "game/yard/YardTest.h"
#include "game/yard/traits/Cool.h"

using namespace Scrumble;

namespace {

class YardEntityTest : public YardTest {};

class Watcher : public Component {
public:
    void OnDestroyed(YardEntity::Events::OnEntityDestroyed& event)
    {
        ++destroyed;
        // Worked out anew for each event, by looking through the list while the event is being
        // sent. A dog has to be off the list before listeners hear of it.
        stillListed = false;
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            stillListed = stillListed || entity == event.Entity;
    }
    int destroyed = 0;
    bool stillListed = false;
};

}  // namespace

TEST_F(YardEntityTest, ListsFollowWhoeverComesAndGoes)
{
    auto& watcher = match.runtime.world.Create("watcher").Add<Watcher>();
    GameEvents::AddListener(&watcher, &Watcher::OnDestroyed);
    Dog& first = Put(3, -2, 0);
    Put(5, 2, 0);
    EXPECT_EQ(Sizes(), (std::vector{3, 5}));
    YardEntity::DestroyYardEntity(&first);
    // Put while the first dog is doomed but still listed, so all three sizes show until the frame
    // ends.
    const YardEntity& third = Put(4, 0, 0);
    EXPECT_EQ(Sizes(), (std::vector{3, 4, 5})) << "it stays until the end of the frame";
    match.Frame();
    EXPECT_EQ(Sizes(), (std::vector{4, 5}));
    EXPECT_EQ(YardEntity::GetEntitiesBySize(4).front(), &third);
    EXPECT_TRUE(YardEntity::GetEntitiesBySize(3).empty());
    EXPECT_EQ(YardEntity::ActiveEntityBodies().size(), 2u);
    EXPECT_EQ(watcher.destroyed, 1);
    EXPECT_FALSE(watcher.stillListed);
}

TEST_F(YardEntityTest, RestsOnlyOnTheGroundOrOnOthers)
{
    const Dog& dog = Put(6, 0, 0);
    match.Advance(0.2);
    // Still falling after 0.2 s. The later waits cover a dog that has landed and one that the
    // physics has put to sleep, which must not lose its ground.
    EXPECT_FALSE(dog.IsGrounded());
    match.Advance(2);
    EXPECT_TRUE(dog.IsGrounded());
    match.Advance(5);
    EXPECT_TRUE(dog.IsGrounded()) << "asleep";
    // Moved into the air by hand while at rest, so the old contact has to be dropped without a
    // landing or a bounce.
    const_cast<Dog&>(dog).Object().SetPosition({0, 3});
    match.Advance(0.15);
    EXPECT_FALSE(dog.IsGrounded());
}

TEST_F(YardEntityTest, WhoLeavesTheWorldIsGone)
{
    Put(2, 0, 0).Object().SetPosition({0, -31});
    Put(3, 0, 0).Object().SetPosition({31, 0});
    Put(4, 0, 0).Object().SetPosition({0, 31});
    match.Advance(0.1);
    EXPECT_TRUE(Sizes().empty());
}

TEST_F(YardEntityTest, WhoComesWhileSomethingElseIsLitStaysInTheShade)
{
    // The panel is opened before the dog exists, so the dog has to pick up the dimming as it
    // spawns and not from the panel's opening.
    UIPanel::ShowPanel<SettingsPanel>();
    match.Frame();
    const auto* look = Put(4, 0, 0).Object().GetInChildren<engine::SpriteRenderer>();
    EXPECT_EQ(look->properties.GetFloat("_Dimmed"), 1);
    SettingsPanel::Instance()->SetActive(false);
    EXPECT_EQ(look->properties.GetFloat("_Dimmed"), 0);
}

TEST_F(YardEntityTest, CopiesListAllTraits)
{
    Dog& dog = Put(4, 0, 0, {"Barky", "Trainer"});
    // Put straight onto the object, past the record. The copy must therefore look at the
    // components too; it lists the record's traits first.
    dog.Object().Add<Cool>();  // not on the record
    const CardDataPtr copy = dog.CreateCopy();
    EXPECT_EQ(copy->Behaviours(), (std::vector<std::string>{"Barky", "Trainer", "Cool"}));
    EXPECT_NE(copy->IDName(), dog.EntityID());
}

TEST(King, WinsOnceOnEasy)
{
    TestMatch match;
    const auto put = [](float x) {
        Spawning::SpawnEntity(std::make_shared<CardData>(1, "K", "Dog-xK"), Vector3{x, 0});
    };
    put(-2);
    // The spawn alone doesn't win; that takes the next frame.
    EXPECT_FALSE(match.player().GameWon);
    match.Frame();
    EXPECT_TRUE(match.player().GameWon);
    EXPECT_TRUE(Instance().GameOver());
    // One more King comes while the game is over and another after endless mode has begun. Neither
    // may end the run again.
    put(2);
    match.Advance(0.1);
    Instance().ActivateEndlessMode();
    match.Advance(0.5);
    put(0);
    match.Advance(0.1);
    EXPECT_FALSE(Instance().GameOver());
}

TEST(Yard, PlaysTheSameWhateverTheFrameRate)
{
    // Plays ten drops and returns the sizes left in the yard with the score as the last number, so
    // one comparison covers both.
    const auto play = [](int framesPerSecond) {
        TestMatch match({.difficulty = IDeck::Difficulty::Hard});
        std::vector<int> sizes;
        for (int i = 0; i < 10; ++i) {
            // Sizes run 1 to 5 twice, at x = -4, -2.1, -0.2, 1.7 and 3.6, so the second of each
            // size falls onto the first.
            const int size = 1 + i % 5;  // two of each, in a column of their own
            Spawning::SpawnEntity(
                std::make_shared<CardData>(i + 1, Constants::SizeToImage(size), Constants::SizeToPrefab(size)),
                Vector3{-4 + float(i % 5) * 1.9f, 2});
            // 0.4 s between drops at either rate: 6 frames at 15 per second, 48 at 120. The rate
            // should be a multiple of 5, or the division cuts off part of that time.
            for (int frame = 0; frame < framesPerSecond * 2 / 5; ++frame)
                match.Frame(1.0 / framesPerSecond);
        }
        for (int frame = 0; frame < framesPerSecond * 3; ++frame)
            match.Frame(1.0 / framesPerSecond);
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            sizes.push_back(entity->Size());
        const int total = MergeManager::Instance()->totalPlayerScore;
        sizes.push_back(total);
        return sizes;
    };
    const std::vector<int> slow = play(15);
    EXPECT_EQ(slow, play(120));
    // Two runs in which nothing merged would be equal as well; a score above 0 rules that out.
    EXPECT_GT(slow.back(), 0);
}
