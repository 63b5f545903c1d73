/*
 * Checks how a card record becomes a dog in the yard, and how one dog is promoted to another. The
 * tests spawn through Spawning or the older DogSpawner, with listeners on the events around a
 * spawn, and then compare the record, the body, the traits and the list of sizes. A promoted dog
 * stays listed until a frame has run, so the sizes are compared only after that.
 */
#include "foundation/Events.h"
#include "game/common/GameEvents.h"
#include "game/yard/DogSpawner.h"
#include "game/yard/YardTest.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Crated.h"
#include "game/yard/traits/Fleas.h"

using namespace Scrumble;

namespace {

class SpawningTest : public YardTest {};

class Giver : public Component {
public:
    // The record is still open to change at this point, so a trait added here is on the dog when
    // the spawn returns.
    void OnPreSpawn(Spawning::PreSpawnEvent& event) { event.CardData->AddBehaviour("Barky"); }
    void OnSpawn(Spawning::SpawnEvent& event) { last = event.Entity; }
    Ref<YardEntity> last;
};

}  // namespace

TEST_F(SpawningTest, GivesEachBodyARecordOfItsOwn)
{
    const CardDataPtr record = Record(5, {"Barky"});
    // Component values are kept as text on the record, and the trait reads "True" back as a bool
    // when the dog is made.
    record->ComponentValues()["barkCompleted"] = "True";
    const YardEntity* first = Spawning::SpawnEntity(record, Vector3{-2, 0});
    const YardEntity* second = Spawning::SpawnEntity(record, Vector3{2, 0});
    ASSERT_TRUE(first && second);
    EXPECT_NE(first->EntityID(), second->EntityID());
    EXPECT_NE(first->EntityID(), record->IDName());
    EXPECT_NEAR(first->Body()->Mass(), 1, 0.1) << "a Five, as large as it is shown";

    Barky& barky = *first->TryGetTrait<Barky>();
    EXPECT_TRUE(barky.BarkCompleted) << "the card remembers";
    // Only the first dog's record is written. If the spawn handed on the shared pointer, the card
    // and the second dog would turn to "False" as well.
    first->EntityData()->ComponentValues()["barkCompleted"] = "False";
    EXPECT_EQ(record->ComponentValues()["barkCompleted"], "True") << "what the dog does stays with the dog";
    EXPECT_EQ(second->EntityData()->ComponentValues()["barkCompleted"], "True");
}

TEST_F(SpawningTest, LetsListenersChangeTheRecordFirst)
{
    auto& giver = match.runtime.world.Create("giver").Add<Giver>();
    // Both listeners have to be in place before Put, because the two events are sent within that
    // call and no frame is run afterwards.
    GameEvents::AddListener(&giver, &Giver::OnPreSpawn);
    GameEvents::AddListener(&giver, &Giver::OnSpawn);
    const Dog& dog = Put(4, 0, 0);
    EXPECT_TRUE(dog.TryGetTrait<Barky>());
    EXPECT_EQ(giver.last, &dog);
    EXPECT_FALSE(dog.IsSpawning);
}

TEST_F(SpawningTest, ThrowsOnlyWhatThePlayerPlays)
{
    const Dog& placed = Put(4, -2, 0);
    // The overload with a player stands for a played card: gravity goes from 1 to 0.5 and the
    // damping is halved too.
    const YardEntity* thrown = Spawning::SpawnEntity(Record(4), &match.player(), Vector3{2, 0});
    EXPECT_FLOAT_EQ(placed.Body()->GravityScale(), 1);
    EXPECT_FLOAT_EQ(thrown->Body()->GravityScale(), 0.5f);
    EXPECT_FLOAT_EQ(thrown->Body()->LinearDamping(), placed.Body()->LinearDamping() / 2);
}

TEST_F(SpawningTest, SaysWhatIsMissing)
{
    match.expectsErrors = true;
    // A null record, one with an empty body name and one with an unknown body each give null, and
    // nothing is left in the yard.
    EXPECT_FALSE(Spawning::SpawnEntity(CardDataPtr(), Vector3{}));
    EXPECT_FALSE(Spawning::SpawnEntity(std::make_shared<CardData>(1, "A", ""), Vector3{}));
    EXPECT_FALSE(Spawning::SpawnEntity(std::make_shared<CardData>(1, "", "Unicorn"), Vector3{}));
    EXPECT_TRUE(Sizes().empty());
}

TEST_F(SpawningTest, PromotesADogOnceWithItsTraits)
{
    Dog& queen = Put(12, 0, 0, {"Barky", "Crated", "Trainer"});
    // Set on the live trait and not on the record, so the king can only have it if promotion
    // carries over the trait's state.
    queen.TryGetTrait<Barky>()->BarkCompleted = true;
    queen.TryGetTrait<Crated>()->unlocksAfterHandPlayed = 0;
    const YardEntity* king = Spawning::PromoteYardEntity(&queen, nullptr);
    ASSERT_TRUE(king);
    EXPECT_EQ(king->Size(), 13);
    EXPECT_EQ(king->EntityData()->Behaviours(), std::vector<std::string>{"Barky"});
    EXPECT_TRUE(king->TryGetTrait<Barky>()->BarkCompleted);

    EXPECT_FALSE(Spawning::PromoteYardEntity(&queen, nullptr)) << "it is on its way out";
    // Thirteen is the top size, so a King has nothing to become.
    EXPECT_FALSE(Spawning::PromoteYardEntity(const_cast<YardEntity*>(king), nullptr));
    match.Frame();
    EXPECT_EQ(Sizes(), std::vector{13});
}

TEST_F(SpawningTest, OlderStepsStillSpawnAndPromote)
{
    DogSpawner& spawner = *DogSpawner::Instance();
    // Without a size the promotion goes one step up, from 2 to 3; with one it goes straight there,
    // from 3 to 7. The refused 13 stays in the yard, which gives 7 and 13 below.
    Dog* three = spawner.PromoteYardDog(&Put(2, 0, 0, {"Barky"}));
    ASSERT_TRUE(three);
    EXPECT_EQ(three->TraitKeywords(), std::vector<std::string>{"Barky"});
    EXPECT_EQ(spawner.PromoteYardDog(three, 7)->Size(), 7);
    EXPECT_FALSE(spawner.PromoteYardDog(&Put(13, 3, 0)));
    EXPECT_FALSE(spawner.PromoteYardDog(nullptr));
    match.Frame();
    EXPECT_EQ(Sizes(), (std::vector{7, 13}));

    // The yard is emptied over several steps, so the task is kept and asked until it is done.
    const Task<void> clearing = match.manager().DestroyRigidbodiesOneByOne();
    EXPECT_TRUE(match.WaitFor([&] { return clearing.IsDone(); }, 2));
    EXPECT_TRUE(Sizes().empty());
}
