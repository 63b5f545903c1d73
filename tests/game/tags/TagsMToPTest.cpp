/*
 * Checks one tag after another by holding it, causing one event and comparing what changed in
 * yard, hand, deck, points and money. Effects that follow from a single action are rows of the
 * first table, while those that need positions, waiting, counting or a second tag have tests of
 * their own. In the texts "+" marks what arrives, "-" what leaves, and "a>b" a dog that changes
 * where it lies. Tags act in the order in which they are held, and the tests with two tags rely on
 * it. Refs to dogs turn null once the dog is gone, which several tests use to detect a merge.
 */
#include "game/cards/CardDropZone.h"
#include "game/tags/TagTest.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Crated.h"
#include "game/yard/traits/Pack.h"

using namespace Scrumble;

using TagsMToP = TagTest;

TEST_F(TagsMToP, EachDoesWhatItSays)
{
    const auto newHand = [this] { NewHand(); };
    const auto goal = [this] {
        GameEvents::OnGoalCompleted(100);
        match.Advance(0.1);
    };
    const auto opened = [this] {
        // Opens the first dog of the yard, so a row that uses this must list the crated dog first.
        YardEntity::Dogs()[0]->TryGetTrait<Crated>()->ForceUnlocked();
        match.Frame();
        match.Frame();
    };
    // The underscore in "Extra_Good" stands for a space, because spaces separate the dogs of a
    // yard. Many tags have a second row that just misses their condition: 3 and 7 make ten for
    // Mathmatician and merge, while 3 and 6 stay apart. OddTimes doubles the 60 points of two 3s
    // to 120 and leaves the 80 of two 4s alone. MiddleGround takes the 5 out of 2 5 9, and the
    // upper of the two middle dogs, the 7, out of 2 5 7 9.
    Play({
        {"ManyHands", "3:Fleas 9:Fleas 5", Shuffled(),
         "yard -3:Fleas -9:Fleas, hand +9:Fleas,Fostered +3:Fleas,Fostered"},
        {"Mathmatician", "", Touched("3:Showdog", "7"), "points +150, money +3, yard +8"},
        {"Mathmatician", "", Touched("3:Showdog", "6"), "yard +3:Showdog +6"},
        {"Meteor", "", Shuffled(), "yard +7:Sleepy"},
        {"Microscope", "3:Fleas 4", Shuffled(), "yard 3:Fleas>3:Miniature"},
        {"MiddleGround", "2 5 9", Shuffled(), "hand +5:Fostered"},
        {"MiddleGround", "2 5:Cool 7:Cool 9", Shuffled(), "hand +7:Cool,Fostered"},
        {"MobBoss", "2:Cool 5:Cool 3", Merged("4:Cool", "4"), "points +80, money +1, yard -2:Cool +5 +3:Cool"},
        {"MobBoss", "2:Cool", Merged("4", "4"), "points +80, money +1, yard +5"},
        {"Monarch", "2 3", Played(7, {"Royal"}),
         "yard 2>2:Miniature 3>3:Miniature +7:Royal, hand -7:Royal, deck +7:Royal"},
        {"NewDogNewTrick", "A:Extra_Good 5:Extra_Good 7:Extra_Good 4", goal,
         "yard -A:Extra Good -5:Extra Good +6:Extra Good +6:Extra Good"},
        {"NoBiggie", "", Merged("3:Cool", "3"), "points +60, money +1, yard +4:Cool"},
        {"OddTimes", "", Merged("3", "3"), "points +120, money +1, yard +4"},
        {"OddTimes", "", Merged("4", "4"), "points +80, money +1, yard +5"},
        {"Outlaw", "4:Cool", newHand, "hand +4:Cool,Fostered,Crated"},
        {"PassingGrade", "5:Crated", opened, "yard -5:Crated +6"},
        {"PassingGrade", "", Merged("4:Crated", "4:Crated"), "points +80, money +1, yard +6"},
        {"PassingGrade", "", Played(5, {"Crated", "Fleas"}),
         "yard +6:Fleas, hand -5:Crated,Fleas, deck +5:Crated,Fleas"},
        {"Patience", "5:Crated", opened, "yard 5:Crated>5:Extra Good,Friendly"},
        {"Pennies", "", Merged("A", "A"), "points +20, money +2, yard +2"},
        {"Pesticide", "", Drawn(4, {"Fleas", "Cool"}), "hand +4:Cool,Extra Good"},
        {"Outbreak Pesticide", "", Drawn(4, {"Cool"}), "hand +4:Cool,Fleas"},
        {"Poochy", "4:Timid 5:Barky", Waited(), "yard 4:Timid>4:Timid,Cool"},
        {"Princelings", "", Touched("A", "2"), "points +30, money +1, yard +3"},
        {"Princelings", "A", Waited(), "yard A>A:Royal"},
        {"PrizedLineage", "", Merged("3:Showdog", "3"), "points +60, money +3, yard +4:Showdog"},
        {"PrizedWeiners", "4 5", Waited(), "yard 4>4:Showdog"},
        {"Protest", "5:Crated 4", Waited(), "yard 5:Crated>5:Crated,Barky"},
        {"Puppies", "3 4", Waited(), "yard 3>3:Miniature"},
        {"QuantumTunnelling", "", Merged("3:Zoomy", "3"), "points +60, money +1, yard +4:Zoomy"},
    });
}

TEST_F(TagsMToP, PatienceRewardsTheNeighboursToo)
{
    Hold("SlipTheBars");  // changes the dog first
    Hold("Patience");
    const Ref<YardEntity> crated = &Lay(5, -0.5f, {"Crated"});
    const Ref<YardEntity> beside = &Lay(9, 1);
    const Ref<YardEntity> far = &Lay(3, 3);
    // Opening the crate before the dogs have settled against each other would find no neighbour to
    // reward. The 3 lies too far off to be counted.
    ASSERT_TRUE(match.WaitFor([&] { return Crated::TouchingDogs(*crated).size() == 1; }));
    crated->TryGetTrait<Crated>()->ForceUnlocked();
    match.Advance(0.1);
    // The order of the traits matters here: Miniature comes from SlipTheBars, which was held
    // first, and the other two from Patience.
    EXPECT_THAT(crated->TraitKeywords(), testing::ElementsAre("Miniature", "Extra Good", "Friendly"));
    EXPECT_THAT(beside->TraitKeywords(), testing::ElementsAre("Extra Good", "Friendly"));
    EXPECT_TRUE(far->TraitKeywords().empty());
}

TEST_F(TagsMToP, NoBiggieMakesAllThatComeOutOfAMergeCool)
{
    Hold("ShouldveBeenFixed");  // puts Aces beside the new dog
    Hold("NoBiggie");
    Merge("4:Cool,Friendly", "4");
    const Selection<Ref<YardEntity>> dogs = YardEntity::Dogs();
    // Without this the next check would also pass if the merge had left just one Cool dog and no
    // Aces.
    EXPECT_GT(dogs.size(), 1u);
    EXPECT_EQ(dogs.With("Cool").size(), dogs.size());
}

TEST_F(TagsMToP, TheNinthDogOfAHandCausesAMudslide)
{
    // The 3 with Digs is the one to be promoted. The plain 4 is there so that size alone can't
    // pass for a promotion.
    Fill("3:Digs 4");
    DogTag& tag = Hold("Mudslide");
    for (int i = 0; i < 12; ++i) {
        // Read before the spawn, so the text shows how many dogs came earlier, and it stops at 9.
        EXPECT_THAT(tag.Description(), testing::HasSubstr(std::to_string(std::min(i, 9))));
        // Kings dropped from far up and 3 apart keep clear of the yard while they are counted.
        Spawning::SpawnEntity(CardData::ForDog(13), Vector3{-4, 30 + 3.0f * float(i)});
        match.Frame();
        match.Frame();
        const bool isPromoted = !YardEntity::Dogs().Sized(4).With("Digs").empty();
        // The index starts at 0, so 8 is the ninth dog.
        EXPECT_EQ(isPromoted, i >= 8) << i;
    }
    EXPECT_TRUE(YardEntity::Dogs().Sized(5).empty()) << "once in a hand";
}

TEST_F(TagsMToP, AnOverflowMakesEverybodyRun)
{
    Hold("MassHysteria");
    // The dog is fetched before the tag has had a frame to act; one frame later it must be Zoomy,
    // and soon after the tag has used itself up.
    const Ref<YardEntity> dog = &Overflow();
    match.Frame();
    EXPECT_TRUE(dog->HasTrait("Zoomy"));
    match.Advance(2);
    EXPECT_EQ(collar().HandCount(), 0);
}

TEST_F(TagsMToP, PairsLeaveTheHandOneSizeLarger)
{
    while (hand().HandCount() > 0)
        hand().RemoveCardFromHand(hand().cardsInHand.back().Get());
    // Holds on to the records themselves, so that their sizes can still be read once the cards
    // have left the hand.
    std::vector<CardDataPtr> cards;
    for (const int size : {4, 4, 4, 7, 7, 13, 13})
        cards.push_back(CardData::ForDog(size));
    for (const CardDataPtr& card : cards)
        hand().AddCardToHand(card);
    DogTag& tag = Hold("PairOfPups");
    match.Advance(0.3);
    // Sold long before the result is read, so the promotion has to finish without its tag.
    Sell(tag);
    match.Advance(3);
    std::vector<int> sizes;
    for (const CardDataPtr& card : cards)
        sizes.push_back(card->Size());
    // Of three 4s two form the pair and the third stays as it was. The 7s become 8s, and two Kings
    // have no larger size to go to.
    EXPECT_EQ(sizes, (std::vector{5, 5, 4, 8, 8, 13, 13}));
    for (const Ref<Card>& card : hand().cardsInHand)
        EXPECT_FALSE(card->Data() == cards[0] || card->Data() == cards[4]);
}

TEST_F(TagsMToP, SleepyDogsWakeUpInTheDeck)
{
    Hold("MrSandman");
    Fill("Q:Sleepy 5");
    const std::size_t cards = player().Deck().size();
    Shuffle();
    match.Advance(3);
    EXPECT_EQ(YardEntity::Dogs().size(), 1u);
    // The sleeping Q has left the yard and become a new card one size larger, 12 to 13, still
    // Sleepy. The awake 5 stays.
    EXPECT_EQ(player().Deck().size(), cards + 1);
    EXPECT_EQ(Selection<CardDataPtr>(player().Deck()).Sized(13).With("Sleepy").size(), 1u);
}

TEST_F(TagsMToP, NinesPromoteACardOfTheDeck)
{
    DogTag& tag = Hold("OverK9000");
    // Which card gets promoted is not known beforehand, so the sizes of the whole deck are added
    // up. Cards with a size below zero count as nothing.
    const auto sum = [this] {
        int total = 0;
        for (const CardDataPtr& card : player().Deck())
            total += std::max(card->Size(), 0);
        return total;
    };
    const int before = sum();
    Merge("9", "9");
    match.Advance(3);
    EXPECT_EQ(sum(), before + 1);
    Sell(tag);
}

TEST_F(TagsMToP, TheDrawPilePaysForItsDogs)
{
    Hold("PackStrong");
    // Counted before the new hand, which draws from this very pile. Each dog is worth 20 points.
    const int dogs = int(Selection<CardDataPtr>(hand().DrawPile).Dogs().size());
    NewHand();
    EXPECT_EQ(Changes(), "points +" + std::to_string(20 * dogs));
}

TEST_F(TagsMToP, OthersOfThePackAreExtraGood)
{
    Hold("PopularFriend");
    Pack& pack = *Fill("3:Pack")[0]->TryGetTrait<Pack>();
    pack.triggered = true;  // brings nobody by itself
    // Passing the pack as the source makes the 7 one of its own. The 8 is spawned without it and
    // must stay plain.
    Spawning::SpawnEntity(CardData::ForDog(7), &pack, Vector3{0, 3});
    Spawning::SpawnEntity(CardData::ForDog(8), Vector3{2, 3});
    match.Frame();
    EXPECT_EQ(Changes(), "yard +7:Extra Good +8");

    Hold("LittleLitter");
    Spawning::SpawnEntity(CardData::ForDog(9, {"Pack"}), Vector3{0, 3});
    match.Advance(2);
    EXPECT_EQ(YardEntity::Dogs().With("Fleas").Without("Extra Good").size(), 3u) << "the other tag brings them";
}

TEST_F(TagsMToP, CratedDogsMergeWithWhomTheyTouch)
{
    Hold("OrganisedPlay");
    const auto dogs = Fill("3:Crated 9:Crated");
    // Puts the two 1.2 apart so that they touch; crated dogs of different sizes would otherwise
    // just lie there.
    dogs[1]->Object().SetPosition(dogs[0]->Object().Position() + Vector3{1.2f, 0});
    EXPECT_TRUE(match.WaitFor([&] { return !dogs[0]; }, 3));
    // The merged dog is one size above the larger: 9 gives 10.
    EXPECT_EQ(Sizes(), std::vector{10});

    Clear();
    const auto three = Fill("8:Crated 3:Crated 5:Crated,Fleas");
    three[0]->Object().SetPosition({0, 0});
    three[1]->Object().SetPosition({0.9f, 0});
    three[2]->Object().SetPosition({0.4f, 0.8f});
    match.Advance(0.2);
    // All three are in reach, so the sizes tell which pair merged: 8 with 3 leaves 5 and 9, 8 with
    // 5 would leave 3 and 9, and 3 with 5 would leave 6 and 8.
    EXPECT_EQ(Sizes(), (std::vector{5, 9})) << "the first two of the yard";
}

TEST_F(TagsMToP, ACratedDogThatBarksBringsACard)
{
    DogTag& tag = Hold("Protest");
    const Ref<YardEntity> dog = Fill("5:Crated")[0];
    // Gives Protest time to add the Barky trait that is used below.
    match.Frame(0.1);
    const int before = hand().HandCount();
    dog->TryGetTrait<Barky>()->BarkOverride();
    match.Frame();
    EXPECT_EQ(hand().HandCount(), before + 1);
    Sell(tag);
}

TEST_F(TagsMToP, WhoComesInACrateIsGreetedAsOneThatBarks)
{
    Hold("Protest");
    Hold("Supersonic");
    Play(5, {"Crated"});
    // Supersonic strengthens dogs that arrive with Barky, so Protest must have added the trait as
    // part of the arrival.
    EXPECT_EQ(YardEntity::Dogs()[0]->TryGetTrait<Barky>()->barkAdditionalForce, 5);
}

TEST_F(TagsMToP, TheNextTenDogsMayFallAnywhere)
{
    Hold("PerfectlyTrained");
    Card& card = *hand().cardsInHand[0];
    GameEvents::OnPlayerDragEvent(&card);
    EXPECT_TRUE(card.CardDropZone()->UseAlternatePlayableArea);
    // No end of the drag follows in this test, so the flag is put back by hand.
    card.CardDropZone()->UseAlternatePlayableArea = false;
    for (int i = 0; i < 10; ++i) {
        // Checked before each spawn: the tag must still hang there after nine dogs and be gone
        // soon after the tenth.
        EXPECT_EQ(collar().HandCount(), 1);
        Spawning::SpawnEntity(CardData::ForDog(13), Vector3{-4, 30 + 3.0f * float(i)});
    }
    match.Advance(1.7);
    EXPECT_EQ(collar().HandCount(), 0);
}

TEST_F(TagsMToP, WhoGetsAKingHasWonThoughAnotherTagTakesIt)
{
    player().targetDifficulty = IDeck::Difficulty::Easy;  // one King is enough
    Hold("Ouroboros");
    Hold("InsideMan");
    Fill("Q:Cool Q:Cool Q:Cool Q:Cool");
    Merge("5", "5");
    // The King ends up in the hand instead of the yard, yet the game must count as won.
    EXPECT_THAT(Changes(), testing::HasSubstr("hand +K:Cool,Fostered"));
    EXPECT_TRUE(player().GameWon);
}

TEST_F(TagsMToP, PlayedStinkyDogsAreOneWithNature)
{
    Hold("OneWithNature");
    Play(7, {"Stinky"});
    const std::vector<std::string> traits = YardEntity::Dogs()[0]->TraitKeywords();
    // The added trait differs from run to run, so one of four is accepted.
    EXPECT_THAT(traits, testing::ElementsAre("Stinky", testing::AnyOf("Pack", "Digs", "Zoomy", "Friendly")));
}

TEST_F(TagsMToP, MoneyIsWorthBones)
{
    Hold("PayToWin");
    // Read before the shuffle; each unit of money is worth one point.
    const int money = player().Money();
    Shuffle();
    EXPECT_EQ(Changes(), "points +" + std::to_string(money));
}
