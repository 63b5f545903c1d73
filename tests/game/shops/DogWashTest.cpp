/*
 * Plays the dog wash inside a TestMatch and checks its effect on the run's deck, the deck button,
 * the locks and its own closing. Visit() loads the shop and waits until it is the active one;
 * Frame() and Advance() then let game time pass. Tools are used in two ways: as finger events at
 * world positions, which go through the camera and the input queue, or by Work(), which calls a
 * tool's effect on the dogs directly. The wash's own hand holds the tools, while
 * playerCardSelection holds the dogs in the tub.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/interface/Selectable.h"
#include "engine/view/Camera.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/cards/DeckVisuals.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/common/ShopType.h"
#include "game/run/Promise.h"
#include "game/screens/FeedbackPanel.h"
#include "game/screens/GameplayPanel.h"
#include "game/shops/DogWash.h"
#include "game/shops/DogWashComponent.h"

using namespace Scrumble;

namespace {

class DogWashTest : public testing::Test {
protected:
    DogWashTest()
    {
        // The hand must be dealt before a test begins, as the tests rely on a run with a filled
        // deck.
        match.WaitFor([&] { return match.player().HandCount() == 3; });
    }

    DogWash& Visit()
    {
        match.manager().LoadShop(ShopType::DogWash);
        // The pointer cast gives null for a shop of another kind, so the wait goes on until the
        // wash itself is active. The reference cast below would throw instead.
        match.WaitFor([] { return dynamic_cast<DogWash*>(GameEvents::ActiveShop.Current().Get()); });
        return dynamic_cast<DogWash&>(*GameEvents::ActiveShop.Current());
    }
    /// What the tools do, in their order.
    static std::string Tools(const DogWash& wash)
    {
        std::string tools;
        for (const Ref<Card>& card : wash.cardsInHand) {
            const auto& keywords = card->BehaviourKeywords();
            // The third keyword, if there is one, follows a colon: {"Pamper", "DogWashPamper",
            // "Digs"} becomes "Pamper:Digs", while a card with two keywords gives just its first.
            // A tool without keywords would break keywords[0].
            tools += (tools.empty() ? "" : " ") + keywords[0] + (keywords.size() > 2 ? ":" + keywords[2] : "");
        }
        return tools;
    }
    static bool DeckAnswers()
    {
        return GameplayPanel::DeckVisuals()->Object().Get<engine::Selectable>()->IsInteractable();
    }

    void Finger(engine::InputEvent::Kind kind, Vector2 place)
    {
        // Finger id 1 is used throughout, so that began, moved and ended count as one touch. The
        // frame after the push lets the game handle this event before the next one comes.
        match.runtime.devices.Push(
            engine::InputEvent::Touch(kind, 1, engine::Camera::Main()->WorldToScreen(Vector3(place))));
        match.Frame();
    }
    /// The finger keeps it.
    void Drag(const Card& card, Vector2 to)
    {
        const Vector2 from = card.Object().Position().XY() + Vector2{0, 0.3f};
        Finger(engine::InputEvent::Kind::TouchBegan, from);
        // Eight steps, the last with a factor of 8 / 8, so the finger ends exactly at the target.
        // The caller has to finish the touch with TouchEnded or TouchCancelled.
        for (int i = 1; i <= 8; ++i)
            Finger(engine::InputEvent::Kind::TouchMoved, Lerp(from, to, float(i) / 8));
    }
    /// Throws a tool into the tub, as a quick finger does it: its picture is still on its way.
    void Use(Card& tool)
    {
        constexpr Vector2 kTub{0.7f, 1};
        Drag(tool, kTub);
        Finger(engine::InputEvent::Kind::TouchEnded, kTub);
    }

    TestMatch match;
};

/// Gives the card a tool, and lets it work on the three dogs.
template <class Tool>
void Work(DogWash& wash, std::vector<std::string> keywords = {})
{
    Card& card = *wash.AddCardToHand(std::make_shared<CardData>(5, "", "", std::move(keywords)));
    auto& tool = card.Object().GetOrAdd<Tool>();
    // Loops over a copy of the hand, because a tool such as DogWashCut takes dogs out of it while
    // the loop runs.
    for (const Ref<Card>& dog : std::vector(wash.playerCardSelection->cardsInHand))
        tool.ApplyEffect(*dog);
}

}  // namespace

TEST_F(DogWashTest, TagsChooseTheTools)
{
    const auto visit = [this] {
        const std::string tools = Tools(Visit());
        EXPECT_TRUE(Shop::CloseShop());
        // Lets the closing run its course before the next visit loads the shop again.
        match.Advance(0.1);
        return tools;
    };
    int thirdPampers = 0;
    // Looks at where the last "Pamper" starts. "Pamper:Miniature " has 17 characters, so a Pamper
    // in second place behind it starts at 17 and is not counted.
    for (int i = 0; i < 12; ++i)
        thirdPampers += visit().rfind("Pamper") > 20;
    // The third tool is a matter of chance: twelve visits have to show both outcomes.
    EXPECT_GT(thirdPampers, 0);
    EXPECT_LT(thirdPampers, 12);

    // A switch stays on as long as its holder lives, here until the test ends. The last visit
    // below therefore runs with three switches on.
    const Switch::Holder snip = DogWash::ForceSnip.Hold(), small = DogWash::ForceMiniaturePamper.Hold();
    for (int i = 0; i < 4; ++i)
        EXPECT_THAT(visit(), testing::AllOf(testing::HasSubstr(":Miniature"), testing::EndsWith(" Cut")));
    const Switch::Holder soap = DogWash::StinkySoap.Hold();
    EXPECT_THAT(visit(), testing::StartsWith("Pamper:Miniature Pamper:"));
}

TEST_F(DogWashTest, ToolsWorkOnTheRunsOwnCards)
{
    DogWash& wash = Visit();
    std::vector<CardDataPtr> dogs;
    for (const Ref<Card>& card : wash.playerCardSelection->cardsInHand)
        dogs.push_back(card->Data());
    ASSERT_EQ(dogs.size(), 3u);
    for (const CardDataPtr& dog : dogs) {
        // Compares pointers: the tub has to show the very cards of the deck, or the tools would
        // change copies and the run would gain nothing.
        EXPECT_THAT(match.player().Deck(), testing::Contains(dog));
        dog->AddBehaviour(std::vector<std::string>{"Sleepy", "Fleas"});
    }
    std::vector<int> sizes;
    for (const CardDataPtr& dog : dogs)
        sizes.push_back(dog->Size());

    // The third keyword names the trait that Pamper gives. After the three tools each dog has it,
    // has lost both bad traits and is one size larger.
    Work<DogWashPamper>(wash, {"Pamper", "DogWashPamper", "Digs"});
    Work<DogWashSoap>(wash);
    Work<DogWashStyle>(wash);
    for (std::size_t i = 0; i < dogs.size(); ++i) {
        EXPECT_TRUE(dogs[i]->HasTrait("Digs"));
        EXPECT_FALSE(dogs[i]->HasTrait("Sleepy") || dogs[i]->HasTrait("Fleas"));
        EXPECT_EQ(dogs[i]->Size(), sizes[i] + 1);
    }
    // 13 is the upper end: styling a dog of that size leaves it as it is.
    dogs[0]->SetSize(13);
    Work<DogWashStyle>(wash);
    EXPECT_EQ(dogs[0]->Size(), 13);

    // Counted before the removal, so the three missing cards are the one removed here and the two
    // cut afterwards. Cutting a dog that is already gone must not cost another card.
    const std::size_t deck = match.player().Deck().size();
    match.player().cardHolder->RemoveCardFromPlay(dogs[1]);  // played and Fostered meanwhile; no error in the log
    Work<DogWashCut>(wash);
    EXPECT_EQ(match.player().Deck().size(), deck - 3);
    EXPECT_EQ(wash.playerCardSelection->HandCount(), 0);
}

TEST_F(DogWashTest, WhoLeavesTheDeckLeavesTheTub)
{
    HorizontalCardHolder& tub = *Visit().playerCardSelection;
    match.Frame();
    ASSERT_EQ(tub.HandCount(), 3);
    // The tub is not told directly; within one frame it has to follow the deck.
    match.player().cardHolder->RemoveCardFromPlay(tub.cardsInHand[1]->Data());
    match.Frame();
    EXPECT_EQ(tub.HandCount(), 2);
}

TEST_F(DogWashTest, WhoIsLeavingTheDeckIsNotWashed)
{
    std::vector<PromisePtr> farewells;
    for (const CardDataPtr& card : match.player().Deck())
        farewells.push_back(Promise::ToLeave(card));
    // Giving up the last promise leaves one card that is not about to go, hence the one dog in the
    // tub. The promises have to exist before the visit, and the vector keeps the others alive.
    farewells.pop_back();
    const HorizontalCardHolder& tub = *Visit().playerCardSelection;
    match.Frame();
    EXPECT_EQ(tub.HandCount(), 1);
}

TEST_F(DogWashTest, TheDeckAnswersAgainWhicheverWayItCloses)
{
    Visit();
    auto* deck = GameplayPanel::DeckVisuals()->Object().Get<engine::Selectable>();
    for (const bool byTheWayBack : {true, false}) {
        // Switched off by hand first, so that a true answer later proves that the closing switched
        // it on again.
        deck->SetInteractable(false);
        EXPECT_TRUE(byTheWayBack ? UIPanel::ExitActivePanel() : Shop::CloseShop());
        match.Advance(0.1);
        EXPECT_TRUE(DeckAnswers());
        Visit();
    }
}

TEST_F(DogWashTest, OneToolIsUsedOrWithATagAllThree)
{
    for (const int tools : {1, 3}) {
        SCOPED_TRACE(tools);
        // The tag's switch is held for the round with three tools; an empty holder changes
        // nothing. It ends with the round, before the next could begin.
        const Switch::Holder all = tools == 3 ? DogWash::AllowAllChoices.Hold() : Switch::Holder();
        Visit();
        for (int used = 1; used <= tools; ++used) {
            // Right after opening, or after the last tool, the wash would not take one yet.
            match.Advance(1);
            const Ref<Shop> wash = GameEvents::ActiveShop.Current();
            ASSERT_TRUE(wash);
            Use(*wash->Hand().front());
            EXPECT_EQ(wash->HandCount(), 3 - used);
            // With three tools the deck answers after the first and second and falls silent after
            // the third; with one tool it is silent at once, as the wash is about to close.
            EXPECT_EQ(DeckAnswers(), used < tools);
            EXPECT_EQ(dynamic_cast<DogWash&>(*wash).exitButton->IsInteractable(), tools == 3) << "who may go";
        }
        match.Advance(2);
        EXPECT_FALSE(GameEvents::ActiveShop.Current());
        EXPECT_TRUE(DeckAnswers());
        EXPECT_EQ(Locks(), 0);
    }
}

TEST_F(DogWashTest, WhoWasJustTakingACardTakesNoTool)
{
    const DogWash& wash = Visit();
    Use(*wash.Hand().front());
    // The visit has only just begun, so the throw is refused and the tool stays in the hand. Half
    // a second later the same gesture works.
    EXPECT_EQ(wash.HandCount(), 3);
    match.Advance(0.5);
    Use(*wash.Hand().front());
    EXPECT_EQ(wash.HandCount(), 2);
}

TEST_F(DogWashTest, ItWaitsWithClosingWhileThePlayerLooksIntoTheDeck)
{
    Visit();
    match.Advance(1);
    Use(*GameEvents::ActiveShop.Current()->Hand().front());
    GameplayPanel::DeckVisuals()->ToggleDeckPeek();  // as a gamepad does
    // Longer than the wash otherwise needs to close after its last tool, so its still being open
    // is due to the peek.
    match.Advance(3);
    EXPECT_TRUE(GameEvents::ActiveShop.Current());
    GameplayPanel::DeckVisuals()->ToggleDeckPeek();
    match.Advance(0.5);
    EXPECT_FALSE(GameEvents::ActiveShop.Current());
    EXPECT_EQ(Locks(), 0);
}

TEST_F(DogWashTest, ItClosesBelowALetter)
{
    Visit();
    match.Advance(1);
    Use(*GameEvents::ActiveShop.Current()->Hand().front());
    FeedbackPanel& letter = *UIPanel::GetPanel<FeedbackPanel>();
    letter.EnableForFeedback();
    match.Advance(3);
    EXPECT_FALSE(GameEvents::ActiveShop.Current());
    // The wash closes underneath, but must neither take the letter from the front nor leave a lock
    // behind once the letter is gone.
    EXPECT_EQ(FrontPanel(), "feedback");
    letter.Disable();
    match.Advance(0.5);
    EXPECT_EQ(FrontPanel(), "");
    EXPECT_EQ(Locks(), 0);
}

TEST_F(DogWashTest, DogsLookUpWhileAToolIsAboveThem)
{
    const DogWash& wash = Visit();
    match.Advance(1);
    // The scale of the first dog's picture stands for looking up: larger than at rest means that
    // it has noticed the tool.
    const auto size = [&] { return wash.playerCardSelection->Hand().front()->cardVisual->Object().LocalScale().x; };
    const float atRest = size();
    for (const auto& [place, isAbove] : {std::pair{Vector2{0.7f, 1}, true}, {Vector2{0.7f, 3.2f}, false}}) {
        Drag(*wash.Hand().front(), place);
        match.Advance(0.5);
        EXPECT_EQ(size() > atRest, isAbove);
        // Cancelling brings the tool back unused, so the second round can drag the same one to a
        // place above the tub.
        Finger(engine::InputEvent::Kind::TouchCancelled, place);
        match.Advance(0.5);
    }
}

TEST_F(DogWashTest, TheToolsMakeRoomWhereATagIsSold)
{
    const Card& tag = *match.player().tagHolder->AddCardToHand(CardData::ForTag(*Constants::GetComponent("Daycare")));
    const SceneObject& tool = Visit().cardsInHand.front()->Object();
    match.Advance(1);
    const float place = tool.Position().y;
    constexpr Vector2 kElsewhere{0.7f, 1};
    Drag(tag, kElsewhere);
    match.Advance(0.5);
    // While the tag is held the tools sink by more than 3 units; after the release they have to
    // return to their old height.
    EXPECT_LT(tool.Position().y, place - 3);
    Finger(engine::InputEvent::Kind::TouchEnded, kElsewhere);
    match.Advance(0.5);
    EXPECT_NEAR(tool.Position().y, place, 0.01f);
}
