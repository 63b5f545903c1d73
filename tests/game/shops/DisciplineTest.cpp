/*
 * Tests the disciplines, the cards a player has to take after missed goals, and the popup that
 * deals them. Most tests prepare yard and pile, pick a discipline by name with Choose, let time
 * pass and compare Changes, a text of what became different in yard, deck, money and collar. Some
 * disciplines last for several hands and leave a small reminder card on the screen meanwhile;
 * Reminders counts these. Others are spawned directly, to make them act while something else is
 * still under way.
 */
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/common/ShopType.h"
#include "game/run/GoalManager.h"
#include "game/shops/DisciplinePopup.h"
#include "game/tags/TagTest.h"

using namespace Scrumble;
using testing::MatchesRegex;

namespace {

class DisciplineTest : public TagTest {
protected:
    // Waits until the shop is really active. The cast is to a reference, so a shop of another kind
    // throws instead of giving null.
    DisciplinePopup& OpenPopup()
    {
        match.manager().LoadShop(ShopType::Discipline);
        EXPECT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); }));
        return dynamic_cast<DisciplinePopup&>(*GameEvents::ActiveShop.Current());
    }
    // Puts chosen cards in place of those the popup dealt itself. They come from the deck with all
    // disciplines, and each name has to be in it, since the result of the search is dereferenced
    // unchecked.
    static void Deal(DisciplinePopup& popup, const std::vector<std::string>& names)
    {
        popup.BaseDeckAsset = engine::Assets::LoadNow<DeckAsset>("Disciplines/All");
        const auto& all = popup.BaseDeckAsset->Cards().Items();
        std::vector<CardDataPtr> cards;
        for (const std::string& name : names)
            cards.push_back(*std::ranges::find(all, name, [](const auto& card) { return card->BaseDogPrefab(); }));
        popup.Deal(cards);
    }
    /// Chosen in the popup, and thrown beside the yard.
    void Choose(const std::string& name)
    {
        DisciplinePopup& popup = OpenPopup();
        Deal(popup, {name});
        match.Frame();
        popup.SelectCardIndex(0);
        match.Advance(1.2);
    }
    /// These alone are in the draw pile.
    void FillPile(const std::vector<CardDataPtr>& cards)
    {
        // Removing changes the pile, so the loop runs over a copy. The discard pile is left as it
        // is.
        for (const CardDataPtr& card : std::vector(player().Draw()))
            hand().RemoveCardFromPlay(card);
        for (const CardDataPtr& card : cards)
            hand().AddCardToDraw(card);
    }
    // The size also gives the place: a 2 goes to -2, a 3 to -1 and a 4 to 0, so different dogs
    // come down side by side.
    void DropIn(int size) { YardTest::Put(size, float(size) - 4, 0); }
    void NewHands(int count)
    {
        for (; count > 0; --count)
            NewHand();
    }
    // The small state of a card marks the reminder of a discipline that lasts.
    static int Reminders()
    {
        std::vector<Ref<Card>> cards;
        NonPlayerCardManager::Instance()->FindTemporaryCards([](const Card& card) { return card.miniState; }, cards);
        return int(cards.size());
    }
};

CardDataPtr DogCard(int size, std::vector<std::string> traits = {})
{
    return CardData::ForDog(size, std::move(traits));
}

}  // namespace

TEST_F(DisciplineTest, EachDoesWhatItSaysAndLeavesNothingBehind)
{
    const auto nothing = [] {};
    // One row for each situation, played in this order in the same run. A discipline may have
    // several rows, such as Separate with a dog to split, with an ace and with an empty yard.
    const struct {
        const char* name;
        const char* yard;
        // GrowthSpurt shows why the pile matters: of 3, 9, 9 and 4 a single 9 becomes Royal, while
        // the Q in the yard does not count. With an empty pile nothing happens.
        std::vector<CardDataPtr> pile;
        // Runs after the discipline has been chosen. With DownWithDogs the 2 and, four hands
        // later, the 3 still get fleas; after the fifth hand the 4 stays clean. Timeout is over
        // after one hand, StuckInside when a goal is reached.
        std::function<void()> happens;
        // A pattern for the whole text of changes, not for a part of it, so anything extra fails.
        // Where chance decides it leaves room: Disobedience has to give a trait to exactly three
        // of its four dogs, whichever they are.
        const char* changes;
    } cases[] = {
        {"BigDinner", "2 3 4:Royal", {}, nothing, "yard 2>2:Royal 3>3:Royal"},
        {"ThePound", "2 3:Crated 4", {}, nothing, "yard 2>2:Crated 4>4:Crated"},
        {"VacuumCleaner", "", {}, nothing, "yard \\+[4-7]:Timid,Royal"},
        {"Stampede", "", {}, nothing, "yard( \\+A:Crated,Royal){12}"},
        {"Separate", "3 Q:Barky 2", {}, nothing, "yard -Q:Barky( \\+J:Barky,Crated,Timid){2}"},
        {"Separate", "A", {}, nothing, "yard -A( \\+A:Crated,Timid){2}"},
        {"Separate", "", {}, nothing, ""},
        {"VetBill", "", {}, nothing, "money -10"},
        {"Rock", "", {}, nothing, "yard \\+discipline_rock:Rock"},
        {"DownWithDogs",
         "",
         {},
         [this] { DropIn(2), NewHands(4), DropIn(3), NewHands(1), match.Frame(), DropIn(4); },
         "yard \\+2:Fleas \\+3:Fleas \\+4"},
        {"Timeout", "", {}, [this] { DropIn(2), NewHands(1), match.Frame(), DropIn(4); }, "yard \\+2:Crated \\+4"},
        {"StuckInside", "", {}, [] { GameEvents::OnGoalCompleted(150); }, ""},
        {"GrowthSpurt", "Q", {DogCard(3), DogCard(9), DogCard(9), DogCard(4)}, nothing, "deck 9>9:Royal"},
        {"GrowthSpurt", "Q", {}, nothing, ""},
        {"SeparationAnxiety",
         "",
         {DogCard(3, {"Crated"}), DogCard(9), DogCard(4, {"Timid"})},
         nothing,
         "deck 9>9:Crated,Timid"},
        {"SeparationAnxiety", "", {DogCard(3, {"Crated"})}, nothing, "deck 3:Crated>3:Crated,Timid"},
        {"Disobedience",
         "",
         {DogCard(5), DogCard(6), DogCard(7), DogCard(8)},
         nothing,
         "deck( [5-8]>[5-8]:[A-Z][a-z]+){3}"},
        {"Thunderstorm",
         "2 3",
         {DogCard(5), DogCard(6)},
         nothing,
         "yard( [23]>[23]:[A-Z][a-z]+){2}, deck( [56]>[56]:[A-Z][a-z]+){2}"},
        {"RunAway", "", {DogCard(5), DogCard(9), DogCard(9)}, nothing, "yard \\+9:Fostered, deck -9"},
        {"BinScavenger", "", {}, nothing, "deck( \\+discipline_rock:Fostered){3}"},
        {"WetShake", "", {}, nothing, "collar -Big Paw"},
        {"WetShake", "", {}, nothing, ""},
    };
    // Held once for all rows: the first WetShake takes this tag, and the second finds none and
    // must change nothing.
    Hold("BigPaw");
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Clear();
        FillPile(c.pile);
        Fill(c.yard);
        // These three leave a reminder until their time is over. The others must be done without
        // one.
        const bool lasts = c.name == std::string("DownWithDogs") || c.name == std::string("Timeout") ||
                           c.name == std::string("StuckInside");
        Choose(c.name);
        match.Advance(1.1);
        EXPECT_EQ(Reminders(), lasts ? 1 : 0);
        c.happens();
        // BinScavenger brings its three cards into the deck one after another and needs longer.
        match.Advance(c.name == std::string("BinScavenger") ? 7 : 4.5);
        EXPECT_THAT(Changes(), MatchesRegex(c.changes));
        EXPECT_EQ(Reminders(), 0);
        EXPECT_TRUE(player().ActiveNPCards().empty());
        EXPECT_EQ(Locks(), 0);
        EXPECT_EQ(FrontPanel(), "");
        // A plain 2 afterwards has to stay plain. A discipline that still listened would give it a
        // trait.
        DropIn(2);
        match.Frame();
        EXPECT_EQ(Changes(), "yard +2") << "it still acts";
    }
}

TEST_F(DisciplineTest, OneThatLastsIsSavedOnceHoweverOftenTheRunGoesOn)
{
    Choose("DownWithDogs");
    // Continues twice, because a discipline that was restored and then saved again would show as a
    // second one only after that.
    for (int i = 0; i < 2; ++i) {
        match.Advance(2);
        Continue();
    }
    match.Advance(2);
    EXPECT_EQ(Reminders(), 1);
    EXPECT_EQ(player().ActiveNPCards().size(), 1u);
}

TEST_F(DisciplineTest, OneThatLastsCountsAnewInAContinuedRun)
{
    Choose("DownWithDogs");
    // Three hands before and four after make seven, more than the five it lasts, and yet it is
    // still there. Only the fifth hand after continuing ends it, so the hands before do not count.
    NewHands(3);
    Continue();
    match.Advance(2);
    NewHands(4);
    EXPECT_EQ(Reminders(), 1);
    NewHands(1);
    match.Frame();
    EXPECT_EQ(Reminders(), 0);
}

TEST_F(DisciplineTest, TheOneThatRunsAwayMayBeOnItsWayAlready)
{
    Clear();
    FillPile({DogCard(9)});
    Fill("");
    Choose("RunAway");
    match.Advance(0.4);
    // The only 9 is played while the discipline is already moving it. The deck loses one 9, not
    // two, and the yard ends up with a 10.
    hand().PlayCardFromDeck("9", {0, 0}, nullptr);
    match.Advance(5);
    EXPECT_THAT(Changes(), MatchesRegex(".*yard \\+10, deck -9")) << "and nobody complains that it is gone";
}

TEST_F(DisciplineTest, TheOneThatRunsAwayTakesAlongWhatItIsJustGiven)
{
    Clear();
    FillPile({DogCard(9), DogCard(3)});
    Fill("");
    Choose("RunAway");
    match.Advance(0.4);
    // FillPile added the 9 first, so it lies at the front.
    const CardDataPtr nine = player().Draw()[0];
    // The trait starts on its way while the dog is already running, and still has to arrive with
    // it in the yard.
    NonPlayerCardManager::Instance()->AddTraitToCardInDeckEffect(nine, {}, {}, {"Digs"});
    match.Advance(5);
    EXPECT_EQ(Changes(), "yard +9:Fostered,Digs, deck -9");
}

TEST_F(DisciplineTest, DogsAreChosenAsOthersJustMakeThem)
{
    NonPlayerCardManager& mover = *NonPlayerCardManager::Instance();
    const auto all = engine::Assets::LoadNow<DeckAsset>("Disciplines/All");
    // Each discipline would take another dog if it looked only at what has already happened. What
    // is still on its way to the 4, 5 and 6 has to count, so that the 3 is left as the right
    // choice.
    const struct {
        const char* name;
        std::function<void(const CardDataPtr&)> meanwhile;  ///< to all but the 3
        const char* chosen;
    } cases[] = {
        {"GrowthSpurt", [&](auto& dog) { mover.VisuallyRemoveCardFromDeck(dog); }, " 3>3:Royal"},
        {"SeparationAnxiety", [&](auto& dog) { mover.AddTraitToCardInDeckEffect(dog, {}, {}, {"Timid"}); },
         " 3>3:Crated,Timid"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Clear();
        FillPile({DogCard(3)});
        const CardDataPtr others[] = {DogCard(4), DogCard(5), DogCard(6)};
        for (const CardDataPtr& dog : others)
            hand().AddCardToDiscard(dog, nullptr);
        Changes();
        std::ranges::for_each(others, c.meanwhile);
        // Spawned without the popup, whose waiting time would let the effects on the others finish
        // first.
        Spawning::SpawnEntity(*std::ranges::find(all->Cards().Items(), std::string(c.name), &CardData::BaseDogPrefab),
                              Vector3{});
        match.Advance(4);
        // Only a part is compared, because the changes to the other dogs are in the text as well.
        EXPECT_THAT(Changes(), testing::HasSubstr(c.chosen));
        // FillPile empties only the draw pile, so the others are taken out here before the next
        // case.
        for (const CardDataPtr& card : std::vector(player().Discard()))
            hand().RemoveCardFromPlay(card);
    }
}

TEST_F(DisciplineTest, ThePopupDealsByHowOftenGoalsWereMissed)
{
    // Two missed goals give the first deck, three the second and five the third.
    for (const auto& [failed, deck] : std::map<int, const char*>{{2, "First"}, {3, "Second"}, {5, "Third"}}) {
        player().Stats().totalGoalsFailed = failed;
        DisciplinePopup& popup = OpenPopup();
        ASSERT_EQ(popup.HandCount(), 3);
        EXPECT_EQ(popup.BaseDeckAsset->ID(), deck);
        // The player cannot get out of it: neither closing the shop nor leaving the panel works
        // before a card is chosen.
        EXPECT_FALSE(Shop::CloseShop());
        EXPECT_FALSE(UIPanel::ExitActivePanel());
        // Three cards have the indices 0 to 2, so 3 is out of range and must be ignored, with the
        // popup still open.
        popup.SelectCardIndex(3);
        match.Frame();
        EXPECT_EQ(GameEvents::ActiveShop.Current(), &popup);
        popup.SelectCardIndex(2);
        match.Advance(5);
        EXPECT_EQ(Locks(), 0);
        EXPECT_FALSE(GameEvents::ActiveShop.Current());
    }
}

TEST_F(DisciplineTest, ATimeoutHoldsForTheHandAfterIt)
{
    // The hand takes a while to be dealt: there has to be a shuffle first.
    FillPile({});
    for (int size = 5; size < 8; ++size)
        hand().AddCardToDiscard(DogCard(size), nullptr);
    hand().ClearHand();
    // The popup comes by itself here, through the count of played hands, and not through
    // OpenPopup. The count is back at 0 in the end.
    player().SetHandsPlayed(5);
    ASSERT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); }));
    auto& popup = dynamic_cast<DisciplinePopup&>(*GameEvents::ActiveShop.Current());
    Deal(popup, {"Timeout"});
    popup.SelectCardIndex(0);
    ASSERT_TRUE(match.WaitFor([this] { return player().HandCount() == 3; }));
    match.Advance(3);
    // Timeout ends with the next new hand. The one that is dealt right after the choice must not
    // be taken for it, or the reminder would be gone already.
    EXPECT_EQ(Reminders(), 1);
    EXPECT_EQ(player().HandsPlayed(), 0);
}

TEST_F(DisciplineTest, TwoCanHaveToBeChosen)
{
    DisciplinePopup::AmountToChoose = 2;
    Clear();
    DisciplinePopup& popup = OpenPopup();
    Deal(popup, {"BigDinner", "VacuumCleaner", "VetBill"});
    // Deal hands the popup the loaded deck itself, so the size is noted to show that choosing
    // takes nothing out of it.
    const std::size_t all = popup.BaseDeckAsset->Cards().Items().size();
    popup.SelectCardIndex(1);
    popup.SelectCardIndex(1);
    match.Frame();
    EXPECT_TRUE(GameEvents::ActiveShop.Current()) << "the same one twice";
    // The second different card completes the choice. BigDinner was left, so only the money and
    // the new dog show in the changes.
    popup.SelectCardIndex(2);
    match.Frame();
    EXPECT_FALSE(GameEvents::ActiveShop.Current());
    match.Advance(2);
    EXPECT_THAT(Changes(), MatchesRegex("money -10, yard \\+[4-7]:Timid,Royal"));
    EXPECT_EQ(engine::Assets::LoadNow<DeckAsset>("Disciplines/All")->Cards().Items().size(), all)
        << "they can come again";
}

TEST_F(DisciplineTest, TwoWetShakesTakeTwoTags)
{
    Hold("BigPaw");
    Hold("Daycare");
    // Both act at the same time and must not pick the same tag, or one would be left over.
    for (int i = 0; i < 2; ++i)
        Spawning::SpawnEntity(std::make_shared<CardData>(i, "", "WetShake", std::vector<std::string>{"wetshake"}),
                              Vector3{});
    match.Advance(3);
    EXPECT_TRUE(player().TagCards().empty());
}

TEST_F(DisciplineTest, AllThatLastCanBeSeen)
{
    constexpr float kPicture = 1.1f, kEdge = 9.83f;  // units; the edge of the narrowest screen
    // Three of the same kind are not merged: each gets a reminder of its own, four in all.
    for (const char* name : {"StuckInside", "DownWithDogs", "DownWithDogs", "DownWithDogs"})
        Choose(name);
    match.Advance(3);
    std::vector<Ref<Card>> cards;
    NonPlayerCardManager::Instance()->FindTemporaryCards([](const Card& card) { return card.miniState; }, cards);
    ASSERT_EQ(cards.size(), 4);
    for (std::size_t i = 0; i < cards.size(); ++i) {
        // Half a picture is taken off, since the left border has to be on the screen and not only
        // the middle.
        EXPECT_GT(cards[i]->Object().Position().x - kPicture / 2, -kEdge);
        // Compares each pair once; a distance of more than one picture keeps them from covering
        // each other.
        for (std::size_t j = 0; j < i; ++j)
            EXPECT_GT(engine::Distance(cards[i]->Object().Position(), cards[j]->Object().Position()), kPicture);
    }
}

TEST_F(DisciplineTest, StuckInsideEndsTheRunAtTheNextMissedGoal)
{
    Choose("StuckInside");
    match.Advance(1);
    // Calls for the punishment directly, without playing up to a missed goal.
    GoalManager::Instance()->TriggerPunishment();
    EXPECT_TRUE(match.WaitFor([] { return FrontPanel() == "postcard_lose"; }));
    match.Advance(3);
    EXPECT_EQ(FrontPanel(), "postcard_lose") << "no discipline on top of it";
}
