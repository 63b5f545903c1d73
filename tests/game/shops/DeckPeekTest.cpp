/*
 * Tests the panel that shows the draw and the discard pile, both for mere looking and for tools
 * that ask for a card. The fixture replaces the piles with a few known cards. A test opens the
 * panel with a toggle or by throwing a tool, taps cards by their place in the shown pile, and ends
 * with Outcome, which checks that nothing was left open or locked and returns what has changed in
 * the run. Changes counts from its last call, so the tests also call it just to start afresh.
 */
#include "engine/interface/EventSystem.h"
#include "engine/interface/ScrollView.h"
#include "engine/view/Camera.h"
#include "game/cards/Card.h"
#include "game/cards/DeckVisuals.h"
#include "game/common/ShopType.h"
#include "game/interface/UIHighlight.h"
#include "game/run/GameManager.h"
#include "game/shops/DeckPeekHand.h"
#include "game/shops/DeckPeekManager.h"
#include "game/shops/Shop.h"
#include "game/tags/TagTest.h"

using namespace Scrumble;

namespace {

class DeckPeekTest : public TagTest {
protected:
    DeckPeekTest()
    {
        // Goes through a copy, because removing a card changes the pile itself.
        for (const CardDataPtr& card : std::vector(player().Draw()))
            hand().RemoveCardFromPlay(card);
        for (const CardDataPtr& card : {CardData::ForDog(6, {"Barky"}), CardData::ForDog(13), Tool("Scissors")})
            hand().AddCardToDraw(card);
        hand().AddCardToDiscard(CardData::ForDog(9), nullptr);
        match.Frame();
        // The result is dropped, so that this setup does not turn up in the first outcome.
        Changes();
    }
    static CardDataPtr Tool(const std::string& name)
    {
        return std::make_shared<CardData>(77, "trainer_trim", name, Traits{"Trainer", name});
    }
    // The tool is spawned straight into the yard instead of being played from the hand; the short
    // wait lets it open the panel.
    void Throw(const char* tool)
    {
        Spawning::SpawnEntity(Tool(tool), Vector3{0, 0});
        match.Advance(0.1);
    }
    static DeckPeekManager& Panel() { return *UIPanel::GetPanel<DeckPeekManager>(); }
    // Writes the draw pile and then the discard pile, with a space after each card and "| " after
    // each pile. Dogs appear by their image and tools by their name, so the cards of the fixture
    // read "6 K Scissors | 9 | ", and an empty discard pile leaves "| | " at the end.
    static std::string Shown()
    {
        std::string text;
        for (const DeckPeekHand* pile : {Panel().drawPeekHand.Get(), Panel().discardPeekHand.Get()}) {
            for (const Ref<Card>& card : pile->Hand())
                text += (card->Data()->IsRealDog() ? card->Data()->Image() : card->Data()->BaseDogPrefab()) + " ";
            text += "| ";
        }
        return text;
    }
    // The index counts the cards as they are shown, which is not always their place in the pile: a
    // tool that asks for a card leaves the tools out.
    void Tap(int card, bool discarded = false)
    {
        const auto& pile = discarded ? Panel().discardPeekHand : Panel().drawPeekHand;
        pile->Hand()[std::size_t(card)]->TryPeekSelectCard();
    }
    // Two seconds are enough for a choice to take effect and for the panel to close, so a panel
    // that still waits for a choice fails here.
    std::string Outcome()
    {
        match.Advance(2);
        EXPECT_EQ(FrontPanel(), "");
        EXPECT_EQ(Locks(), 0);
        EXPECT_EQ(DeckPeekManager::CurrentDeckPeekState, DeckPeekManager::DeckPeekState::Default);
        return Changes();
    }
};

}  // namespace

TEST_F(DeckPeekTest, ShowsBothPilesToLookAt)
{
    UIPanel::TogglePanel<DeckPeekManager>();
    match.Frame();
    EXPECT_EQ(Shown(), "6 K Scissors | 9 | ");
    EXPECT_FALSE(Panel().actionTitleObject->IsActive());
    hand().AddCardToDraw(CardData::ForDog(2));
    match.Frame();
    EXPECT_EQ(Shown(), "6 K Scissors 2 | 9 | ") << "that one was on its way";
    hand().DrawCard(0);
    match.Frame();
    EXPECT_EQ(Shown(), "K Scissors 2 | 9 | ") << "a hand was still being dealt";
    // Forgets the added and the drawn card, so that the outcome at the end speaks of the tap
    // alone.
    Changes();
    // No tool is asking, so the tap does nothing and the panel stays open.
    Tap(0);
    match.Advance(2);
    EXPECT_EQ(FrontPanel(), "deckpeek");
    EXPECT_TRUE(UIPanel::ExitActivePanel());
    EXPECT_EQ(Outcome(), "");
}

TEST_F(DeckPeekTest, LiesStillWhileItsRowsBecomeMore)
{
    UIPanel::TogglePanel<DeckPeekManager>();
    match.Advance(0.05);
    const auto height = [] { return Panel().drawPeekHand->Hand().front()->Object().Position().y; };
    const float first = height();
    // The cards come faster than the panel can settle, and the first card is measured after each
    // of them, not only at the end.
    for (int i = 0; i < 30; ++i) {
        hand().AddCardToDraw(CardData::ForDog(2));
        match.Advance(0.05);
        EXPECT_NEAR(height(), first, 0.01f) << i;
    }
    match.Advance(1);
    EXPECT_NEAR(height(), first, 0.01f);
}

TEST_F(DeckPeekTest, AGamepadCanPointAtEachCardHoweverCloseTheRowsAre)
{
    // Counts added cards; with the three of the fixture there are 73 in the pile, which pushes the
    // rows together.
    constexpr int kCloseRows = 70;
    for (int i = 0; i < kCloseRows; ++i)
        hand().AddCardToDraw(CardData::ForDog(2));
    UIPanel::TogglePanel<DeckPeekManager>();
    match.Advance(1);
    const std::vector<Ref<Card>>& cards = Panel().drawPeekHand->Hand();
    for (std::size_t i = 0; i < 15; ++i) {
        // The point a gamepad aims at has to lie on a part of the card that no later row covers,
        // so the topmost hit there must belong to this very card.
        const Vector2 screen = engine::Camera::Main()->WorldToScreen(Vector3(cards[i]->InputTargetPosition()));
        const auto& hits = engine::EventSystem::Current()->HitTest(screen);
        ASSERT_FALSE(hits.empty());
        EXPECT_EQ(hits.front().object->GetInParents<Card>(), cards[i]) << i;
    }
}

TEST_F(DeckPeekTest, OpensOverNothingMoreImportant)
{
    auto& deck = *World::Current().Find<DeckVisuals>();
    deck.ToggleDeckPeek();
    match.Frame();
    // The second toggle closes the panel again.
    deck.ToggleDeckPeek();
    EXPECT_EQ(FrontPanel(), "");
    UIPanel::ShowPanel<UIPanel>("settingspanel");
    match.Frame();
    // With the settings in front the toggle does nothing, neither now nor after they have been
    // closed.
    deck.ToggleDeckPeek();
    match.Frame();
    EXPECT_EQ(FrontPanel(), "SettingsPanel");
    UIPanel::ExitActivePanel();
    EXPECT_EQ(Outcome(), "");
}

TEST_F(DeckPeekTest, ScissorsCutOneCardOutOfTheRun)
{
    Throw("Scissors");
    EXPECT_EQ(Shown(), "6 K | 9 | ");
    EXPECT_TRUE(Panel().actionTitleObject->IsActive());
    EXPECT_FALSE(UIPanel::ExitActivePanel()) << "only by its own button";
    Tap(0, true);
    // Comes right after the first choice and must not count: only the 9 is cut, not the 6 as well.
    Tap(0);
    EXPECT_EQ(Outcome(), "deck -9");

    // The player may leave without a choice, and then look at the cards only.
    Throw("Scissors");
    match.Advance(1);
    Panel().SetActive(false);
    match.Advance(0.1);
    EXPECT_EQ(YardEntity::ActiveEntities().Count(), 0u) << "their second has run while he chose";
    UIPanel::TogglePanel<DeckPeekManager>();
    match.Frame();
    // The scissors are used up although nothing was chosen, so this tap cuts nothing. The discard
    // pile is empty since the first cut.
    Tap(0);
    match.Advance(2);
    EXPECT_EQ(Shown(), "6 K Scissors | | ");
    Panel().SetActive(false);
    EXPECT_EQ(Outcome(), "");
}

TEST_F(DeckPeekTest, ARibbonPromotesADogButNoKing)
{
    UIPanel::TogglePanel<DeckPeekManager>();
    match.Frame();
    Throw("Ribbon");  // the open panel changes over
    EXPECT_EQ(Shown(), "6 K | 9 | ");
    Tap(0);
    EXPECT_EQ(Outcome(), "deck 6:Barky>7:Barky");

    Throw("Ribbon");
    // Neither of these two taps promotes a dog. The panel is still waiting three seconds later,
    // and nothing has changed once it is switched off.
    Tap(1);
    Tap(0);
    match.Advance(3);
    EXPECT_EQ(FrontPanel(), "deckpeek");
    Panel().SetActive(false);
    EXPECT_EQ(Outcome(), "");
}

TEST_F(DeckPeekTest, TwoToolsWaitForEachOther)
{
    Throw("Ribbon");
    // Asks for a cut while the ribbon is still waiting. The first tap answers the ribbon, and only
    // then does the panel turn to cutting.
    DeckPeekManager::OpenForCutSelect();
    match.Frame();
    Tap(0);
    match.Advance(1.8);
    EXPECT_TRUE(DeckPeekManager::IsCutting());
    Tap(0);
    // The dog was promoted to 7 before it was cut, but the changes compare only start and end, so
    // it is the 6 that is missing.
    EXPECT_EQ(Outcome(), "deck -6:Barky");
}

TEST_F(DeckPeekTest, AsksAboveAShopThatOpensInTheSameMoment)
{
    // In the first round the panel has not been made yet, in the second it exists already, and it
    // has to come out above the shop both ways. The two ribbons add up: 6 becomes 7 and then 8.
    for (const bool isMade : {false, true}) {
        EXPECT_EQ(UIPanel::GetPanel<DeckPeekManager>() != nullptr, isMade);
        GameManager::Instance()->LoadShop(ShopType::PetShop);
        Throw("Ribbon");
        ASSERT_EQ(FrontPanel(), "deckpeek") << "the ribbon would be lost";
        EXPECT_TRUE(UIHighlight::ActiveHighlight().ContainsHighlight(DeckPeekManager::kID)) << "dark cards";
        Tap(0);
        match.Advance(2);
        // The shop was only covered, and comes to the front again when the choice is done.
        EXPECT_EQ(FrontPanel(), "petshop");
        EXPECT_TRUE(Shop::CloseShop());
        match.Frame();
    }
    EXPECT_EQ(Outcome(), "deck 6:Barky>8:Barky");
}

TEST_F(DeckPeekTest, OnlyWhatCanBeSeenCanBeTouched)
{
    // Enough cards to make the pile longer than the field that shows it.
    for (int i = 0; i < 60; ++i)
        hand().AddCardToDraw(CardData::ForDog(2));
    Throw("Scissors");
    match.Advance(0.3);
    DeckPeekHand& pile = *Panel().drawPeekHand;
    auto& field = *pile.Object().GetInParents<engine::ScrollView>(true);
    // Tells whether anything of the pile is hit at a place. Other objects may be hit there too, so
    // all hits are looked through.
    const auto hasCardAt = [&](const SceneObject& place) {
        const auto& hits =
            engine::EventSystem::Current()->HitTest(engine::Camera::Main()->WorldToScreen(place.Position()));
        return std::ranges::any_of(hits, [&](const auto& hit) { return hit.object->IsChildOf(pile.Object()); });
    };
    // Scrolls to one end, which moves the count of the pile out of the field while cards still lie
    // in its middle.
    field.SetNormalizedPosition({});
    EXPECT_TRUE(hasCardAt(field.Object()));
    EXPECT_FALSE(hasCardAt(pile.count->Object())) << "scrolled out of sight";
}
