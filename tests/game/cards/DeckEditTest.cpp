/*
 * Tests changes to cards of the player's deck that are shown first and take effect after a delay.
 * NonPlayerCardManager brings up a temporary card as the picture, edits the record, about a second
 * in for a trait or a promotion, and then takes the picture away. The tests step the clock to both
 * sides of these moments, and let cards be drawn, played, cut or changed again meanwhile. The last
 * two cover the reusable plays of TemporaryCardData and the paid removal of a card.
 */
#include "engine/interface/Selectable.h"
#include "engine/objects/World.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/CardRemoverHand.h"
#include "game/cards/CardTable.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TemporaryCardData.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/effects/TweenMover.h"
#include "game/run/Player.h"
#include "game/run/Promise.h"

namespace Scrumble {

namespace {

using Keywords = std::vector<std::string>;

/// What others see of a card, and how often they were told of a change.
struct Look {
    std::string body;
    Keywords keywords;
    int changes = 0;
    // Compares the order of the keywords too, and the number of changes, so a superfluous notice
    // fails a test just as a wrong trait does.
    bool operator==(const Look&) const = default;
};
void PrintTo(const Look& look, std::ostream* out)
{
    *out << look.body << " " << testing::PrintToString(look.keywords) << ", " << look.changes << " changes";
}

class DeckEditTest : public testing::Test {
protected:
    DeckEditTest()
    {
        EXPECT_TRUE(match.WaitFor([this] { return match.player().HandCount() == 3; }));
        match.Advance(1);
    }
    CardDataPtr AddToDeck(int size, Keywords keywords)
    {
        CardDataPtr record = CardData::ForDog(size, std::move(keywords));
        match.player().cardHolder->AddCardToDraw(record);
        return record;
    }
    static int Shown()
    {
        std::vector<Ref<Card>> cards;
        NonPlayerCardManager::Instance()->FindTemporaryCards([](const Card&) { return true; }, cards);
        return int(cards.size());
    }

    TestMatch match;
    // Declared after match, whose constructor starts the game; the manager has to exist before
    // this reference is bound.
    NonPlayerCardManager& mover = *NonPlayerCardManager::Instance();
    const Vector3 start = NonPlayerCardManager::DeckPosition(), end = NonPlayerCardManager::DeckRevealPositionClose();
};

}  // namespace

TEST_F(DeckEditTest, ACardThatLeavesDoesNotLookForANewPicture)
{
    const Ref<Card> card = match.player().Hand()[0];
    const CardDataPtr record = card->Data();
    card->Object().Destroy();
    record->AddBehaviour("Digs");  // a picture that doesn't exist fails the test
    match.Frame();
    EXPECT_FALSE(card);
}

TEST_F(DeckEditTest, ACardOnItsWayOutMayHaveLeftAlready)
{
    const CardDataPtr record = AddToDeck(3, {});
    const std::size_t cards = match.player().Deck().size();
    mover.VisuallyRemoveCardFromDeck(record);
    // The record is cut while its farewell is still running. The deck must shrink by one, not two,
    // and the temporary card must still go away.
    match.player().cardHolder->RemoveCardFromPlay(record);
    match.Advance(2);  // an error in the log fails the test
    EXPECT_EQ(match.player().Deck().size(), cards - 1);
    EXPECT_EQ(Shown(), 0);

    // The player holds it until then.
    mover.VisuallyRemoveCardFromDeck(match.player().Hand()[0]->Data());
    match.Advance(0.9);
    EXPECT_EQ(match.player().HandCount(), 3);
    match.Advance(0.2);
    EXPECT_EQ(match.player().HandCount(), 2);
    EXPECT_EQ(match.player().Deck().size(), cards - 2);
}

TEST_F(DeckEditTest, ShowsAChangeOfACardInTheDeck)
{
    const auto other = CardData::ForDog(2, {"Cool"});
    bool called = false;
    // Each case starts with a dog of size 4 and names its look afterwards. atEnd marks the
    // conversion, which reaches the record later than the others, between 1.9 s and 3.5 s.
    const struct {
        const char* name;
        Keywords before;
        std::function<void(CardDataPtr)> edit;
        Look after;
        bool atEnd = false;
    } cases[] = {
        {"add",
         {"Barky"},
         [&](auto card) {
             // Only Zoomy and Cool are new, so they are appended in this order with a notice each:
             // two changes. Barky is there already and isn't doubled. The promotion further down
             // drops Rock and keeps Barky.
             mover.AddTraitToCardInDeckEffect(card, start, end, {"Zoomy", "", "Barky", "Cool"}, [&] { called = true; });
         },
         {"Dog-x4", {"Barky", "Zoomy", "Cool"}, 2}},
        {"remove",
         {"Barky", "Zoomy"},
         [&](auto card) { mover.RemoveTraitToCardInDeckEffect(card, start, end, "Barky"); },
         {"Dog-x4", {"Zoomy"}, 1}},
        {"remove what it hasn't",
         {"Barky"},
         [&](auto card) { mover.RemoveTraitToCardInDeckEffect(card, start, end, "Cool"); },
         {"Dog-x4", {"Barky"}, 0}},
        {"promote",
         {"Rock", "Barky"},
         [&](auto card) { mover.PromoteCardInDeckEffect(card, start, end, 5); },
         {"Dog-x5", {"Barky"}, 1}},
        {"another card",
         {"Barky"},
         [&](auto card) { mover.ConvertToCardDeckEffect(card, start, end, other); },
         {"Dog-x2", {"Cool"}, 1},
         true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const CardDataPtr card = AddToDeck(4, c.before);
        int changes = 0;
        engine::Subscription counting =
            GameEvents::OnCardModified.AddListener([&](const CardDataPtr& changed) { changes += changed == card; });
        const auto look = [&] { return Look{card->BaseDogPrefab(), card->Behaviours(), changes}; };
        const Look before = look();
        c.edit(card);
        // Looks at 0.9 s, 1.9 s and 3.5 s: first nothing has changed but a picture is up, even
        // where there is nothing to remove; then the record has changed, save for the conversion;
        // at last all is done and the picture gone.
        match.Advance(0.9);
        EXPECT_EQ(look(), before);
        EXPECT_EQ(Shown(), 1);
        match.Advance(1);
        EXPECT_EQ(look(), c.atEnd ? before : c.after);
        match.Advance(1.6);
        EXPECT_EQ(look(), c.after);
        EXPECT_EQ(Shown(), 0);
        counting.End();
    }
    EXPECT_TRUE(called);
}

TEST_F(DeckEditTest, TwoChangesShareAPictureAndNoneIsLost)
{
    const CardDataPtr card = AddToDeck(4, {});
    mover.AddTraitToCardInDeckEffect(card, start, end, {"Cool"});
    match.Advance(2.6);
    mover.AddTraitToCardInDeckEffect(card, start, end, {"Barky"});
    // At 2.6 s the first picture is still up and the second change joins it. When that picture
    // goes, the second change is just 0.8 s old, earlier than it would take effect alone, yet it
    // must be in the record by then.
    EXPECT_EQ(Shown(), 1);
    match.Advance(0.8);  // the first takes the picture away
    EXPECT_EQ(Shown(), 0);
    EXPECT_EQ(card->Behaviours(), (Keywords{"Cool", "Barky"}));

    // Who grows is shown each time by a card of its own.
    mover.PromoteCardInDeckEffect(card, start, end, 6);
    mover.PromoteCardInDeckEffect(card, start, end, 6);
    EXPECT_EQ(Shown(), 2);
    match.Advance(3.5);
    EXPECT_EQ(Shown(), 0);
    EXPECT_EQ(card->Size(), 6);

    // The deck of a run that was left stays as it was saved.
    mover.AddTraitToCardInDeckEffect(card, start, end, {"Zoomy"});
    match.Advance(0.5);
    match.Leave();
    match.Advance(2);
    EXPECT_EQ(card->Behaviours().size(), 2u);
}

/// Drawn meanwhile, or held all the time.
TEST_F(DeckEditTest, ACardOfTheHandChangesThereWhenItsTimeComes)
{
    const CardDataPtr held = match.player().Hand()[0]->Data(), taught = AddToDeck(4, {}), promoted = AddToDeck(4, {});
    const int size = held->Size();
    mover.AddTraitToCardInDeckEffect(taught, start, end, {"Cool"});
    for (const CardDataPtr& card : {held, promoted})
        mover.PromoteCardInDeckEffect(card, start, end, Constants::QUEEN_SIZE);
    match.Advance(0.5);
    for (const CardDataPtr& card : {taught, promoted})
        match.player().cardHolder->DrawCard(card);
    // Now 0.9 s after the start: drawing a card halfway doesn't hurry its change. What is pending
    // can already be read from Promise::AsItWillBe; the records themselves have changed at 1.1 s,
    // in the hand as they would in the deck.
    match.Advance(0.4);
    EXPECT_FALSE(taught->HasTrait("Cool"));
    EXPECT_EQ(promoted->Size(), 4);
    EXPECT_EQ(Promise::AsItWillBe(held)->Size(), size + 1);
    match.Advance(0.2);
    EXPECT_TRUE(taught->HasTrait("Cool"));
    EXPECT_EQ(promoted->Size(), 5);
    EXPECT_EQ(held->Size(), size + 1);
    EXPECT_EQ(Shown(), 3) << "beside the deck";
    match.Advance(2.4);
    EXPECT_EQ(Shown(), 0);
    EXPECT_EQ(match.player().HandCount(), 5);
}

TEST_F(DeckEditTest, ACardThatLeavesTheDeckMeanwhileIsSeenOnce)
{
    PlayerCardsHand& hand = *match.player().cardHolder;
    const struct {
        const char* way;
        std::function<void(const CardDataPtr&)> leave;
        int shown;
    } cases[] = {
        {"runs into the yard",
         [&](auto& card) {
             hand.PlayCardFromDeck(std::to_string(card->IDName()), {0, 4}, nullptr);
         },
         1},
        {"is sent off", [&](auto& card) { mover.VisuallyRemoveCardFromDeck(card); }, 1},
        {"is cut", [&](auto& card) { hand.RemoveCardFromPlay(card); }, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.way);
        const CardDataPtr promoted = AddToDeck(4, {});
        mover.PromoteCardInDeckEffect(promoted, start, end, 5);
        match.Advance(0.5);
        c.leave(promoted);
        match.Advance(0.1);
        EXPECT_EQ(Shown(), c.shown);
        // Only 0.6 s have passed since the promotion began: leaving the deck brings the pending
        // change forward instead of losing it. The picture of the promotion doesn't stay beside a
        // card that runs off or is sent off.
        EXPECT_EQ(promoted->Size(), 5);
        match.Advance(2);
    }
}

TEST_F(DeckEditTest, APackFindsADogByTheSizeThatItJustGets)
{
    PlayerCardsHand& hand = *match.player().cardHolder;
    hand.DrawPile.clear();
    // A limit equal to the dog's own size changes nothing, so just the 4 is promised a 5. No frame
    // passes before the search and no record in the pile has that size yet, so the match comes
    // from the promise.
    for (const int size : {2, 3, 4, 6, 7})
        mover.PromoteCardInDeckEffect(AddToDeck(size, {}), start, end, size == 4 ? 5 : size);
    const Ref<Card> brought = hand.PlayCardFromDeck("5", {0, 4}, nullptr);
    EXPECT_EQ(brought->Size(), 5);
}

/// Others choose cards by what is promised, and a save keeps it.
TEST_F(DeckEditTest, SeveralChangesAtOnceMakeOfACardWhatTheyPromised)
{
    const auto jack = CardData::ForDog(11, {"Cool"});
    const std::function<void(const CardDataPtr&)> edits[] = {
        [&](auto& card) { mover.AddTraitToCardInDeckEffect(card, start, end, {"Zoomy"}); },
        [&](auto& card) { mover.RemoveTraitToCardInDeckEffect(card, start, end, "Barky"); },
        [&](auto& card) { mover.PromoteCardInDeckEffect(card, start, end, 12); },
        [&](auto& card) { mover.ConvertToCardDeckEffect(card, start, end, jack); },
    };
    const auto look = [](const CardData& card) { return Look{card.BaseDogPrefab(), card.Behaviours()}; };
    // The second edit comes at different stages of the first: at the same moment, while it is
    // pending at 0.5 s, and at 1.5 s and 2.5 s, when an added trait is already in the record.
    for (const double pause : {0.0, 0.5, 1.5, 2.5}) {
        std::vector<std::pair<CardDataPtr, CardDataPtr>> cards;
        // Sixteen cards, one for each pair of edits: card i gets edit i / 4 now and edit i % 4
        // after the pause. Card 6, for example, loses Barky first and is promoted later.
        for (const auto& first : edits)
            for ([[maybe_unused]] const auto& second : edits)
                first(cards.emplace_back(AddToDeck(4, {"Barky"}), nullptr).first);
        match.Advance(pause);
        for (std::size_t i = 0; i < cards.size(); ++i) {
            edits[i % 4](cards[i].first);
            // Copied at once, so that the comparison at the end is with the promise of this
            // moment, whatever happens to the record later.
            cards[i].second = Promise::AsItWillBe(cards[i].first)->Copy();
        }
        match.Advance(4);
        for (std::size_t i = 0; i < cards.size(); ++i)
            EXPECT_EQ(look(*cards[i].first), look(*cards[i].second)) << i / 4 << " and " << i % 4 << " after " << pause;
    }
}

TEST_F(DeckEditTest, APlayWithACardGoesToItsEndAndCanBeUsedAgain)
{
    Card& inHand = *match.player().Hand().front();
    const CardDataPtr inDeck = AddToDeck(4, {});
    EXPECT_EQ(mover.GetTempCard(-1), nullptr);
    // For a card in the hand the play uses that very card; for a record in the draw pile it has a
    // card that shows this record. The id -1 gives null.
    TemporaryCardData* play = mover.GetTempCard(inHand.ID());
    TemporaryCardData* other = mover.GetTempCard(inDeck->IDName());
    ASSERT_TRUE(play && other && play != other);
    EXPECT_EQ(play->Card, &inHand);
    EXPECT_EQ(other->Card->Data(), inDeck);

    std::string steps;
    const Vector3 place{1, 2, 0};
    other->AppendMove(place, 0.5f)
        .AppendCallback([&](TemporaryCardData& self) {
            steps += (self.Card->Object().Position() - place).Length() < 0.01f ? "there " : "elsewhere ";
            // Destroys the card in the middle of the sequence. The interval and the last callback
            // must still run, with self.Card testing false.
            self.Card->Object().Parent()->Destroy();
        })
        .AppendInterval(0.5f)
        .AppendCallback([&](TemporaryCardData& self) { steps += self.Card ? "still there" : "gone"; })
        .PlayAndAutoRecycle();
    match.Advance(0.9);
    EXPECT_EQ(steps, "there ");
    match.Advance(0.3);
    EXPECT_EQ(steps, "there gone");
    // Recycled after its last step, so the next request gets the same object again. The first play
    // was never started and stays in use.
    EXPECT_FALSE(other->IsInUse());
    EXPECT_TRUE(play->IsInUse());
    EXPECT_EQ(mover.GetTempCard(inHand.ID()), other);
}

TEST_F(DeckEditTest, ACardCanBeRemovedForAPrice)
{
    Player& player = match.player();
    player.cardHolder->AddCardToDraw(
        std::make_shared<CardData>(77, "trainer_pet_shop", "PetShop", Keywords{"Trainer"}));
    player.cardHolder->AddCardToDraw(
        std::make_shared<CardData>(78, "trainer_dog_wash", "DogWash", Keywords{"Trainer"}));

    struct OpenRemover final : CardRemoverHand {
        void BeginDrag(Card& card) override { CardRemoverHand::BeginDrag(card); }
    };
    SceneObject& frame = player.cardHolder->Object().Parent()->AddChild("Remover");
    frame.MakeRect();
    auto& zone = frame.AddChild("Zone").Add<CardDropZone>();
    auto& button = frame.AddChild("Button").Add<engine::Selectable>();
    // Switched off until the fields are filled in, so that the remover doesn't run without its
    // deck, zone and button.
    frame.SetActive(false);
    auto& remover = frame.Add<OpenRemover>();
    remover.BaseDeckAsset = std::make_shared<DeckAsset>("Removable");
    remover.slotTemplate = CardSlotTemplate("CardSlot").get();
    remover.cardDropZone = &zone;
    remover.removalCost = 8;
    remover.CardRemovalButton = &button;
    frame.SetActive(true);
    match.Frame();
    ASSERT_EQ(remover.HandCount(), 3);
    const std::size_t cards = player.Deck().size();
    EXPECT_EQ(remover.BaseDeckAsset->Cards().Items().size(), cards - 2) << "the shops stay";

    // Drags the front card and ends the drag, with the zone's hover flag set by hand in place of a
    // pointer. The size of the deck afterwards tells whether a card was removed.
    const auto drop = [&](bool onZone, bool isPutDown = true) {
        Card& card = *remover.Hand().front();
        remover.BeginDrag(card);
        zone.MouseOverDropZone = onZone;
        card.EndDragEvent(card, isPutDown);
        match.Frame();
        return player.Deck().size();
    };
    player.SetMoney(7);
    // 7 doesn't cover the cost of 8. With 8, a drop beside the zone or an interrupted one leaves
    // deck and money alone; the card put down on the zone is removed, and the 8 are spent.
    EXPECT_EQ(drop(true), cards);
    player.SetMoney(8);
    EXPECT_EQ(drop(false), cards);
    EXPECT_EQ(drop(true, false), cards) << "an interruption takes it out of the hand";
    EXPECT_EQ(player.Money(), 8);
    EXPECT_EQ(drop(true), cards - 1);
    EXPECT_EQ(player.Money(), 0);
    EXPECT_EQ(remover.HandCount(), 2);
    EXPECT_FALSE(button.IsInteractable());
}

}  // namespace Scrumble
