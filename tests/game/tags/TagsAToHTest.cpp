/*
 * Checks tags mostly by tables: a row names the tags to hold, the dogs already in the yard, the
 * step to take and the changes it must bring. Steps are functions, built by helpers such as
 * Merged() and Played() or by lambdas of the test, and they run only when Play() comes to their
 * row. Effects that a line of changes can't show, such as jump speed, shuffles or what a Pack
 * looks for, have tests of their own below. Where two tags are held, their order is part of the
 * case.
 */
#include "game/rules/disciplines/Rock.h"
#include "game/run/GoalManager.h"
#include "game/tags/TagTest.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Friendly.h"
#include "game/yard/traits/Pack.h"
#include "support/Listening.h"

using namespace Scrumble;

using TagsAToH = TagTest;

TEST_F(TagsAToH, EachDoesWhatItSaysOfAMerge)
{
    // Many rows come in pairs, one where the tag acts and one where it doesn't. Two 4s bring 80
    // points under BiggerNBetter, which leaves them alone, but 180 under EvenMore, which adds 100.
    // Two 5s bring 120 in the Fart rows and twice that, 240, under BiggerNBetter.
    Play({
        {"ACentreForAnts", "", Merged("3:Miniature", "3"), "points +60, money +1, yard +4:Miniature"},
        {"AcesHigh", "", Merged("A", "A"), "points +200, money +1, yard +2"},
        {"AcesHigh", "", Merged("2", "2"), "points +40, money +1, yard +3"},
        {"AllNaturale", "", Merged("2", "2"), "points +40, money +2, yard +3"},
        {"AllNaturale", "", Merged("2:Cool", "2"), "points +40, money +1, yard +3"},
        {"BiggerNBetter", "", Merged("5", "5"), "points +240, money +1, yard +6"},
        {"BiggerNBetter", "", Merged("4", "4"), "points +80, money +1, yard +5"},
        {"EndlessJoy", "", Merged("2:Friendly", "2"), "points +40, money +1, yard +3:Friendly"},
        {"EvenMore", "", Merged("4", "4"), "points +180, money +1, yard +5"},
        {"EvenMore", "", Merged("7", "7"), "points +240, money +1, yard +8"},
        {"Fart", "",
         [this] {
             Merged("5", "5")();
             // The three cards don't all come at once, so they need this half second. A 6 that is
             // already in the yard keeps them away, as the third Fart row shows.
             match.Advance(0.5);
         },
         "points +120, money +1, yard +6, hand +6:Stinky +6:Stinky +6:Stinky"},
        {"Fart", "",
         [this] {
             Merged("5", "5")();
             // Sold() builds the step and the second pair of brackets runs it. With the tag gone
             // right after the merge, only one of the three cards still comes. The 6 money are 1
             // for the merge and 5 for the sale.
             Sold()();
             match.Advance(0.5);
         },
         "points +120, money +6, yard +6, hand +6:Stinky, collar -Fart"},
        {"Fart", "6", Merged("5", "5"), "points +120, money +1, yard +6"},
        {"FilthyRich", "", Merged("2:Stinky", "2:Stinky"), "money +10, yard +3"},
        {"FilthyRich", "", Merged("2", "2"), "points +40, yard +3"},
        {"FriendlyFolds", "3 4", Waited(), "yard 3>3:Friendly"},
        {"FriendlyFolds", "", Merged("2", "2"), "points +40, money +1, yard +3:Friendly"},
        {"FriendlyFolds", "2", Promoted(), "yard -2 +3:Friendly"},
        {"HighAndLow", "", Touched("4:Miniature", "9:Royal"), "points +230, money +1, yard +10"},
        {"HighAndLow", "", Touched("4:Miniature", "9"), "yard +4:Miniature +9"},
        {"HopAndASkip", "", Merged("A", "A", 5), "points +100, money +5, yard +2 +2 +2 +2 +5"},
        {"HotPotato", "", Merged("3", "3"), "points +60, money +1, yard +4:Zoomy"},
        {"BadInfluence", "", Touched("9:Friendly", "3:Fleas"), "points +220, money +1, yard +10"},
        {"BadInfluence", "", Touched("9", "3:Fleas"), "yard +9 +3:Fleas"},
    });
}

TEST_F(TagsAToH, EachDoesWhatItSaysOfCards)
{
    // The rows also mark the limits of an effect. DryOff uses up one of three equal traits to turn
    // a 4 into a 5, but two different traits stay as they are. Flush takes five Cool dogs and
    // leaves the 7, while four Cool dogs are too few. HourOfNeed does nothing here, because its
    // effect belongs to the last hand, which has a test of its own.
    Play({
        {"AllFluff", "2 3 4 5:Friendly", Played(7, {"Timid"}),
         "yard 2>2:Friendly 3>3:Friendly 4>4:Friendly +7:Timid, hand -7:Timid, deck +7:Timid"},
        {"BestFriends", "4 4 5", Played(4, {"Friendly"}),
         "yard 4>4:Friendly 4>4:Friendly +4:Friendly, hand -4:Friendly, deck +4:Friendly"},
        {"DryOff", "", Drawn(4, {"Cool", "Cool", "Cool"}), "hand +5:Cool,Cool"},
        {"DryOff", "", Drawn(4, {"Cool", "Timid"}), "hand +4:Cool,Timid"},
        {"Fact", "2", Waited(), "yard 2>2:Extra Good"},
        {"Fact", "", Played(7, {}), "yard +7:Extra Good, hand -7, deck +7"},
        {"GoodBehaviour", "", Played(7, {"Timid", "Fleas"}),
         "points +50, yard +7:Timid,Fleas, hand -7:Timid,Fleas, deck +7:Timid,Fleas"},
        {"HourOfNeed", "", Played(7, {}), "yard +7, hand -7, deck +7"},
        {"Acepocalypse", "A 2:Cool 9 10", Sold(), "money +20, yard -2:Cool -9 +A:Cool +A, collar -Acepocalypse"},
        {"Antihero", "2 8:Cool 3", Sold(), "money +20, hand +8:Cool,Stinky, collar -Antihero"},
        {"Flush", "2:Cool 3:Cool 4:Cool 5:Cool 6:Cool 7", Shuffled(), "yard -2:Cool -3:Cool -4:Cool -5:Cool -6:Cool"},
        {"Flush", "2:Cool 3:Cool 4:Cool 5:Cool 6 7", Shuffled(), ""},
    });
}

TEST_F(TagsAToH, EachDoesWhatItSaysOfTraits)
{
    // The bark is called directly, so the rows needn't wait for the dog to do it. The barking 5
    // itself doesn't appear among the expected changes.
    const auto barked = [this] {
        Fill("5:Barky")[0]->TryGetTrait<Barky>()->BarkOverride();
        match.Frame();
    };
    const auto replayed = [this](const char* dog) {
        // Copies the pointer, because the step runs after replayed() has returned and its
        // parameter is gone.
        return [=, this] {
            GameEvents::OnZoomyReplay(Fill(dog)[0]);
            match.Frame();
        };
    };
    // BigBen promotes the royal 9 but neither the plain 9 nor the royal 10. Held together with
    // DogBreath, one bark has to do both: the royal 8 becomes a 9 and this 9 has the fleas.
    Play({
        {"AfterImage", "", replayed("4:Zoomy"), "hand +4:Zoomy,Fostered"},
        {"FalseStart", "", replayed("4:Zoomy"), "points +100"},
        {"Hyperdrive", "", replayed("4:Zoomy"), "yard -4:Zoomy +5:Zoomy"},
        {"BigBen", "9:Royal 9 10:Royal", barked, "yard -9:Royal +10:Royal"},
        {"DogBreath", "2 3", barked, "yard 2>2:Fleas 3>3:Fleas"},
        {"BigBen DogBreath", "8:Royal", barked, "yard -8:Royal +9:Royal,Fleas"},
        {"GrowOld", "3:Friendly 10:Friendly", Waited(5.1), "yard -3:Friendly +4:Sleepy"},
    });
}

TEST_F(TagsAToH, OthersOfThePackAreChosenBySize)
{
    Hold("DynamicDuo");
    Play(7, {"Pack"});
    // A card that is played with the trait looks for its own size, 7. The dog further down gets
    // the trait only in the yard and keeps the general filter.
    EXPECT_EQ(YardEntity::Dogs().With("Pack")[0]->TryGetTrait<Pack>()->SearchFilter, "7");
    Clear();
    Fill("7")[0]->AddTrait("Pack");
    match.Advance(0.1);
    EXPECT_EQ(YardEntity::Dogs().With("Pack")[0]->TryGetTrait<Pack>()->SearchFilter, "dog") << "it didn't come with it";
}

TEST_F(TagsAToH, ALargeOneOfThePackShufflesTheDeck)
{
    Hold("Alpha");
    Pack& pack = *Fill("3:Pack")[0]->TryGetTrait<Pack>();
    pack.triggered = true;  // brings nobody by itself
    int shuffles = 0;
    const Listening subscription = GameEvents::OnPlayerDeckShuffle.Add([&] { ++shuffles; });
    // The counter isn't reset between the two dogs: the 7 must leave it at 0 and the 8 must raise
    // it to 1, which is size - 7 in both rounds.
    for (const int size : {7, 8}) {
        Spawning::SpawnEntity(CardData::ForDog(size), &pack, Vector3{0, 3});
        match.Advance(0.3);
        EXPECT_EQ(shuffles, size - 7);
    }
}

TEST_F(TagsAToH, FriendlyDogsJumpTwiceAsHighWhileItHangsThere)
{
    const auto jump = [this] {
        const Ref<YardEntity> dog = Fill("5:Friendly 5")[0];
        match.Advance(1);
        // Without a cooldown the dog jumps within the next tenth of a second, so the wait catches
        // the start of the jump, when the speed says most about its force.
        dog->TryGetTrait<Friendly>()->jumpCooldown = 0;
        EXPECT_TRUE(match.WaitFor([&] { return dog->Body()->Velocity().y > 1; }, 0.1));
        const float speed = dog->Body()->Velocity().y;
        Clear();
        return speed;
    };
    const float usual = jump();
    DogTag& tag = Hold("Excitable");
    // Speed is read from a moving body and needs some tolerance. The force itself is compared
    // below without one.
    EXPECT_NEAR(jump(), 2 * usual, 0.3f);
    Sell(tag);
    EXPECT_NEAR(jump(), usual, 0.3f);

    // This dog is in the yard before the tag comes, so its force has to be changed by Hold() and
    // put back by the sale, with no frame in between.
    auto& old = *Fill("5:Friendly")[0]->TryGetTrait<Friendly>();
    match.Frame();
    const float before = old.jumpForce;
    DogTag& second = Hold("Excitable");
    EXPECT_FLOAT_EQ(old.jumpForce, 2 * before);
    Sell(second);
    EXPECT_FLOAT_EQ(old.jumpForce, 8);
}

TEST_F(TagsAToH, FosteredCardsComeBack)
{
    for (const char* name : {"Adopter", "ForeverHome"}) {
        SCOPED_TRACE(name);
        DogTag& tag = Hold(name);
        const std::size_t cards = player().Deck().size();
        for (int i = 0; i < 2; ++i) {
            Play(4, {"Fostered"});
            match.Advance(2);
        }
        const auto fours = Selection<CardDataPtr>(player().Deck()).Sized(4).size();
        // Two fostered 4s are played under each tag. Adopter, picked out by its first letter,
        // leaves one more card in the deck and ForeverHome leaves two.
        EXPECT_EQ(player().Deck().size(), cards + (name[0] == 'A' ? 1 : 2)) << fours;
        Sell(tag);
        Clear();
    }
}

TEST_F(TagsAToH, ASixMakesTheFirstOneItTouchesSmall)
{
    Hold("HopOnPop");
    const Ref<YardEntity> below = Fill("2")[0];
    below->CollideOverride = true;
    // Starts two units above the 2 and falls onto it. The check right after this shows that the
    // change comes with the touch and not with the spawn.
    const Ref<YardEntity> six =
        Spawning::SpawnEntity(CardData::ForDog(6), &player(), below->Object().Position() + Vector3{0, 2});
    EXPECT_FALSE(below->HasTrait("Miniature"));
    EXPECT_TRUE(match.WaitFor([&] { return below->HasTrait("Miniature"); }, 3));
    EXPECT_FALSE(six->HasTrait("Miniature"));
}

TEST_F(TagsAToH, AMergeOfAStinkyDogPromotesOneOfTheCards)
{
    Hold("HighFibreDiet");
    // The pointers are kept so that both cards can be read after the merge. The 4 grows to 5,
    // while the 10 is passed over.
    const CardDataPtr stinky = CardData::ForDog(4, {"Stinky"}), large = CardData::ForDog(10, {"Stinky"});
    hand().AddCardToDraw(stinky);
    hand().AddCardToDraw(large);
    Merge("2:Stinky", "2");
    match.Advance(3);
    EXPECT_EQ(stinky->Size(), 5);
    EXPECT_EQ(large->Size(), 10);
}

TEST_F(TagsAToH, TheLastHandIsStronger)
{
    Hold("HourOfNeed");
    // No hands are left after this one, which is what sets this apart from the HourOfNeed row
    // above, where the 7 gains no traits.
    GoalManager::Instance()->HandsRemaining = 0;
    Play(7, {});
    EXPECT_EQ(Changes(), "yard +7:Extra Good,Miniature, hand -7, deck +7");
}

TEST_F(TagsAToH, ABadCardOfANewHandIsPaidForIfATagAboveBribeBringsIt)
{
    const auto drawsABadCard = [this] {
        GoalManager::Instance()->HandsRemaining = 1;
        // With the pile emptied first, the crated 4 is the card that the new hand draws.
        hand().DrawPile.clear();
        hand().AddCardToDraw(CardData::ForDog(4, {"Crated"}));
        Changes();
        NewHand();
        match.Advance(3);
    };
    // The names are held in the order written. LastChance above Bribe draws the crated card in
    // time to be paid for; below it, the card comes too late and stays in the hand.
    Play({
        {"LastChance Bribe", "", drawsABadCard, "points +100, money +5"},
        {"Bribe LastChance", "", drawsABadCard, "hand +4:Crated, deck -4:Crated"},
        {"Outlaw Bribe", "6", drawsABadCard, "points +100, money +5, deck +6:Fostered,Crated"},
    });
}

TEST_F(TagsAToH, TimidDogsAreTheWayOutOfAnOverflow)
{
    DogTag& huddle = Hold("Huddle");
    const YardEntity& dog = Overflow();
    match.Frame();
    match.Frame();
    EXPECT_EQ(dog.mergeOverride.additionalTraits, std::vector<std::string>{"Timid"});
    Sell(huddle);
    // The extra trait has to go with the sale itself, as no frame passes before this check.
    EXPECT_TRUE(dog.mergeOverride.additionalTraits.empty());

    Hold("EverythingsFine");
    match.Advance(7);
    EXPECT_FALSE(match.runtime.world.Find<DogOverflowingZone>()->WarningActive) << "one may rest there";
    EXPECT_FALSE(Instance().GameOver());
}

TEST_F(TagsAToH, DiggingFindsMore)
{
    DogTag& tag = Hold("Archeologist");
    hand().AddCardToDraw(CardData::ForDog(12));
    hand().AddCardToDraw(CardData::ForDog(3));
    GameEvents::OnDigCalled({});
    match.Frame();
    EXPECT_THAT(Changes(), testing::HasSubstr("hand +Q:Fostered"));
    Sell(tag);
}

TEST_F(TagsAToH, TimidDogsInTheAirArePromoted)
{
    Hold("Acrobat");
    const Ref<YardEntity> dog = Fill("9:Timid")[0];
    // Puts the dog back into the air before each frame so that it never comes to rest. The loop
    // ends with the promotion, when the Ref turns false, and after 200 frames at the latest.
    for (int i = 0; dog && i < 200; ++i) {
        dog->Object().SetPosition({0, 2});
        match.Frame();
    }
    EXPECT_FALSE(dog);
    EXPECT_EQ(Changes(), "yard -9:Timid +10:Timid");
}

TEST_F(TagsAToH, ARoyalCardBlessesTheHand)
{
    Hold("DivineRight");
    Draw(4, {"Royal"});
    const auto dogs = Selection<Ref<Card>>(hand().cardsInHand).Dogs();
    EXPECT_EQ(dogs.With("Extra Good").size(), dogs.size());
}
