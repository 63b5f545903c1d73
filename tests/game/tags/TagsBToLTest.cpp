/*
 * Covers more tags by the same means: a table for effects that show as changes, and single tests
 * for those that depend on time, on the order of the tags or on physics. Events are often posted
 * directly, so that a test needn't play up to them. What a tag does to dogs is checked in several
 * directions: for dogs who were there before it, for those who come later and for what remains
 * once it is sold. Tags held first stand above later ones, and some tests rest on that order.
 */
#include "engine/view/SpriteRenderer.h"
#include "game/cards/CardVisual.h"
#include "game/common/Settings.h"
#include "game/interface/ScrumbleCamera.h"
#include "game/run/GoalManager.h"
#include "game/tags/TagTest.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Crated.h"
#include "game/yard/traits/Digs.h"
#include "game/yard/traits/Pack.h"

using namespace Scrumble;

using TagsBToL = TagTest;

TEST_F(TagsBToL, EachDoesWhatItSays)
{
    const auto newHand = [this] { NewHand(); };
    // One hand remains, so NewHand() begins the last one.
    const auto lastHand = [this] {
        GoalManager::Instance()->HandsRemaining = 1;
        NewHand();
    };
    const auto missed = [this] {
        GameEvents::OnPunished();
        match.Advance(0.1);
    };
    const auto dug = [this] {
        GameEvents::OnDigCalled({});
        match.Frame();
    };
    const auto cheese = [this] {
        GameEvents::OnCheeseUsedSuccessfully(YardEntity::Dogs()[0]);
        match.Frame();
    };
    // Clear() runs before the changes are compared, so the drawn 3 isn't part of what the row
    // expects. What counts is that a normal draw brings no points.
    const auto drawn = [this] {
        hand().AddCardToDraw(CardData::ForDog(3));
        Changes();
        hand().DrawCard(-1);
        Clear();
    };
    // The pile is swapped out for the draw and swapped back afterwards. Without the second swap
    // its cards would be missing from the deck and show as changes.
    const auto drawnFromNothing = [this] {
        std::vector<CardDataPtr> pile;
        pile.swap(hand().DrawPile);
        hand().DrawCard(-1);
        pile.swap(hand().DrawPile);
    };
    // Some rows set a dog beside those that must stay as they are. InsideMan takes the timid 8,
    // not the larger 9 without the trait nor the smaller timid 5. Daycare pays 30 for three dogs,
    // 10 for each. Loser joins the ace and the 9 into a 10, but a 9 alone brings nothing.
    // Littermates adds a fostered copy of a played card, though not when the card was fostered
    // itself.
    Play({
        {"BuriedTreasure", "", dug, "points +50"},
        {"Burp", "J:Royal", cheese, "yard -J:Royal +Q:Royal"},
        {"Burp", "J", cheese, ""},
        {"Cautious", "3 4:Cool", Waited(), "yard 3>3:Timid,Extra Good"},
        {"Cautious", "", Merged("3:Cool", "3"), "points +120, money +1, yard +4:Timid,Extra Good"},
        {"Daycare", "3 4 5", newHand, "points +30"},
        {"Daycare", "", newHand, ""},
        {"ConsolationPrize", "", drawn, ""},
        {"ConsolationPrize", "", drawnFromNothing, "points +100"},
        {"DirtyShortcut", "3 K", missed, "yard -3 +4:Stinky"},
        {"Jackpot", "2:Showdog 3:Showdog 4", lastHand, "points +400, money +8"},
        {"Jackpot", "2", lastHand, ""},
        {"Littermates", "", Played(4, {"Cool"}), "yard +4:Cool, hand -4:Cool +4:Cool,Fostered, deck +4:Cool"},
        {"Littermates", "", Played(4, {"Fostered"}), "yard +4:Fostered, hand -4:Fostered"},
        {"ChickenTenders", "", Played(4, {}), "yard +4:Extra Good, hand -4, deck +4"},
        {"InsideMan", "5:Timid 9 8:Timid", Merged("2", "2"),
         "points +40, money +1, yard -8:Timid +3, hand +8:Timid,Fostered"},
        {"LongLegs", "9 10", Waited(), "yard 10>10:Zoomy"},
        {"LongLegs", "9", Promoted(), "yard -9 +10"},
        {"LivingRug", "", Touched("6:Sleepy", "5"), "points +150, money +1, yard +7"},
        {"LivingRug", "", Touched("6", "5"), "yard +6 +5"},
        {"Loser", "A 9", missed, "points +200, money +1, yard -A -9 +10"},
        {"Loser", "9", missed, ""},
    });
}

TEST_F(TagsBToL, SomeBringMoreCards)
{
    const struct {
        const char* tag;
        std::function<void()> happens;
        int cards;
    } cases[] = {
        {"BusinessSchool", [] { GameEvents::OnDogPromoted({}); }, 1},
        {"LastChance",
         [this] {
             GoalManager::Instance()->HandsRemaining = 1;
             NewHand();
         },
         3},
        {"LittleTreat", Shuffled(), 2},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.tag);
        DogTag& tag = Hold(c.tag);
        // Counted after Hold() and before the event, so the difference is only what the event
        // brings.
        const int before = hand().HandCount();
        c.happens();
        match.Frame();
        EXPECT_EQ(hand().HandCount(), before + c.cards);
        Sell(tag);
        Clear();
    }
}

TEST_F(TagsBToL, ABribeIsPaidThoughTheTagIsSoldMeanwhile)
{
    DogTag& tag = Hold("Bribe");
    hand().AddCardToHand(CardData::ForDog(5, {"Timid"}));
    match.Frame();
    Changes();
    NewHand();
    // The sale follows the new hand at once, before the payment is through. Bribe pays 5 money for
    // a card, so 10 of the 15 are the price of the tag.
    Sell(tag);
    match.Advance(2);
    EXPECT_EQ(Changes(), "points +100, money +15, hand -5:Timid, deck +5:Timid, collar -Bribe");
}

TEST_F(TagsBToL, ASleepyCardDreamsOfBeingLarger)
{
    DogTag& tag = Hold("Daydreamer");
    Draw(5, {"Sleepy"});
    // The larger copy arrives only after the sale: the drawn 5 must still bring a fostered 6.
    Sell(tag);
    match.Advance(2);
    EXPECT_THAT(Changes(), testing::HasSubstr("hand +6:Sleepy,Fostered"));
}

TEST_F(TagsBToL, TheLargestCardsBecomeLeaders)
{
    Hold("BornToLead");
    // With a 9 waiting in the pile, the drawn 9 is merely as large as another card and still
    // becomes a leader. The 8 drawn after it does not.
    hand().AddCardToDraw(CardData::ForDog(9));
    Changes();
    Draw(9, {"Showdog"});
    EXPECT_EQ(Changes(), "hand +9:Showdog,Extra Good");
    Draw(8, {});
    EXPECT_EQ(Changes(), "hand +8");
}

TEST_F(TagsBToL, TheLargestCardIsNoLeaderIfATagAboveHasJustGivenALargerOne)
{
    // Smidge is held first and so answers first. It adds a 5 to the drawn 4, and by the time
    // BornToLead looks, the 4 is no longer the largest and gets no Extra Good.
    Hold("Smidge");
    Hold("BornToLead");
    Draw(4, {"Miniature"});
    EXPECT_THAT(Changes(), testing::HasSubstr("hand +4:Miniature +5:Fostered,Miniature"));
}

TEST_F(TagsBToL, AMetGoalPromotesEverybodyInsteadOfTheDogWash)
{
    Hold("Ding");
    const CardDataPtr queen = CardData::ForDog(12), five = CardData::ForDog(5), inHand = CardData::ForDog(12);
    hand().AddCardToDraw(queen);
    hand().AddCardToDraw(five);
    hand().AddCardToHand(inHand);
    match.Frame();
    GoalManager::RewardEvent reward;
    // The event lives on the stack, so the shared pointer gets a deleter that does nothing; the
    // usual one would try to free it. This way the test can read the callback that was set in it.
    GameEvents::Post(std::shared_ptr<GoalManager::RewardEvent>(&reward, [](auto*) {}));
    EXPECT_TRUE(reward._rewardCallback);
    GameEvents::OnGoalCompleted(100);
    match.Advance(4);
    // The same size fares differently by place: the 12 in the draw pile stays, while the one in
    // the hand becomes a 13.
    EXPECT_EQ(queen->Size(), 12) << "nobody becomes a King in the deck";
    EXPECT_EQ(five->Size(), 6);
    EXPECT_EQ(inHand->Size(), 13);
}

TEST_F(TagsBToL, DogsOfACrewMergeWhileTheHandIsLarge)
{
    Hold("ConstructionCrew");
    Touch("2:Digs", "4");
    EXPECT_EQ(Changes(), "yard +2:Digs +4");
    // One more card makes the hand large enough. The pair before it stayed apart, and now an ace
    // and a 3 merge into a 4 in spite of their sizes.
    hand().AddCardToHand(CardData::ForDog(2));
    match.Frame();
    Changes();
    Touch("A:Digs", "3");
    EXPECT_THAT(Changes(), testing::HasSubstr("yard +4"));
}

TEST_F(TagsBToL, TheQueenOfARitualStaysRed)
{
    Hold("DarkRitual");
    Fill("3 3 3 3 3");
    match.Frame(0);  // no step may come before the run is left
    // Looks up the first dog at each call, so the second check reads the dog that stands there
    // after Continue() and not one from before.
    const auto colour = [] { return YardEntity::Dogs()[0]->Object().GetInChildren<engine::SpriteRenderer>()->color; };
    EXPECT_EQ(colour(), (Color{1, 0, 0, 1}));
    Continue();
    EXPECT_EQ(colour(), (Color{1, 0, 0, 1}));
}

TEST_F(TagsBToL, TwoQueensWinThoughOneIsTakenAtOnce)
{
    for (const char* tag : {"DarkRitual", "NoBiggie", "InsideMan", "CloseEnough"})
        Hold(tag);
    // This is the first queen, and the merge of two Jacks makes the second. The win has to be
    // noticed although the other tags answer to the same merge.
    Fill("Q");
    Merge("J:Cool", "J");
    EXPECT_TRUE(Instance().GameWon());
}

TEST_F(TagsBToL, AQueenWhomATagBelowMakesWaitsForTheNext)
{
    Hold("CloseEnough");
    Hold("Teamwork");
    Fill("Q");
    // Blanks separate the dogs in these strings, so the trait "Extra Good" is written with an
    // underscore. Two 10s make an 11, and Teamwork, held below CloseEnough, raises it to 12.
    // CloseEnough has answered by then, so two queens stand in the yard and the game goes on.
    Merge("10:Extra_Good", "10:Extra_Good");
    EXPECT_EQ(YardEntity::Dogs().Sized(12).size(), 2u);
    EXPECT_FALSE(Instance().GameOver());
}

TEST_F(TagsBToL, TwoQueensWin)
{
    Hold("CloseEnough");
    // The queens are set three units apart, because dogs of equal size merge when they touch.
    Spawning::SpawnEntity(CardData::ForDog(12), Vector3{-3, -2});
    match.Frame();
    EXPECT_FALSE(Instance().GameOver());
    Spawning::PromoteYardEntity(Spawning::SpawnEntity(CardData::ForDog(11), Vector3{3, -2}), nullptr);
    match.Frame();
    EXPECT_FALSE(Instance().GameOver()) << "a promoted one waits for the next";
    Spawning::SpawnEntity(CardData::ForDog(12), Vector3{0, -2});
    match.Frame();
    EXPECT_TRUE(Instance().GameWon());
}

TEST_F(TagsBToL, EverybodyFloatsUpToTheLineAndFallsAlikeAbove)
{
    DogTag& jupiter = Hold("Jupiter");
    const auto dogs = Fill("3 3:Sleepy 3");
    // This dog begins above the line and the other two below it, so one frame shows both cases: no
    // gravity below and 0.5 above, for the sleepy dog as well.
    dogs[2]->Object().SetPosition({0, 8});
    const auto gravity = [&] {
        match.Frame(0.05);
        std::vector<float> scales;
        for (const Ref<YardEntity>& dog : dogs)
            scales.push_back(dog->Body()->GravityScale());
        return scales;
    };
    EXPECT_EQ(gravity(), (std::vector<float>{0, 0, 0.5f}));
    Sell(jupiter);
    EXPECT_EQ(gravity(), (std::vector<float>{0.5f, 0.5f, 0.5f}));
}

TEST_F(TagsBToL, StinkyDogsAreLightWhileItHangsThere)
{
    const Ref<YardEntity> stinky = Fill("5:Stinky")[0];
    match.Frame();
    const float mass = stinky->Body()->Mass();
    DogTag& tag = Hold("Lightheaded");
    EXPECT_FLOAT_EQ(stinky->Body()->Mass(), 0.5f);
    // A trait gained while the mass is lowered must not disturb what the sale restores: the mass
    // from before the tag, not 0.5.
    stinky->AddTrait("Sleepy");
    match.Frame();
    Sell(tag);
    EXPECT_FLOAT_EQ(stinky->Body()->Mass(), mass);
}

TEST_F(TagsBToL, ADogInSpaceIsPromotedOnce)
{
    Hold("Laika");
    Hold("CEO");
    const Ref<YardEntity> dog = Fill("3")[0];
    dog->Object().SetPosition({0, 8});
    match.Frame(0.1);
    // The second frame gives the tags a chance to act again. From 3 to 5 are two steps with both
    // tags held, and another promotion would show as a 6 or more.
    match.Frame(0.1);
    EXPECT_EQ(Changes(), "yard -3 +5");
}

TEST_F(TagsBToL, ATagShakesForWhoComesNotForWhoIsThere)
{
    for (const char* name : {"LongLegs", "PrizedWeiners", "SprinklerSystem", "Whippets"}) {
        SCOPED_TRACE(name);
        // These dogs come before the tag and get its trait without a shake. The same three filled
        // in afterwards must set the picture jangling.
        Fill("3 4 10");
        DogTag& tag = Hold(name);
        const CardVisual& picture = *tag.Object().Get<Card>()->cardVisual;
        EXPECT_FALSE(picture.IsJangling());
        EXPECT_THAT(Changes(), testing::HasSubstr("yard ")) << "they have the trait all the same";
        Fill("3 4 10");
        EXPECT_TRUE(picture.IsJangling());
        Sell(tag);
        Clear();
    }
}

/// Several tags answer to one event: whoever promotes the dog must not take it from the others.
TEST_F(TagsBToL, APromotedDogKeepsWhatOtherTagsGiveIt)
{
    Hold("PassingGrade");
    Hold("Patience");
    Fill("5:Crated")[0]->TryGetTrait<Crated>()->ForceUnlocked();
    match.Advance(0.1);
    // The 5 whose crate was opened is gone after the promotion, so both traits have to be found on
    // the 6 that took its place.
    EXPECT_EQ(Changes(), "yard -5:Crated +6:Extra Good,Friendly");
}

TEST_F(TagsBToL, OneOpenCrateOpensThemAll)
{
    Hold("Jailbreak");
    const auto dogs = Fill("3:Crated 4:Crated 5:Crated");
    dogs[1]->TryGetTrait<Crated>()->ForceUnlocked();
    // Only the middle crate was opened by hand. The others follow within these two frames.
    match.Frame();
    match.Frame();
    EXPECT_EQ(Changes(), "yard 3:Crated>3 4:Crated>4 5:Crated>5");
}

TEST_F(TagsBToL, SmallDogsOpenCrates)
{
    Hold("Locksmith");
    // std::pair turns the literals into plain pointers, so both entries have one type although
    // their lengths differ. The second entry shows that only Crated is lost and the fleas stay.
    for (const auto& [yard, opened] : {std::pair{"5:Crated 3:Miniature", "5:Crated>5"},
                                       std::pair{"5:Crated,Fleas 3:Miniature,Fleas", "5:Crated,Fleas>5:Fleas"}}) {
        const auto dogs = Fill(yard);
        // Moved close enough to the crated dog to touch it, a little to the side and above.
        dogs[1]->Object().SetPosition(dogs[0]->Object().Position() + Vector3{0.6f, 0.3f});
        ASSERT_TRUE(match.WaitFor([&] { return !dogs[0]->HasTrait("Crated"); }, 3));
        match.Frame(0.1);
        // Begins with a std::string, since two character pointers can't be joined with a plus.
        EXPECT_EQ(Changes(), std::string("points +100, yard ") + opened);
        Clear();
    }
}

TEST_F(TagsBToL, DigsDogsDigTwice)
{
    DogTag& tag = Hold("DigDeep");
    const int before = hand().HandCount();
    Merge("3:Digs", "3");
    match.Frame();
    // One merge with a Digs dog brings two cards instead of one.
    EXPECT_EQ(hand().HandCount(), before + 2);
    Sell(tag);
}

TEST_F(TagsBToL, SmallDogsChaseTheirTails)
{
    Hold("ChaseTail");
    const auto dogs = Fill("2 9");
    match.Advance(1);
    float small = 0, large = 0;
    // Takes the highest turning speed of thirty frames, as a single frame might catch the dog at a
    // slow moment. The sign is dropped because it may turn either way. The 2 must pass 90, while
    // the 9 stays below 9.
    for (int i = 0; i < 30; ++i) {
        match.Frame();
        small = std::max(small, std::abs(dogs[0]->Body()->AngularVelocity()));
        large = std::max(large, std::abs(dogs[1]->Body()->AngularVelocity()));
    }
    EXPECT_GT(small, 90);
    EXPECT_LT(large, 9);
}

TEST_F(TagsBToL, ThePackBringsTheTwoSmallest)
{
    Hold("LittleBuddy");
    const std::size_t before = hand().DrawPile.size();
    Play(7, {"Pack"});
    match.Advance(0.5);
    // The played 7 doesn't come from the draw pile, so the two missing cards are those that the
    // pack brought.
    EXPECT_EQ(hand().DrawPile.size(), before - 2);
}

TEST_F(TagsBToL, WhoLearnsPackInTheYardBringsAnOrdinaryDog)
{
    Hold("LittleLitter");
    // The trait is added in the yard and not brought along by a card, so LittleLitter doesn't step
    // in: one dog joins the 7, and nobody has fleas.
    Fill("7")[0]->AddTrait("Pack");
    match.Advance(2);
    EXPECT_EQ(YardEntity::Dogs().size(), 2u);
    EXPECT_TRUE(YardEntity::Dogs().With("Fleas").empty());
}

TEST_F(TagsBToL, TheYardIsABouncyCastle)
{
    DogTag& tag = Hold("BouncyCastle");
    const auto& settings = *Settings::Instance();
    EXPECT_EQ(match.manager().TargetEntityMaterial(), settings.BouncyCastleMaterial);
    EXPECT_FALSE(tag.Object().Get<Card>()->tooltipRemainsOnSelect);
    Sell(tag);
    // Neither Hold() nor the sale is followed by a frame, so the material has to change within the
    // calls themselves.
    EXPECT_EQ(match.manager().TargetEntityMaterial(), settings.DefaultMaterial);
}

TEST_F(TagsBToL, SoldOnesLeaveAPresent)
{
    const std::size_t cards = player().Deck().size();
    Sell(Hold("Inmates"));
    Sell(Hold("LuxuryShopper"));
    Sell(Hold("AntiquesRoadshow"));
    // Of the three sold tags two leave another tag in the collar, the rare one before the
    // legendary one. The third leaves its present in the deck, which takes the three seconds
    // below.
    ASSERT_EQ(collar().HandCount(), 2);
    EXPECT_EQ(collar().cardsInHand[0]->Data()->Rarity().ToString(), "Rare");
    EXPECT_EQ(collar().cardsInHand[1]->Data()->Rarity().ToString(), "Legendary");
    match.Advance(3);
    const auto inmates = Selection<CardDataPtr>(player().Deck()).Where([](const CardData& card) {
        // An inmate is known by exactly three bad traits. The deck has grown by two cards, and two
        // inmates between 7 and 10 must be found in it.
        return std::ranges::count_if(card.Behaviours(), Constants::Traits::IsBad) == 3;
    });
    EXPECT_EQ(player().Deck().size(), cards + 2);
    EXPECT_EQ(inmates.Sized(7, 10).size(), 2u);
}
