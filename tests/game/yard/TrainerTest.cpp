/*
 * Drops trainer items onto dogs and checks what they do to the traits, or, for the leash, to the
 * player's hand. An item is itself an entity in the yard and is counted by Sizes until it is used
 * up, which is how the tests know when it has worked.
 */
#include "game/cards/Card.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/run/Player.h"
#include "game/yard/YardTest.h"
#include "game/yard/items/Leish.h"
#include "game/yard/traits/Barky.h"

using namespace Scrumble;

namespace {

class TrainerTest : public YardTest {
protected:
    /// Drops the item onto a dog, and waits until it is used up.
    Dog& Use(const std::string& body, const Traits& traits)
    {
        // The dog is laid first, at the spot where Drop puts the item. Two entities are then
        // listed, and a count of one means that the item is gone.
        Dog& dog = Lay(6, 0, traits);
        Drop(body);
        EXPECT_TRUE(match.WaitFor([] { return Sizes().size() == 1; }, 3)) << body;
        return dog;
    }
    static void Drop(const std::string& body)
    {
        // A failed ASSERT leaves only this function; the calling test goes on. It also needs a
        // function that returns void.
        ASSERT_TRUE(Spawning::SpawnEntity(std::make_shared<CardData>(9, "", body, Traits{"Trainer"}), Vector3{0, 0}));
    }
    static const Traits& TraitsOf(const Dog& dog) { return dog.EntityData()->Behaviours(); }
};

}  // namespace

TEST_F(TrainerTest, GivesOrTakesTraits)
{
    // An item may add a trait after those already there, leave a trait it would double as it is,
    // or take several: Shampoo turns Fleas, Barky and Stinky into Barky.
    const struct {
        const char* body;
        Traits before, after;
    } cases[] = {
        {"Bone", {}, {"Digs"}},         {"Cheese", {"Barky"}, {"Barky", "Friendly"}},
        {"Stick", {}, {"Zoomy"}},       {"Treat", {"Extra Good"}, {"Extra Good"}},
        {"Trimmer", {}, {"Miniature"}}, {"Trophy", {}, {"Showdog"}},
        {"Doorbell", {}, {"Barky"}},    {"Shampoo", {"Fleas", "Barky", "Stinky"}, {"Barky"}},
    };
    for (const auto& item : cases) {
        SCOPED_TRACE(item.body);
        Dog& dog = Use(item.body, item.before);
        EXPECT_EQ(TraitsOf(dog), item.after);
        EXPECT_TRUE(Constants::GetComponent(item.body)) << "cards can't carry it";
        // Use waits for a single entity, so the yard has to be empty before the next case.
        dog.Object().Destroy();
        match.Frame();
    }
}

TEST_F(TrainerTest, ALeashTakesTheDogBackToTheHand)
{
    // The hand is dealt over time. Counting before all three cards are there would make the
    // fourth, the returned dog, impossible to tell.
    ASSERT_TRUE(match.WaitFor([this] { return match.player().HandCount() == 3; }));
    match.Advance(2);
    Lay(6, 0, {"Barky", "Stinky"});
    const Switch::Holder shortLeash = Leish::ShortLeashActive.Hold();
    Drop("Leish");
    EXPECT_TRUE(match.WaitFor([] { return Sizes().empty(); }, 3));
    ASSERT_EQ(match.player().HandCount(), 4);
    const CardDataPtr card = match.player().Hand().back()->Data();
    EXPECT_EQ(card->Size(), 6);
    EXPECT_EQ(card->Behaviours(), (Traits{"Barky", "Fostered"}));
}

TEST_F(TrainerTest, WaitsForADogAndCanBeBlocked)
{
    Drop("Treat");
    match.Advance(2);
    EXPECT_EQ(Sizes().size(), 1u);
    // Blocked before a dog arrives. The treat is still used up, but the dog gets nothing from it.
    const Switch::Holder blocked = Trainer::BlockTrainers.Hold();
    const Dog& dog = Put(6, 0, 0);
    match.Advance(2);
    EXPECT_EQ(Sizes(), std::vector{6});
    EXPECT_TRUE(TraitsOf(dog).empty());
}
