/*
 * Exercises a row of cards with a deck of its own: drawing, following the deck, and dragging cards
 * past each other. MakeRow hangs the row beside the player's hand in a running match and loads a
 * small deck into it, while listeners of the fixture count failed draws and note the ids of
 * removed cards in order. Two tests use the player's own things instead: the widget that shows the
 * size of the draw pile, and the sale of a tag.
 */
#include "engine/interface/Graphic.h"
#include "engine/interface/Layout.h"
#include "engine/objects/RectTransform.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/CardTable.h"
#include "game/cards/DeckVisuals.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/CardEvents.h"

namespace Scrumble {

namespace {

// Makes BeginDrag public, so that a test can start a drag without a touch.
class Row final : public HorizontalCardHolder {
public:
    using HorizontalCardHolder::BeginDrag;
};

CardDataPtr DogCard(int id, int size = 1)
{
    return std::make_shared<CardData>(id, "", "Dog-x" + std::to_string(size));
}

}  // namespace

/// A row of its own beside a run, with a deck of as many cards as asked for.
class CardRowTest : public testing::Test {
protected:
    CardRowTest()
    {
        EXPECT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
        subscriptions = {GameEvents::AddListener<CardEvents::DrawFailure>([this](CardEvents::DrawFailure&) {
                             ++failures;
                             return ListenerResponse::Continue;
                         }),
                         GameEvents::AddListener<CardEvents::RemoveCard>([this](CardEvents::RemoveCard& event) {
                             removed.push_back(event.card->EntityID());
                             return ListenerResponse::Continue;
                         })};
    }
    // The cards get the ids 1 to cards, in deck order, which is how the tests name them. A
    // handSize of 0 gives the row nothing to fill up to, so the tests decide what is drawn.
    Row& MakeRow(int cards)
    {
        deck = std::make_shared<DeckAsset>("row");
        for (int i = 1; i <= cards; ++i)
            deck->Cards().Add(DogCard(i));
        SceneObject& object = match.player().cardHolder->Object().Parent()->AddChild("Row");
        object.MakeRect().SetSizeDelta({900, 276});
        object.Add<engine::LinearLayout>().spacing = 12;
        auto& row = object.Add<Row>();
        row.slotTemplate = CardSlotTemplate("CardSlot").get();
        row.visualCardsHandler = match.player().cardHolder->visualCardsHandler;
        row.handSize = 0;
        row.LoadDeck(deck);
        match.Frame();
        return row;
    }

    TestMatch match;
    DeckAssetPtr deck;
    // Members go in reverse order of declaration, so these handles are destroyed before the match
    // is.
    std::vector<engine::Subscription> subscriptions;
    int failures = 0;
    std::vector<int> removed;
};

TEST_F(CardRowTest, DrawsUntilThePileIsEmptyAndSaysSoOnce)
{
    Row& row = MakeRow(2);
    row.handSize = 3;
    row.DrawToHandSize();
    EXPECT_EQ(row.HandCount(), 2);
    // Two draws succeed and the third finds the pile empty. Asking for five more adds one failure,
    // not five, because drawing stops at the first.
    EXPECT_EQ(failures, 1);
    row.DrawCardAmount(5);
    EXPECT_EQ(failures, 2);

    row.LoadDeck(deck);
    EXPECT_EQ(row.DrawPile.size(), 2u);
    EXPECT_EQ(row.HandCount(), 0);
    const CardDataPtr twice = row.DrawPile[0];
    row.DrawPile.push_back(twice);
    row.DrawCard(twice);
    EXPECT_EQ(std::ranges::count(row.DrawPile, twice), 1);
    EXPECT_EQ(row.DrawCardByID(99), nullptr);
}

TEST_F(CardRowTest, FollowsItsDeckUntilItEnds)
{
    Row& row = MakeRow(4);
    row.DrawCardByID(1);
    row.DrawCardByID(2);
    // Card 1 is in the hand, so its removal is announced. The deck is then 2, 3, 4, and index 1 is
    // card 3, which still lies in the pile: it goes without an event and leaves only card 4 there.
    deck->RemoveData(deck->Cards()[0].get());
    EXPECT_EQ(row.HandCount(), 1);
    deck->RemoveData(deck->Cards()[1].get());
    EXPECT_EQ(row.DrawPile.size(), 1u);
    EXPECT_EQ(removed, std::vector<int>{1});

    // Known to the deck alone: it counts as discarded.
    const CardDataPtr elsewhere = DogCard(50);
    deck->Cards().Add(elsewhere);
    Ref<ICardEntity> found;
    Pile pile;
    EXPECT_TRUE(row.TryFindEntity(50, found, pile));
    EXPECT_EQ(pile, Pile::Discard);
    row.RemoveFromPile(*elsewhere, Pile::Draw);
    EXPECT_FALSE(deck->ContainsID(50));
    EXPECT_EQ(removed.size(), 1u) << "it was not in the pile";

    removed.clear();
    row.DrawCardByID(4);
    row.ClearDeck();
    EXPECT_EQ(removed, (std::vector<int>{4, 2})) << "the last card goes first";
    row.Object().Destroy();
    match.Frame();
    // The deck outlives the row; its update must no longer reach the destroyed row.
    deck->OnDeckUpdate();
}

TEST_F(CardRowTest, ADraggedCardChangesPlacesWithItsNeighbours)
{
    Row& row = MakeRow(3);
    for (int id = 1; id <= 3; ++id)
        row.DrawCardByID(id);
    match.Advance(0.1);
    const auto order = [&] {
        std::string ids;
        for (const Ref<Card>& card : row.Hand())
            ids += std::to_string(card->ID());
        return ids;
    };
    Card& dragged = *row.cardsInHand[0];
    row.BeginDrag(dragged);
    // Half a unit past the third card, card 1 has two neighbours to pass: 123 becomes 213, then
    // 231. Sent back before the first card, it passes 3 and 2 at once and swaps straight with 2,
    // which gives 132.
    dragged.Object().SetPosition(row.cardsInHand[2]->Object().Position() + Vector3{0.5f, 0, 0});
    match.Frame();
    EXPECT_EQ(order(), "213") << "one place in each frame";
    match.Frame();
    EXPECT_EQ(order(), "231");
    dragged.Object().SetPosition(row.cardsInHand[0]->Object().Position() - Vector3{0.5f, 0, 0});
    match.Frame();
    EXPECT_EQ(order(), "132") << "of several that it has passed, the first one changes places with it";

    row.DisableSwapping = true;
    dragged.Object().SetPosition(row.cardsInHand[2]->Object().Position() + Vector3{0.5f, 0, 0});
    match.Frame();
    EXPECT_EQ(order(), "132");

    dragged.EndDragEvent(dragged, true);
    match.Advance(0.3);
    EXPECT_LT(dragged.Object().LocalPosition().XY().Length(), 0.01f);
    EXPECT_TRUE(dragged.ImageComponent->catchesTouches);
}

TEST_F(CardRowTest, TheKennelShowsHowMuchIsLeft)
{
    DeckVisuals& widget = *engine::World::Current().Find<DeckVisuals>();
    PlayerCardsHand& hand = *match.player().cardHolder;
    const auto backs = [&] {
        // The widget follows the pile frame by frame, so one has to pass before the backs are
        // counted.
        match.Frame();
        return std::ranges::count_if(widget.deckImages, [](const auto& back) { return back->Object().IsActiveSelf(); });
    };
    // Pairs of pile size and visible backs, chosen at the edges of the steps: the count rises
    // between 3 and 4 and again between 9 and 10.
    for (const auto& [cards, shown] : {std::pair{3, 1}, {4, 3}, {9, 3}, {10, 6}}) {
        hand.DrawPile.assign(std::size_t(cards), DogCard(7));
        EXPECT_EQ(backs(), shown) << cards << " cards";
    }
    hand.DrawPile.clear();
    EXPECT_EQ(backs(), 0);
    EXPECT_TRUE(widget.EmptyDeckVisual->IsActiveSelf());

    const SceneObject& cross = widget.EmptyDeckVisual->Child(0);
    hand.AttemptDraw();
    EXPECT_FALSE(cross.IsActiveSelf()) << "the hand draws until nothing is left; that is no news";
    hand.AttemptDraw(nullptr, &match.player());
    EXPECT_TRUE(cross.IsActiveSelf());
    match.Advance(0.6);
    EXPECT_FALSE(cross.IsActiveSelf());

    // A pile filled again after it was empty stays hidden until the shuffle event has come and its
    // time has passed; then 3 cards show one back, as before.
    hand.DrawPile.assign(3, DogCard(7));
    EXPECT_EQ(backs(), 0) << "not before the shuffle is over";
    GameEvents::OnPlayerDeckShuffle();
    match.Advance(1.1);
    EXPECT_EQ(backs(), 1);
}

TEST_F(CardRowTest, ACardTakenOutOfTheFingerLeavesTheOthersTouchable)
{
    Row& row = MakeRow(2);
    Card& held = *row.DrawCard(0);
    const Card& other = *row.DrawCard(0);
    match.Frame();
    row.BeginDrag(held);
    ASSERT_FALSE(other.ImageComponent->catchesTouches);
    // No EndDragEvent follows here, so taking the held card away must itself give touches back to
    // the others.
    row.RemoveCardFromHand(&held);
    EXPECT_TRUE(other.ImageComponent->catchesTouches);
}

TEST_F(CardRowTest, ATagThatSellsForNothingStillLeavesTheCollar)
{
    TagHand& collar = *match.player().tagHolder;
    const auto tag = std::make_shared<CardData>(300, "BlankTag", "", std::vector<std::string>{"Daycare"});
    const Ref<Card> card = collar.AddCardToHand(tag);
    ASSERT_TRUE(card);
    ASSERT_TRUE(collar.BaseDeckAsset->ContainsID(300));
    const int money = match.player().Money();
    // Tags sell for nothing while this holder keeps the switch; it is let go right after the sale,
    // so that later sales aren't affected.
    Switch::Holder free = TagHand::ZeroSellCost.Hold();
    collar.SellCard(*card);
    free = nullptr;
    match.Frame();
    EXPECT_FALSE(card);
    EXPECT_EQ(collar.HandCount(), 0);
    EXPECT_FALSE(collar.BaseDeckAsset->ContainsID(300));
    EXPECT_EQ(match.player().Money(), money);
}

}  // namespace Scrumble
