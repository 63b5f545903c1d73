/*
 * Checks further tags in the same way: hold, cause an event, compare the changes. Two tables cover
 * merges and the other single events, and a third hangs pairs of tags in both orders to pin down
 * that each one sees the dog as the tags above it have left it. The remaining tests deal with
 * effects that take time, happen once in a hand, use up their tag or depend on chance. Several
 * raise the game event directly instead of playing up to it, and then let frames pass, since cards
 * and dogs often move later than the event. Where a loop tries several tags, each is sold before
 * the next so that they don't mix.
 */
#include <fmt/format.h>

#include "game/cards/CardDropZone.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/run/GoalManager.h"
#include "game/tags/TagTest.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Crated.h"
#include "support/Listening.h"

using namespace Scrumble;

using TagsQToZ = TagTest;

TEST_F(TagsQToZ, EachDoesWhatItSaysOfAMerge)
{
    // Merged takes a number of merges as its third argument: four for ToyFactory pay 4 times 40
    // points and 4 money, and the first and fourth dogs come out Miniature. SmallNMighty doubles
    // the 40 points of two 2s, but two 6s get the same 180 as under TopDogs or ScramKid. Teamwork
    // takes two Extra Good 5s up two sizes to 7, and one alone to the usual 6. The Whippets text
    // is built from the list of good traits, so a trait added there needs no change here.
    Play({
        {"RagsToRiches", "", Touched("A:Fleas", "Q"), "points +350, money +1, yard +K"},
        {"RagsToRiches", "", Touched("A", "Q"), "yard +A +Q"},
        {"RoyalParade", "", Merged("3:Royal", "3"), "points +180, money +1, yard +4"},
        {"ScramKid", "A 2 7", Merged("7:Cool", "7"), "points +240, money +3, yard -A -2 +8"},
        {"ScramKid", "A", Merged("6:Cool", "6"), "points +180, money +1, yard +7"},
        {"SmallNMighty", "", Merged("2", "2"), "points +80, money +1, yard +3"},
        {"SmallNMighty", "", Merged("6", "6"), "points +180, money +1, yard +7"},
        {"Sniffers", "", Merged("4", "4"), "points +80, money +1, yard +5:Friendly"},
        {"StormWarning", "9", Merged("3:Timid", "3:Stinky"), "yard 9>9:Timid,Stinky +4"},
        {"Teamwork", "", Merged("5:Extra_Good", "5:Extra_Good"), "points +240, money +1, yard +7"},
        {"Teamwork", "", Merged("5:Extra_Good", "5"), "points +240, money +1, yard +6"},
        {"TimelessEcho", "", Merged("3:Barky", "3"), "points +60, money +1, yard +4:Barky"},
        {"TopDogs", "2 9", Merged("7", "7"), "points +240, money +1, yard -2 +8"},
        {"TopDogs", "2", Merged("6", "6"), "points +180, money +1, yard +7"},
        {"ToyFactory", "", Merged("2", "2", 4), "points +160, money +4, yard +3:Miniature +3 +3 +3:Miniature"},
        {"VelcroDog", "", Merged("3:Timid", "3"), "points +60, money +1, hand +4:Fostered"},
        {"Whippets", "", Merged("9", "9"),
         fmt::format("points +380, money +1, yard +10:{}", fmt::join(Constants::Traits::GoodBehaviourKeys(), ","))},
        {"Yappers", "", Merged("A", "A"), "points +20, money +1, yard +2:Barky"},
        {"SprinklerSystem", "", Merged("2", "2"), "points +40, money +1, yard +3:Zoomy"},
        {"ShowingHole", "", Merged("4", "4"), "points +80, money +1, yard +5:Digs"},
    });
}

TEST_F(TagsQToZ, EachDoesWhatItSaysOfTheRest)
{
    // Raises the replay for the first dog of the yard without running one, so in the RelayRace row
    // it is the 8 that replays.
    const auto replayed = [this] {
        GameEvents::OnZoomyReplay(YardEntity::Dogs()[0]);
        match.Frame();
    };
    const auto opened = [this] {
        YardEntity::Dogs()[0]->TryGetTrait<Crated>()->ForceUnlocked();
        match.Frame();
        match.Frame();
    };
    // Sends just the event, so no penalty of the goal itself gets into the recorded changes.
    const auto missed = [this] {
        GameEvents::OnPunished();
        match.Advance(0.1);
    };
    const auto newHand = [this] {
        NewHand();
        match.Advance(0.1);
    };
    // Dogs taken by Squirrel come back some time after the shuffle. The last row, which doesn't
    // wait, sees them leave; the rows that use this also see them return.
    const auto shuffledAndLanded = [this] {
        Shuffle();
        match.Advance(1.1);
    };
    // Several rows mark a limit: Stay raises a sleeping 9 to 10 but no further, and StraightDog
    // ignores four sizes in a row. Others depend on the order of two tags. With Stay above
    // Squirrel the 5 is promoted before it is taken and returns as a 6; the other way round it is
    // gone when Stay looks and returns as a 5. In the same way Stay can raise the 7 of Meteor to 8
    // only when it hangs below.
    Play({
        {"RelayRace", "8 5 7 7:Cool", replayed, "yard -7, hand +7:Fostered"},
        {"RiseAndShine", "4:Sleepy 5", Shuffled(), "yard 4:Sleepy>4:Sleepy,Extra Good,Zoomy"},
        {"Shelter", "", Played(4, {"Fostered"}), "money +5, yard +4:Fostered, hand -4:Fostered"},
        {"SlipTheBars", "6:Crated 6 7", opened, "yard 6:Crated>6:Miniature 6>6:Miniature"},
        {"Smidge", "", Drawn(7, {"Miniature"}), "hand +7:Miniature +5:Fostered,Miniature"},
        {"SoBrave", "", Played(4, {"Timid"}), "points +100, yard +4:Timid, hand -4:Timid, deck +4:Timid"},
        {"Stay", "9:Sleepy 10:Sleepy 3", Shuffled(), "yard -9:Sleepy +10:Sleepy"},
        {"SummoningCircle", "3 3 4 3 4 4 4", newHand, "points +140, money +2, yard -3 -3 -4 -3 -4 -4 +4 +5"},
        {"SweetDreams", "", Drawn(7, {"Sleepy"}),
         "hand +7:Sleepy +7:Sleepy,Fostered,Extra Good +7:Sleepy,Fostered,Extra Good"},
        {"BornToLead SweetDreams", "", Drawn(10, {"Sleepy"}),
         "hand +10:Sleepy,Showdog,Extra Good +10:Sleepy,Fostered,Extra Good +10:Sleepy,Fostered,Extra Good"},
        {"TaxReturn", "", Shuffled(), "money +5"},
        {"Underachiever", "", missed, "money +20"},
        {"StraightDog", "A 2 2 3 4", Waited(), ""},
        {"Squirrel Stay", "5:Sleepy,Zoomy", shuffledAndLanded, "yard -5:Sleepy,Zoomy +5:Sleepy,Zoomy"},
        {"Stay Squirrel", "5:Sleepy,Zoomy", shuffledAndLanded, "yard -5:Sleepy,Zoomy +6:Sleepy,Zoomy"},
        {"Stay Meteor", "", Shuffled(), "yard +7:Sleepy"},
        {"Meteor Stay", "", Shuffled(), "yard +8:Sleepy"},
        {"Squirrel", "4:Zoomy 5 6:Zoomy,Fleas", Shuffled(), "yard -4:Zoomy -6:Zoomy,Fleas"},
    });
}

/// Whoever hangs below finds the new dog as those above have made it.
TEST_F(TagsQToZ, EachAnswersToAMergeInItsPlaceOnTheCollar)
{
    // Five merges of two Aces pay 5 times 20 points. The first four give a barking 2 in either
    // order, so the rows differ in the fifth dog alone.
    const std::string twos = "points +100, money +5, yard +2:Barky +2:Barky +2:Barky +2:Barky ";
    // Yappers lets a new 2 bark. Hanging below HopAndASkip it finds a 5 on the fifth merge and
    // does nothing; hanging above, it has already acted when the 2 becomes a 5. VelcroDog takes
    // the dog into the hand, so tags below it come too late: Teamwork no longer raises it, and
    // PrizedLineage no longer makes it a Showdog though its money is still paid.
    Play({
        {"HopAndASkip Yappers", "", Merged("A", "A", 5), twos + "+5"},
        {"Yappers HopAndASkip", "", Merged("A", "A", 5), twos + "+5:Barky"},
        {"Teamwork Yappers", "", Merged("A:Extra_Good", "A:Extra_Good"), "points +40, money +1, yard +3"},
        {"Yappers Teamwork", "", Merged("A:Extra_Good", "A:Extra_Good"), "points +40, money +1, yard +3:Barky"},
        {"VelcroDog PrizedLineage", "", Merged("3:Showdog", "3:Timid"), "points +60, money +3, hand +4:Fostered"},
        {"PrizedLineage VelcroDog", "", Merged("3:Showdog", "3:Timid"),
         "points +60, money +3, hand +4:Showdog,Fostered"},
        {"VelcroDog Teamwork", "", Merged("3:Timid,Extra_Good", "3:Extra_Good"),
         "points +120, money +1, hand +4:Fostered"},
        {"InsideMan VelcroDog NoBiggie", "", Merged("3:Timid,Cool", "3"), "points +60, money +1, hand +4:Fostered"},
        {"NoBiggie InsideMan VelcroDog", "", Merged("3:Timid,Cool", "3"),
         "points +60, money +1, hand +4:Cool,Fostered"},
    });
}

TEST_F(TagsQToZ, AStraightBecomesANine)
{
    Fill("A 2 2 3 4 5");
    Hold("StraightDog");
    match.Frame();
    // The straight from A to 5 uses one dog of each size, which leaves the second 2 behind.
    EXPECT_EQ(Sizes(), std::vector{2});
    const CardData& nine = *hand().cardsInHand.back()->Data();
    EXPECT_EQ(nine.Size(), 9);
    // The number of traits varies, so either four or five will do.
    EXPECT_THAT(nine.Behaviours().size(), testing::AllOf(testing::Ge(4u), testing::Le(5u)));
}

TEST_F(TagsQToZ, TheFirstDogOfAHandIsTired)
{
    Hold("Sit");
    // Two rounds show that the count starts afresh with a new hand: one Sleepy dog after the
    // first, two after the second, though four have come.
    for (int i = 0; i < 2; ++i) {
        Spawning::SpawnEntity(CardData::ForDog(12), Vector3{-3, 3});
        Spawning::SpawnEntity(CardData::ForDog(13), Vector3{3, 3});
        match.Frame();
        EXPECT_EQ(YardEntity::Dogs().With("Sleepy").size(), std::size_t(i + 1));
        NewHand();
    }
}

TEST_F(TagsQToZ, ThePackRunsWhenTheYardIsFull)
{
    Hold("Run");
    // Nine dogs are one short of a full yard, so nothing may change until the King arrives as the
    // tenth.
    const auto dogs = Fill("3:Pack 8:Pack A 2 4 5 6 7 9");
    match.Frame(0.1);
    EXPECT_TRUE(dogs[0]->mergeOverride.additionalTraits.empty());
    Spawning::SpawnEntity(CardData::ForDog(13), Vector3{0, 4});
    match.Frame(0.1);
    // The override decides what a merge of this dog would give, so the effect can be read without
    // merging it.
    EXPECT_EQ(dogs[0]->mergeOverride.additionalTraits, std::vector<std::string>{"Pack"});
}

TEST_F(TagsQToZ, TheLastStinkyCardIsPromotedTwice)
{
    Hold("SilentButDeadly");
    // Kept in a variable so that its size can be read wherever the card goes. The exchange below
    // moves the whole draw pile to the discards and leaves this card as the only one to draw.
    const CardDataPtr card = CardData::ForDog(5, {"Stinky"});
    // Of this hand only the first card is there before the shuffle.
    hand().DiscardPile = std::exchange(hand().DrawPile, {card});
    // An emptied hand is dealt anew, and the Stinky card comes first.
    while (hand().HandCount() > 0)
        hand().RemoveCardFromHand(hand().cardsInHand.back().Get());
    ASSERT_TRUE(match.WaitFor([this] { return hand().HandCount() == 3; }));
    EXPECT_EQ(card->Size(), 5);

    // Removes from the back, so the Stinky card at the front is the one that remains. Until now
    // other cards were beside it and it kept its 5; as the last one it goes up by two, and the tag
    // is used up.
    while (hand().HandCount() > 1)
        hand().RemoveCardFromHand(hand().cardsInHand.back().Get());
    match.Advance(2);
    EXPECT_EQ(card->Size(), 7);
    EXPECT_EQ(collar().HandCount(), 0);
}

TEST_F(TagsQToZ, ThreeOfAKindPayOnce)
{
    for (int i = 0; i < 3; ++i)
        hand().AddCardToHand(CardData::ForDog(11));
    match.Frame();
    // Drops the three Jacks from the record before the tag is held, so that what follows is its
    // doing.
    Changes();
    Hold("ThreeOfAHound");
    match.Advance(4);
    // Compares part of the text, because other cards may move during the wait.
    EXPECT_THAT(Changes(), testing::HasSubstr("points +1000, hand -J -J"));
}

TEST_F(TagsQToZ, AStarPupilCompletesTheGoal)
{
    Hold("DoubleOrNothing");  // which takes half of all bones
    Hold("StarPupil");
    int goals = 0;
    // Declared after the counter, so it is destroyed before the variable that its lambda refers
    // to.
    const Listening subscription = GameEvents::OnGoalCompleted.AddListener([&](int) { ++goals; });
    Spawning::SpawnEntity(CardData::ForDog(4, {"Extra Good"}), Vector3{0, 0});
    match.Advance(3);
    EXPECT_EQ(goals, 1);
    // Two tags were held, and one of them has used itself up.
    EXPECT_EQ(collar().HandCount(), 1);
}

TEST_F(TagsQToZ, ZoomyDogsLeaveTheFloor)
{
    Hold("SmellsLikeUpdog");
    const auto dogs = Fill("4:Zoomy 5:Zoomy,Fleas");
    // Both refs turn null once the dogs have left the yard.
    EXPECT_TRUE(match.WaitFor([&] { return !dogs[0] && !dogs[1]; }, 4));
}

TEST_F(TagsQToZ, TimidDogsFlyFromAnOverflow)
{
    Hold("SpinelessCowards");
    Overflow();
    // The second 4 differs only in lacking the trait, so it gives the height to compare with.
    const auto dogs = Fill("4:Timid 4");
    match.Advance(0.3);
    EXPECT_GT(dogs[0]->Object().Position().y, dogs[1]->Object().Position().y + 0.5f);
}

TEST_F(TagsQToZ, CratesOpenAfterOneHand)
{
    DogTag& tag = Hold("StrictOwner");
    // The rock is crated as well, which is why the check below goes through the entities and not
    // through the dogs.
    const auto entities = Fill("4:Crated Rock:Crated");
    match.Frame(0.1);
    NewHand();
    match.Frame();
    for (const Ref<YardEntity>& entity : entities)
        EXPECT_FALSE(entity->HasTrait("Crated"));
    Sell(tag);
}

TEST_F(TagsQToZ, SomeBringMoreCards)
{
    const auto trainer = [this] {
        Card& card = *hand().cardsInHand[0];
        const CardDataPtr old = card.Data();
        // Stands in for playing a trainer bone: a card already in hand gets the record of a bone
        // for the time of the event and then its own back, so the hand count moves by what the tag
        // adds and nothing else.
        card.data = std::make_shared<CardData>(5, "trainer_bone", "Bone", std::vector<std::string>{"Trainer", "Bone"});
        GameEvents::OnCardPlayed(&card);
        card.data = old;
        match.Frame();
    };
    const struct {
        const char* tag;
        std::function<void()> happens;
        // Expected gains in cards and points. The 60 of StrengthInNumbers are the ordinary pay for
        // two 3s, and its two cards match the two dogs with Fleas lying in the yard. Of the three
        // in SmeltItDealtIt one is the 6 put into the hand here; the other two have to be fetched.
        int cards, points;
    } cases[] = {
        {"TheVeryBest", trainer, 1, 0},
        {"ResponsibleOwner", trainer, 0, 50},
        {"StrengthInNumbers",
         [this] {
             Fill("5:Fleas 6:Fleas 7");
             Merge("3:Fleas", "3");
         },
         2, 60},
        {"SmeltItDealtIt",
         [this] {
             hand().AddCardToDraw(CardData::ForDog(4, {"Stinky"}));
             hand().AddCardToDiscard(CardData::ForDog(5, {"Stinky"}), nullptr);
             hand().AddCardToHand(CardData::ForDog(6, {"Stinky"}));
             Shuffle();
         },
         3, 0},
        {"Strays", [this] { Play(12, {"Cool"}); }, 1, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.tag);
        DogTag& tag = Hold(c.tag);
        // Read after the tag is held and before the event, so the difference belongs to the event.
        const int cards = hand().HandCount(), points = Total();
        c.happens();
        EXPECT_EQ(hand().HandCount(), cards + c.cards);
        EXPECT_EQ(Total(), points + c.points);
        Sell(tag);
        Clear();
    }
}

TEST_F(TagsQToZ, CoolCardsLearn)
{
    DogTag& smooth = Hold("Smooth");
    Draw(4, {"Cool"});
    // Cool itself and one trait learned on the draw.
    EXPECT_EQ(hand().cardsInHand.back()->Data()->Behaviours().size(), 2u);
    // The first of the last two.
    Draw(10, {"Cool", "Barky", "Friendly", "Digs", "Miniature", "Showdog", "Pack"});
    EXPECT_EQ(hand().cardsInHand.back()->Data()->Behaviours().back(), "Extra Good");
    Sell(smooth);
    Clear();
    Hold("TooCoolForSchool");
    int promoted = 0;
    for (int i = 0; i < 24; ++i) {
        // A new record every time, so that an earlier promotion can't be counted again.
        const CardDataPtr record = CardData::ForDog(4, {"Cool"});
        hand().AddCardToDraw(record);
        hand().DrawCard(record);
        match.Advance(1.7);
        promoted += record->Size() == 5;
        Clear();
    }
    // The promotion is a matter of chance, so it must happen in some of the 24 tries but not in
    // nearly all.
    EXPECT_THAT(promoted, testing::AllOf(testing::Ge(3), testing::Le(14)));
}

TEST_F(TagsQToZ, TheSmallestMovesToTheFarm)
{
    DogTag& tag = Hold("TheFarm");
    const std::size_t cards = player().Deck().size();
    const CardDataPtr smallest = Selection<CardDataPtr>(player().Deck()).Dogs().SmallestFirst()[0];
    GameEvents::OnPlayerDeckShuffle();
    GameEvents::OnPlayerDeckShuffle();  // while it is on its way, the next one follows
    // The card leaves the draw pile at once, while the deck is compared only after the wait.
    EXPECT_EQ(std::ranges::count(player().Draw(), smallest), 0);
    Sell(tag);
    match.Advance(2);
    // Two shuffles cost two cards, though the tag was sold while they were still moving.
    EXPECT_EQ(player().Deck().size(), cards - 2);
    EXPECT_EQ(std::ranges::count(player().Deck(), smallest), 0);

    Hold("TheFarm");
    const std::vector<CardDataPtr> deck = player().Deck();
    // The deck is down to cards - 2 by now, so this shuffles more often than there are old dogs
    // left and also covers what happens when the last one goes.
    for (std::size_t i = 0; i < cards; ++i) {
        GameEvents::OnPlayerDeckShuffle();
        match.Advance(2);
    }
    for (const CardDataPtr& dog : deck)
        EXPECT_EQ(std::ranges::count(player().Deck(), dog), 0) << "the last one, too";
    EXPECT_EQ(player().Deck().size(), 1u) << "a lost dog comes instead";
}

TEST_F(TagsQToZ, FriendlyDogsHavePuppies)
{
    Hold("ShouldveBeenFixed");
    Merge("9:Friendly", "9");
    const std::size_t aces = YardEntity::Dogs().Sized(1).With("Timid").size();
    // The number of puppies varies from one to five. The merged dog itself is a 10 and isn't
    // counted.
    EXPECT_THAT(aces, testing::AllOf(testing::Ge(1u), testing::Le(5u)));
}

TEST_F(TagsQToZ, ACoolMergeIsAGamble)
{
    DogTag& gambler = Hold("TheGambler");
    Merge("J:Cool", "J");
    ASSERT_EQ(YardEntity::Dogs().size(), 1u);
    // Two Jacks would normally give a Q, so 9 or less shows that the gamble replaced the size.
    EXPECT_LE(YardEntity::Dogs()[0]->Size(), 9);
    Sell(gambler);
    Hold("WheredYouGetThat");
    Merge("2:Cool", "2");
    // One is the tag that was held, the other the one that the merge brought.
    EXPECT_EQ(collar().HandCount(), 2);
}

TEST_F(TagsQToZ, ReplayedDogsLearnSomething)
{
    Hold("RaceAhead");
    const Ref<YardEntity> dog = Fill("4:Zoomy")[0];
    GameEvents::OnZoomyReplay(dog);
    // Zoomy and the one trait learned from the replay.
    EXPECT_EQ(dog->TraitKeywords().size(), 2u);
}

TEST_F(TagsQToZ, BarksAreStronger)
{
    // Expects a dog that has Barky; for any other there is no trait to read from.
    const auto force = [](const Ref<YardEntity>& dog) { return dog->TryGetTrait<Barky>()->barkAdditionalForce; };
    // Laid before Supersonic is held, so the first dog shows that barkers already in the yard are
    // strengthened too.
    const auto dogs = Fill("4:Barky 4");
    Hold("TimelessEcho");
    Hold("Supersonic");
    dogs[1]->AddTrait("Barky");
    EXPECT_EQ(force(dogs[0]), 5);
    EXPECT_EQ(force(dogs[1]), 0) << "it only learned it in the yard";
    EXPECT_EQ(force(Fill("7:Barky")[0]), 5);
    Merge("8:Barky", "8");
    // TimelessEcho is needed here: it passes Barky on to the 9, and a dog born of a merge with the
    // trait counts as arriving with it.
    EXPECT_EQ(force(YardEntity::Dogs().Sized(9).Random()), 5);
}

TEST_F(TagsQToZ, DigsOutlivesAMerge)
{
    Hold("ThroughTheWorld");
    Merge("3:Digs", "3");
    // An ordinary merge drops such traits, as a Timid 3 and a Stinky 3 give a bare 4 in the
    // StormWarning row.
    EXPECT_EQ(YardEntity::Dogs().Sized(4).With("Digs").size(), 1u);
}
