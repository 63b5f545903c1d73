/*
 * Runs the tooltip canvas inside a live match and checks which rows it shows, which are dimmed,
 * and where they stand. Each test builds or finds something to explain, hands it to ShowTooltips
 * and reads the rows back from the canvas itself. The canvas is shared and holds its rows until
 * they are replaced or cleared, so a test sees what its own last ShowTooltips left there. The
 * placement test is one long walk through hand, deck, yard, peek panel and shops, and each stage
 * builds on the match as the previous one left it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/interface/Canvas.h"
#include "engine/objects/RectTransform.h"
#include "engine/view/Camera.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/DeckVisuals.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/common/Locator.h"
#include "game/common/ShopType.h"
#include "game/interface/InputManager.h"
#include "game/interface/UITooltipCanvas.h"
#include "game/interface/UITooltipItem.h"
#include "game/screens/GameplayPanel.h"
#include "game/shops/DeckPeekHand.h"
#include "game/shops/DeckPeekManager.h"
#include "game/shops/DisciplinePopup.h"
#include "game/shops/Shop.h"
#include "game/yard/Spawning.h"

using namespace Scrumble;

namespace {

class TooltipTest : public testing::Test {
protected:
    TooltipTest()
    {
        // The opening hand of three has to be dealt first, so that cards given by a test come on
        // top of it and later frames find a settled hand.
        match.WaitFor([&] { return match.player().HandCount() == 3; });
    }

    UITooltipCanvas& tooltips() const { return *Instance().Tooltips; }
    /// From top to bottom; dark ones in brackets.
    std::vector<std::string> Rows() const
    {
        std::vector<std::string> rows;
        for (const Ref<UITooltipItem>& row : tooltips().tooltipUIInstances)
            rows.push_back(row->iconDisabled->IsEnabled() ? "(" + row->id + ")" : row->id);
        return rows;
    }
    // Puts a card with chosen keywords straight into the hand, without drawing it. Ids count up
    // from 901, so two cards given by one test never share an id. The hand holds the card; the
    // caller gets a plain reference.
    Card& Give(const char* key, std::vector<std::string> keywords)
    {
        return *match.player().cardHolder->AddCardToHand(
            std::make_shared<CardData>(++lastId_, "", key, std::move(keywords)));
    }
    // Measures rows only after they have faded in. A fatal assertion leaves this helper alone, not
    // the calling test, so a walk over many cards goes on and the trace names the one that failed.
    void ExpectWhollyOnTheScreen(const std::string& what)
    {
        SCOPED_TRACE(what);
        // With no rows the loop below would check nothing and pass.
        ASSERT_FALSE(tooltips().tooltipUIInstances.empty());
        EXPECT_TRUE(match.WaitFor([&] { return tooltips().tooltipCanvasGroup->alpha == 1; }, 2));
        const engine::Rect screen = engine::Camera::Main()->ViewRect();
        for (const Ref<UITooltipItem>& row : tooltips().tooltipUIInstances) {
            // Row bounds and camera view are both in world coordinates, so the edges can be
            // compared directly.
            const engine::Rect place = row->Object().Rect()->WorldBounds();
            EXPECT_GE(place.x, screen.x);
            EXPECT_GE(place.y, screen.y);
            EXPECT_LE(place.x + place.width, screen.x + screen.width);
            EXPECT_LE(place.y + place.height, screen.y + screen.height);
        }
    }

    TestMatch match;

private:
    int lastId_ = 900;
};

}  // namespace

TEST_F(TooltipTest, RowsAreOrderedAndFleasSwitchOffTheOthers)
{
    // The last two cases share a key and differ in keywords: with Fleas, Zoomy turns dark while
    // Fostered and the size row stay lit.
    const struct {
        const char* key;
        std::vector<std::string> keywords, rows;
    } cases[] = {
        {"Bone", {"Trainer", "Bone"}, {"bone", "Digs", "keyword.trainer"}},
        {"Dog-x3", {"Zoomy"}, {"Three", "Zoomy"}},
        {"Dog-x3", {"Fleas", "Zoomy", "Fostered"}, {"Three", "Fleas", "(Zoomy)", "Fostered"}},
    };
    for (const auto& c : cases) {
        Card& card = Give(c.key, c.keywords);
        match.Frame();
        tooltips().ShowTooltips(card);
        // The whole set is compared in any order; the next line pins only the top row, which is
        // the card's own name or size.
        EXPECT_THAT(Rows(), testing::UnorderedElementsAreArray(c.rows)) << c.key;
        EXPECT_EQ(Rows().front(), c.rows.front());
    }
    // No frame passes before the rows are read, so clearing has to take effect at once.
    tooltips().Clear();
    EXPECT_TRUE(Rows().empty());
}

TEST_F(TooltipTest, TheyChangeWithWhatTheyExplain)
{
    Card& card = Give("Dog-x3", {"Zoomy"});
    match.Advance(1);
    tooltips().ShowTooltips(card);
    match.Advance(1);
    // The card is changed behind the canvas's back, with no second ShowTooltips. The size row has
    // to go from Three to Four and Cool has to join within a tenth of a second.
    card.Data()->AddBehaviour("Cool");
    card.Data()->Promote();
    match.Advance(0.1);
    EXPECT_THAT(Rows(), testing::UnorderedElementsAre("Four", "Zoomy", "Cool"));
    // Full alpha this soon shows that the refresh did not start the fade over again.
    EXPECT_EQ(tooltips().tooltipCanvasGroup->alpha, 1);

    tooltips().ShowTooltips(*GameplayPanel::DeckVisuals());
    // Fetches the front row anew on each call, because an update may replace the row object.
    const auto words = [&] { return tooltips().tooltipUIInstances.front()->description->GetText(); };
    const std::string before = words();
    match.player().cardHolder->AddCardToDraw(CardData::ForDog(2));
    match.Frame();
    EXPECT_NE(words(), before) << "it counts the cards to draw";
}

TEST_F(TooltipTest, TheyStandWhollyOnTheScreenWhateverTheyExplain)
{
    // Three keywords make one card of the hand explain itself with a taller stack of rows than a
    // plain dog needs.
    Give("Dog-x3", {"Fleas", "Zoomy", "Royal"});
    match.Advance(1);
    for (const Ref<Card>& card : match.player().Hand()) {
        tooltips().ShowTooltips(*card);
        ExpectWhollyOnTheScreen("a card of the hand");
    }
    tooltips().ShowTooltips(*GameplayPanel::DeckVisuals());
    ExpectWhollyOnTheScreen("the kennel");
    // Two values for each axis give four corners, from (-4.6, -2.5) to (4.6, 4.5), so rows are
    // pushed against each edge of the view.
    for (const float x : {-4.6f, 4.6f})
        for (const float y : {-2.5f, 4.5f}) {
            YardEntity* dog = Spawning::SpawnEntity(
                std::make_shared<CardData>(1, "", "Dog-x2", std::vector<std::string>{"Sleepy", "Royal"}),
                &match.manager(), Vector3{x, y, 0});
            tooltips().ShowTooltips(*dog);
            InputManager::Instance()->MovePointerTo(&dog->Object());
            match.Frame();
            ExpectWhollyOnTheScreen("a dog in a corner of the yard");
            // The explained dog goes while its rows are up; one frame later they must be gone too.
            dog->Object().Destroy();
            match.Frame();
            EXPECT_TRUE(Rows().empty()) << "what is gone explains nothing";
        }
    const auto expectForEach = [this](const char* what, const HorizontalCardHolder& row) {
        // An empty row of cards would let the loop pass without a single tooltip being looked at.
        EXPECT_GT(row.HandCount(), 0);
        for (const Ref<Card>& card : row.Hand()) {
            tooltips().ShowTooltips(*card);
            ExpectWhollyOnTheScreen(what);
        }
    };
    // Adds 59 cards to each pile so that the peek rows are crowded. The size wraps: 1 gives 2, 12
    // gives 13, and 13 gives 1, so it stays between 1 and 13.
    for (int size = 1; size < 60; ++size) {
        match.player().cardHolder->AddCardToDraw(CardData::ForDog(size % 13 + 1, {"Fleas", "Sleepy", "Barky"}));
        match.player().cardHolder->AddCardToDiscard(CardData::ForDog(size % 13 + 1, {"Royal"}), nullptr);
    }
    UIPanel::TogglePanel<DeckPeekManager>();
    match.Advance(0.5);
    auto& peek = *UIPanel::GetPanel<DeckPeekManager>();
    expectForEach("a card to draw", *peek.drawPeekHand);
    expectForEach("a discarded card", *peek.discardPeekHand);
    peek.SetActive(false);
    for (const ShopType type : {ShopType::PetShop, ShopType::DogWash, ShopType::Reward, ShopType::Discipline}) {
        match.manager().LoadShop(type);
        match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); });
        match.Advance(1);
        expectForEach("an offer", *GameEvents::ActiveShop.Current());
        // The discipline popup is left by choosing a card, the other shops by closing them. Either
        // way the rows of the last offer must vanish without a frame in between.
        if (auto* popup = dynamic_cast<DisciplinePopup*>(GameEvents::ActiveShop.Current().Get()))
            popup->SelectCardIndex(0);
        else
            Shop::CloseShop();
        EXPECT_TRUE(Rows().empty());
        match.Advance(0.2);
    }
}
