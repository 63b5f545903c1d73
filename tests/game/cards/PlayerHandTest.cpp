/*
 * Plays a match in simulated time and checks what becomes of cards between the draw pile, the
 * hand, the yard and the discard pile. The fixture waits for a first hand of three; the tests then
 * push touches, call the hand or NonPlayerCardManager, and advance the clock before they look at
 * counts and positions. A Card object is gone once it has been played or discarded, so tests that
 * outlast it hold a Ref, which turns false, or follow its CardData, which moves on to a pile. Many
 * tests let flights, draws, touches and locks overlap on purpose, so their delays are part of what
 * is checked.
 */
#include "engine/base/Time.h"
#include "engine/interface/Layout.h"
#include "engine/interface/Selectable.h"
#include "engine/view/Camera.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/cards/LostDogTooltip.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/yard/YardEntity.h"
#include "support/Listening.h"

namespace Scrumble {

/// A run whose first hand lies there.
class PlayerHandTest : public testing::Test {
protected:
    PlayerHandTest()
    {
        EXPECT_TRUE(match.WaitFor([&] { return hand().HandCount() == 3; }));
        match.Advance(2);  // the cards have arrived and turned over
    }
    // Looked up anew at each call, because a test may leave the run and start another.
    PlayerCardsHand& hand() { return *match.player().cardHolder; }
    // The index is a place in the row at this moment: once a card has left the hand, the same
    // index means another card.
    Card& card(int index) { return *hand().cardsInHand[std::size_t(index)]; }

    static CardDataPtr Dog(int size, std::vector<std::string> traits = {})
    {
        // Counts on through all tests of the process, so that two dogs made here don't share an
        // ID; the first one gets 1001.
        static int id = 1000;
        return std::make_shared<CardData>(++id, "", Constants::SizeToPrefab(size), std::move(traits));
    }
    /// A deck of these cards, all in the draw pile.
    void Deal(std::vector<CardDataPtr> cards)
    {
        // The deck gets its copy of the list first, since the last line moves the cards away. The
        // draw pile is filled after ClearDeck, so that nothing the call does to the piles can
        // affect the new cards.
        hand().BaseDeckAsset->Cards().Items() = cards;
        hand().ClearDeck();
        hand().DiscardPile.clear();
        hand().DrawPile = std::move(cards);
    }
    void Finger(engine::InputEvent::Kind kind, Vector2 world, int finger = 1)
    {
        // Touches arrive in screen coordinates, while the tests think in world coordinates.
        const Vector2 place = engine::Camera::Main()->WorldToScreen(Vector3(world));
        match.runtime.devices.Push(engine::InputEvent::Touch(kind, finger, place));
        // One frame per event, so that the game sees a press, its moves and the release apart from
        // each other.
        match.Frame();
    }
    /// Drags a card as a finger does.
    void Drag(Card& card, Vector2 to, int finger = 1)
    {
        // Read before the press, as the card may move as soon as it is touched.
        const Vector2 from = card.Object().Position().XY();
        Finger(engine::InputEvent::Kind::TouchBegan, from, finger);
        constexpr int kFrames = 12;
        // Twelve moves after the press make thirteen frames. The last step is 12 / 12 and so ends
        // exactly at the target, with the finger still down: a release takes a LetGo of its own.
        for (int i = 1; i <= kFrames; ++i)
            Finger(engine::InputEvent::Kind::TouchMoved, Lerp(from, to, float(i) / kFrames), finger);
    }
    void LetGo(Vector2 world, int finger = 1) { Finger(engine::InputEvent::Kind::TouchEnded, world, finger); }

    TestMatch match;
};

TEST_F(PlayerHandTest, ACardOverTheYardIsTheDogAboveTheFinger)
{
    // A Ref rather than a plain reference, because the test goes on to check that the card is
    // gone.
    const Ref<Card> dragged = &card(1);
    const Vector2 place{1.5f, 0};
    Drag(*dragged, place);
    match.Advance(0.6);
    EXPECT_EQ(dragged->visualState, EntityVisualState::Yard);
    const Vector3 dog = dragged->cardVisual->GetSpawnPosition();
    EXPECT_NEAR(dog.x, place.x, 0.05f);
    EXPECT_GE(dog.y, 3.95f) << "it hangs at the top";
    EXPECT_LE(dog.y, 4.45f);

    // Counted while the dog still hangs from the finger, so that the one more afterwards is due to
    // the release.
    const int inYard = int(YardEntity::ActiveEntities().Count());
    LetGo(place);
    match.Advance(0.2);
    EXPECT_EQ(int(YardEntity::ActiveEntities().Count()), inYard + 1);
    EXPECT_EQ(hand().HandCount(), 2);
    EXPECT_EQ(hand().DiscardPile.size(), 1u);
    EXPECT_FALSE(dragged) << "the card itself is gone";
}

TEST_F(PlayerHandTest, QuickThumbsPlayOneCardAfterTheOther)
{
    const Ref<Card> first = &card(0), second = &card(2);
    const Vector2 place{-2, 0}, next{2, 0};
    Drag(*first, place);
    // Let go without a pause after the last move, unlike in the test before, so that the dog has
    // had no time to reach the finger.
    LetGo(place);
    ASSERT_TRUE(first) << "its dog is still on the way to the finger";
    std::vector<Vector3> landings;
    // Added only after the release: the play is announced later, when the dog has arrived, and the
    // second drag runs in the meantime.
    GameEvents::OnCardPlayed.Add(
        [&](const Ref<Card>& played) { landings.push_back(played->cardVisual->GetSpawnPosition()); });
    Drag(*second, next);
    EXPECT_TRUE(second->IsDragging());
    match.Advance(0.5);
    ASSERT_EQ(landings.size(), 1u);
    // The first dog has to land where its own finger let go, at -2, although by now another finger
    // position, 2, is the current one.
    EXPECT_NEAR(landings[0].x, place.x, 0.25f);
    EXPECT_NEAR(second->Object().Position().x, next.x, 0.05f) << "it stays below the finger when the row closes up";
    LetGo(next);
    match.Advance(0.3);
    EXPECT_EQ(landings.size(), 2u);
    EXPECT_EQ(hand().HandCount(), 1);
    // The card left over was neither dragged nor played; it has to react to touches again after
    // the two drags.
    EXPECT_TRUE(card(0).ImageComponent->catchesTouches);
}

TEST_F(PlayerHandTest, ADogFlungWithinALongFrameFallsBelowTheFinger)
{
    using engine::InputEvent;
    // Grabbed 0.6 beside the middle of the card. The dog must still fall at the finger's x of 2,
    // not at a place shifted by that distance.
    const Vector2 from = card(0).Object().Position().XY() + Vector2{0.6f, 0}, place{2, 0};
    float landing = 0;
    GameEvents::OnCardPlayed.Add([&](const Ref<Card>& played) { landing = played->cardVisual->GetSpawnPosition().x; });
    // The three events are queued together without a frame between them, so that the first long
    // frame finds press, move and release at once.
    for (const auto& [kind, world] : {std::pair{InputEvent::Kind::TouchBegan, from},
                                      {InputEvent::Kind::TouchMoved, place},
                                      {InputEvent::Kind::TouchEnded, place}})
        match.runtime.devices.Push(InputEvent::Touch(kind, 1, engine::Camera::Main()->WorldToScreen(Vector3(world))));
    // Half a second in five coarse frames. If no card were played, landing would stay 0 and the
    // check against 2 would fail.
    for (int i = 0; i < 5; ++i)
        match.runtime.Frame(0.1);
    EXPECT_NEAR(landing, place.x, 0.05f);
}

TEST_F(PlayerHandTest, ACardLetGoOfElsewhereComesBack)
{
    const Ref<Card> dragged = &card(0);
    const Vector3 home = dragged->Object().Position();
    // Down in the left corner, outside the yard, so that the release doesn't count as a play.
    Drag(*dragged, {-8, -4.5f});
    EXPECT_GT(Distance(dragged->Object().Position(), home), 1);
    LetGo({-8, -4.5f});
    match.Advance(0.5);
    ASSERT_TRUE(dragged);
    EXPECT_LT(Distance(dragged->Object().Position(), home), 0.01f);
    EXPECT_EQ(dragged->InteractionState(), UIElementState::None);
    EXPECT_EQ(hand().HandCount(), 3);

    // With the game paused by a lock, even the right place doesn't count, and then not even the touch.
    match.manager().AddLocks({"gameplay"});
    EXPECT_FALSE(hand().EnableRaycasts());
    // The same drag as one that would play the card, but with the lock in place the press already
    // fails, so there is no drag to end.
    Drag(*dragged, {0, 0});
    EXPECT_FALSE(dragged->IsDragging());
    LetGo({0, 0});
    match.manager().RemoveLocks({"gameplay"});
}

TEST_F(PlayerHandTest, ACardLockedUnderTheFingerIsLetGo)
{
    // Hovered and pressed only: it comes down again.
    Card& touched = card(2);
    const Vector2 place = touched.Object().Position().XY();
    Finger(engine::InputEvent::Kind::TouchBegan, place);
    ASSERT_TRUE(touched.IsHovering());
    match.manager().AddLocks({"gameplay"});
    // Switching the look to the yard and back must not make the card interactable again while the
    // lock holds.
    touched.SetVisualState(EntityVisualState::Yard);
    touched.SetVisualState(EntityVisualState::Card);
    EXPECT_FALSE(touched.Object().Get<engine::Selectable>()->IsInteractable()) << "a look opens no lock";
    // The release comes while the card is locked, and still it has to end the hover, or the card
    // would stay raised.
    LetGo(place);
    EXPECT_FALSE(touched.IsHovering());
    match.manager().RemoveLocks({"gameplay"});

    // Held over the yard: it comes back.
    const Ref<Card> held = &card(1);
    const Vector3 home = held->Object().Position();
    Drag(*held, {1, 0});
    match.Advance(0.5);
    ASSERT_EQ(held->visualState, EntityVisualState::Yard);
    match.manager().AddLocks({"gameplay"});
    // Let go over the yard, which would play the card if the lock hadn't come in between. It turns
    // back into a card and returns home, and no dog is left behind.
    LetGo({1, 0});
    match.Advance(0.5);
    ASSERT_TRUE(held);
    EXPECT_EQ(held->visualState, EntityVisualState::Card);
    EXPECT_LT(Distance(held->Object().Position(), home), 0.01f);
    EXPECT_EQ(YardEntity::ActiveEntities().Count(), 0);
    match.manager().RemoveLocks({"gameplay"});
}

TEST_F(PlayerHandTest, TwoFingersHoldOneCard)
{
    const Ref<Card> first = &card(0), second = &card(2);
    const Vector3 home = second->Object().Position();
    Drag(*first, {-1, 0});
    Drag(*second, {2, 0}, 2);
    EXPECT_TRUE(first->IsDragging());
    EXPECT_FALSE(second->IsDragging());
    // Compared exactly, not by distance: the second finger must not have moved the card at all.
    EXPECT_EQ(second->Object().Position(), home);
    LetGo({2, 0}, 2);
    match.Advance(0.5);
    EXPECT_EQ(hand().HandCount(), 3);
    EXPECT_TRUE(first->IsDragging());

    // What vanishes out of the fingers leaves them free at once.
    hand().RemoveCardFromHand(first.Get());
    Drag(*second, {2, 0}, 2);
    EXPECT_TRUE(second->IsDragging());
    match.Advance(0.5);
    // Finger 1 no longer holds a card, so its release plays nothing. Of three cards one was
    // removed and one is played by finger 2, which leaves one in the hand and one dog in the yard.
    LetGo({-1, 0});
    LetGo({2, 0}, 2);
    match.Advance(0.5);
    EXPECT_EQ(hand().HandCount(), 1);
    EXPECT_EQ(YardEntity::ActiveEntities().Count(), 1);
}

TEST_F(PlayerHandTest, AThumbThatRestsOnTheEdgeHoldsNothing)
{
    const Vector2 place{1.5f, 0};
    // Finger 1 goes down far to the left and stays there. A touch that holds no card must not
    // block the second finger as a dragging one would.
    Finger(engine::InputEvent::Kind::TouchBegan, {-9, 0});
    Drag(card(1), place, 2);
    EXPECT_NEAR(card(1).Object().Position().x, place.x, 0.05f);
}

/// Their records are unknown to the deck that begins then, which would be an error in the log.
TEST_F(PlayerHandTest, CardsInTheAirLandNowhereOnceTheRunIsOver)
{
    for (const bool restarts : {true, false}) {
        SCOPED_TRACE(restarts);
        // From here on one card of each sort is under way: one played from the deck, one shown in
        // the middle, one in the hand about to be dragged, and a tag.
        hand().DrawPile = {Dog(4, {"Fostered"})};
        hand().BaseDeckAsset->Cards().Add(hand().DrawPile.front());
        hand().PlayCardFromDeck("dog", {0, 4}, &match.player());
        NonPlayerCardManager::Instance()->CenterAndAddToDeck(Dog(7), {}, true, 0.1f);
        Card& held = *hand().AddCardToHand(Dog(3, {"Fostered"}));
        const Ref<Card> tag =
            match.player().tagHolder->AddCardToHand(CardData::ForTag(*Constants::GetComponent("Daycare")));
        // Long enough for the flights to be in progress and short enough for them not to have
        // ended when the run stops.
        match.Advance(0.4);
        Drag(held, {1, 0});
        if (restarts)
            GameEvents::OnMatchRestartRequested.Raise();
        else
            match.manager().ExitMatch();
        // The sale and the release come after the run was ended, so they meet a match that is
        // already being taken down or replaced.
        match.player().tagHolder->SellCard(*tag);
        LetGo({1, 0});
        if (!restarts) {
            // Leaving takes some frames; a new match may start once the player is inactive. A
            // restart gets there without this step.
            ASSERT_TRUE(match.WaitFor([&] { return match.player().State() == GameState::Inactive; }));
            match.Start();
        }
        ASSERT_TRUE(match.WaitFor([&] { return match.player().IsActive() && match.player().HandCount() == 3; }));
        // Time for leftovers of the old run to land if they still could. They would show as a deck
        // of more than nine cards or as a dog in the yard.
        match.Advance(3);
        EXPECT_EQ(match.player().Deck().size(), 9u);
        EXPECT_EQ(YardEntity::ActiveEntities().Count(), 0);
    }
}

TEST_F(PlayerHandTest, AnEmptyHandRefillsItselfOnceAndShufflesWhenThePileRunsDry)
{
    std::vector<CardDataPtr> cards;
    for (int i = 0; i < 8; ++i)
        cards.push_back(Dog(1 + i % 4));
    Deal(cards);
    match.Advance(0.1);
    // Two cards to draw, five discarded, one in the hand.
    hand().DiscardPile.assign(cards.begin(), cards.begin() + 5);
    // Cards 5, 6 and 7 are put on the pile and the last is drawn at once, which leaves two. The
    // discard pile has five and gets a sixth when the hand is emptied below.
    hand().DrawPile.assign(cards.begin() + 5, cards.end());
    hand().DrawCard(cards[7]);
    int shuffles = 0;
    const Listening count = GameEvents::OnPlayerDeckShuffle.Add([&] { ++shuffles; });
    const int handsBefore = match.player().Stats().totalHandsPlayed;

    hand().AddCardToDiscard(hand().cardsInHand.front().Get(), nullptr);
    // After 0.9 seconds the pause before a new hand isn't over yet.
    match.Advance(0.9);
    EXPECT_EQ(hand().HandCount(), 0) << "a breath between two hands";
    // The two cards of the pile come first. Then it is empty, so the six discarded ones are
    // shuffled in before the third card can be drawn.
    ASSERT_TRUE(match.WaitFor([&] { return hand().HandCount() == 2; }, 1));
    match.Frame();
    EXPECT_EQ(shuffles, 1);
    EXPECT_EQ(hand().HandCount(), 2);
    EXPECT_TRUE(hand().DiscardPile.empty());
    match.Advance(1.1);
    EXPECT_EQ(hand().HandCount(), 3);
    EXPECT_EQ(match.player().Stats().totalHandsPlayed, handsBefore + 1);
    // A second routine started by the same empty hand would draw further cards or shuffle again
    // within these four seconds.
    match.Advance(4);
    EXPECT_EQ(hand().HandCount(), 3) << "only one routine was at work";
    EXPECT_EQ(shuffles, 1);
}

TEST_F(PlayerHandTest, ListenersCanKeepAHandFromCounting)
{
    const auto keep = GameEvents::AddListener<CardEvents::BeforeNewHand>([](CardEvents::BeforeNewHand& event) {
        // The flag concerns the count of the current match alone: HandsPlayed stays as it was,
        // while the total in the statistics still goes up by one.
        event.incrementHandCount = false;
        return ListenerResponse::EventAborted;
    });
    const int played = match.player().HandsPlayed(), total = match.player().Stats().totalHandsPlayed;
    while (hand().HandCount() > 0)
        hand().AddCardToDiscard(hand().cardsInHand.front().Get(), nullptr);
    ASSERT_TRUE(match.WaitFor([&] { return hand().HandCount() == 3; }));
    match.Frame();
    EXPECT_EQ(match.player().HandsPlayed(), played);
    EXPECT_EQ(match.player().Stats().totalHandsPlayed, total + 1);
}

TEST_F(PlayerHandTest, AHandIsCountedOnceAndThenSavedWhateverTheFrames)
{
    int saved = 0, announced = 0;
    // A reference to the live statistics, so the listeners read the value of the moment they are
    // called. That is why the loop keeps a copy in before.
    const auto& total = match.player().Stats().totalHandsPlayed;
    const Listening onSaved = GameEvents::OnGameSaved.Add([&] { saved = total; });
    const Listening onDrawn = GameEvents::OnPlayerHandDrawn.Add([&] { announced = total; });
    // A coarse and a fine step for the same five seconds: neither may skip the count or run it
    // twice.
    for (const double frame : {1.0 / 15, 1.0 / 120}) {
        SCOPED_TRACE(frame);
        const int before = total;
        while (hand().HandCount() > 0)
            hand().AddCardToDiscard(hand().cardsInHand.front().Get(), nullptr);
        for (double passed = 0; passed < 5; passed += frame)
            match.Frame(frame);
        EXPECT_EQ(hand().HandCount(), 3);
        EXPECT_EQ(total, before + 1);
        // This fixes the order: the hand is announced, then counted, then saved. With 4 hands
        // before, listeners see 4, and the save has 5.
        EXPECT_EQ(announced, before) << "listeners see the count of the hands before";
        EXPECT_EQ(saved, before + 1);
    }
}

TEST_F(PlayerHandTest, AFullHandShowsTheCardAndDiscardsIt)
{
    // Filled up by hand, so that the next draw finds no place.
    while (!hand().HandIsFull())
        hand().AddCardToHand(Dog(2));
    EXPECT_EQ(hand().HandCount(), PlayerCardsHand::HAND_MAX);
    const CardDataPtr record = Dog(5);
    hand().DrawPile.push_back(record);
    // DrawCard still returns a card when the hand is full. It has left the draw pile but doesn't
    // count as held, and it goes to the discard pile after it was shown.
    const Ref<Card> shown = hand().DrawCard(record);
    ASSERT_TRUE(shown);
    EXPECT_EQ(shown->HighlightIDs(), std::vector<std::string>{"Deck"}) << "seen in front of an open shop, too";
    EXPECT_EQ(std::ranges::count(hand().DrawPile, record), 0);
    EXPECT_EQ(hand().HandCount(), PlayerCardsHand::HAND_MAX);
    match.Advance(1.2);
    EXPECT_EQ(std::ranges::count(hand().DiscardPile, record), 1);
    EXPECT_FALSE(shown);

    // The same with a card whose traits are being changed in the deck: the earlier flight must not
    // add it to a pile a second time.
    const CardDataPtr changing = Dog(6);
    hand().AddCardToDraw(changing);
    NonPlayerCardManager::Instance()->AddTraitToCardInDeckEffect(changing, {}, {}, {"Sleepy"}, {});
    match.Advance(2.7);  // it flies back into the deck
    hand().DrawCard(changing);
    match.Advance(1.2);
    EXPECT_EQ(std::ranges::count(hand().DiscardPile, changing), 1);

    card(0).played = true;
    EXPECT_FALSE(hand().HandIsFull()) << "a card that was played takes no place";
}

TEST_F(PlayerHandTest, PilesKeepTheirLimitAndThePetShop)
{
    const auto petShop = std::make_shared<CardData>(1, "trainer_pet_shop", "PetShop",
                                                    std::vector<std::string>{"Trainer", "OpenPetShop"});
    std::vector<CardDataPtr> cards{petShop};
    // Three more than the limit, with the pet shop in front, where removing from the beginning
    // would hit it first.
    while (int(cards.size()) < PlayerCardsHand::DECK_MAX + 3)
        cards.push_back(Dog(1));
    hand().BaseDeckAsset->Cards().Items().insert(hand().BaseDeckAsset->Cards().Items().end(), cards.begin(),
                                                 cards.end());
    hand().DiscardPile = cards;
    match.Frame();
    // Three dogs are gone and the pet shop has kept its place at the front.
    EXPECT_EQ(int(hand().DiscardPile.size()), PlayerCardsHand::DECK_MAX);
    EXPECT_EQ(hand().DiscardPile.front(), petShop);

    // Nothing that may go: the pile stays, and the game goes on.
    hand().DiscardPile.assign(PlayerCardsHand::DECK_MAX + 2, petShop);
    match.Frame();
    EXPECT_EQ(int(hand().DiscardPile.size()), PlayerCardsHand::DECK_MAX + 2);
}

TEST_F(PlayerHandTest, ADeckWithoutDogsGetsOneLostDog)
{
    Deal({std::make_shared<CardData>(1, "trainer_bone", "Bone", std::vector<std::string>{"Trainer", "Bone"})});
    match.Advance(0.2);
    EXPECT_EQ(hand().HandCount(), 1);
    // The size isn't fixed, so the test accepts the whole range from 1 to 10. The tooltip is what
    // tells this dog from others.
    const int size = card(0).Data()->Size();
    EXPECT_GE(size, 1);
    EXPECT_LE(size, 10);
    EXPECT_TRUE(card(0).Object().Get<LostDogTooltip>());
}

TEST_F(PlayerHandTest, CardsLeaveTheRunFromExactlyOnePile)
{
    const CardDataPtr fostered = Dog(3, {"Fostered"});
    Card* held = hand().AddCardToHand(fostered);
    int told = 0;
    const Listening count = GameEvents::OnFosteredCardRemoved.Add([&](const Ref<Card>&) { ++told; });
    // A fostered card leaves the run when it has been played: it goes from the hand and the deck,
    // is announced once and doesn't reach the discard pile.
    hand().ResolveCardAfterPlay(held);
    EXPECT_EQ(told, 1);
    EXPECT_FALSE(hand().BaseDeckAsset->ContainsID(*fostered));
    EXPECT_EQ(std::ranges::count(hand().DiscardPile, fostered), 0);
    EXPECT_EQ(hand().HandCount(), 3);

    const CardDataPtr drawn = Dog(4);
    hand().AddCardToDraw(drawn);
    // The same record lies in both piles here. Removing it takes the entry of the draw pile and
    // leaves the discarded one.
    hand().DiscardPile.push_back(drawn);
    hand().RemoveCardFromPlay(drawn);
    EXPECT_EQ(std::ranges::count(hand().DrawPile, drawn), 0);
    EXPECT_EQ(std::ranges::count(hand().DiscardPile, drawn), 1);

    // Has to be set before the call: a record the deck doesn't know is reported as an error, and
    // nothing is removed in its place.
    match.expectsErrors = true;
    const std::size_t before = hand().BaseDeckAsset->Cards().Items().size();
    hand().RemoveCardFromPlay(Dog(7));
    EXPECT_EQ(hand().BaseDeckAsset->Cards().Items().size(), before);
}

TEST_F(PlayerHandTest, ACardShownAndDiscardedStaysInTheRun)
{
    const CardDataPtr card = Dog(7);
    NonPlayerCardManager::Instance()->CenterAndAddToDeck(card, {}, true, 0.5f);
    ASSERT_TRUE(match.WaitFor([&] { return !hand().DiscardPile.empty(); }, 4));
    // The deck update comes after the card has landed in the discard pile and must leave it there,
    // as a card that belongs to the run.
    hand().BaseDeckAsset->OnDeckUpdate();
    EXPECT_EQ(hand().DiscardPile, std::vector{card});
}

TEST_F(PlayerHandTest, ADiscardCanBeRefused)
{
    const auto refuse = GameEvents::AddListener<CardEvents::DiscardCard>([](CardEvents::DiscardCard& event) {
        // The flag decides, not the response: the listener returns Continue, and still the discard
        // doesn't take place.
        event.aborted = true;
        return ListenerResponse::Continue;
    });
    hand().AddCardToDiscard(&card(0), nullptr);
    EXPECT_EQ(hand().HandCount(), 3);
    EXPECT_TRUE(hand().DiscardPile.empty());
}

TEST_F(PlayerHandTest, TwoWhoDiscardTheSameCardDiscardItOnce)
{
    Card& sent = card(0);
    // The second call comes while the card is still on its way from the first. Both would end
    // within the 0.2 seconds below, but one entry may result.
    for (int i = 0; i < 2; ++i)
        NonPlayerCardManager::Instance()->DiscardCardFromHand(&sent, nullptr, {}, {}, 0.1f);
    match.Advance(0.2);
    EXPECT_EQ(hand().DiscardPile.size(), 1u);
}

TEST_F(PlayerHandTest, CardsOfTheDrawPileAreFoundByWhatTheyAre)
{
    struct Case {
        const char* filter;
        std::vector<int> sizes;
    };
    const std::vector<CardDataPtr> pile{Dog(1), Dog(10), Dog(5), Dog(3, {"Barky"})};
    // "1" must not match the dog of size 10 as well, and "Barky" goes by trait. No card here has
    // "Cool", so for that filter the whole pile is open to choice. Sizes are listed in ascending
    // order because the set is sorted.
    for (const Case& c : {Case{"5", {5}}, {"1", {1}}, {"Barky", {3}}, {"Cool", {1, 3, 5, 10}}}) {
        std::set<int> found;
        // The choice is random. With four equally likely cards, 40 rounds miss a given one about
        // once in 100,000 runs, so the set shows every card that can be chosen.
        for (int i = 0; i < 40; ++i) {
            hand().DrawPile = pile;
            Card* played = hand().PlayCardFromDeck(c.filter, {0, 4}, nullptr);
            ASSERT_TRUE(played);
            found.insert(played->Data()->Size());
            EXPECT_EQ(hand().DrawPile.size(), 3u);
            // Taken away again before the next round, so that forty cards don't play themselves
            // out in the yard.
            NonPlayerCardManager::Instance()->DestroyTemporaryCard(played);
        }
        EXPECT_EQ(std::vector<int>(found.begin(), found.end()), c.sizes) << c.filter;
    }
    // Who squints takes a Rock for a 2, and yet it comes along with no Pack of 2s.
    match.player().tagHolder->AddCardToHand(CardData::ForTag(*Constants::GetComponent("Squint")));
    match.Frame();
    const auto rock = std::make_shared<CardData>(1, "discipline_rock", "Rock", std::vector<std::string>{"Rock"});
    ASSERT_EQ(rock->Size(), 2);
    // If the Rock could be chosen as often as the dog, ten rounds without it would happen once in
    // 1024 runs.
    for (int i = 0; i < 10; ++i) {
        hand().DrawPile = {rock, Dog(2)};
        Card* played = hand().PlayCardFromDeck("2", {0, 4}, nullptr);
        EXPECT_NE(played->Data(), rock);
        NonPlayerCardManager::Instance()->DestroyTemporaryCard(played);
    }
    hand().DrawPile.clear();
    EXPECT_EQ(hand().PlayCardFromDeck("dog", {}, nullptr), nullptr);
}

TEST_F(PlayerHandTest, ACardSentOffTwiceIsPlayedOnce)
{
    // The record is taken beforehand, as the card object doesn't outlast its play.
    const CardDataPtr record = card(0).Data();
    for (int i = 0; i < 2; ++i)
        NonPlayerCardManager::Instance()->AutoPlayFromHand(&card(0), nullptr, 0.2f);
    match.Advance(0.5);
    EXPECT_EQ(std::ranges::count(hand().DiscardPile, record), 1);
    EXPECT_EQ(hand().HandCount(), 2);
}

TEST_F(PlayerHandTest, AFingerIsStrongerThanWhoeverSendsItsCardOff)
{
    NonPlayerCardManager& mover = *NonPlayerCardManager::Instance();
    // Three ways to move a card by itself, each taking 0.8 seconds, started while a finger already
    // holds it.
    const std::pair<const char*, std::function<void(Card*)>> cases[] = {
        {"changed", [&](Card* held) { mover.ModifyCardInHand(held, {}, 0.8f); }},
        {"discarded",
         [&](Card* held) {
             mover.DiscardCardFromHand(held, nullptr, {-12, -8}, {}, 0.8f);
         }},
        {"played", [&](Card* held) { mover.AutoPlayFromHand(held, nullptr, 0.8f); }},
    };
    for (const auto& [name, sendOff] : cases) {
        SCOPED_TRACE(name);
        Card* held = &card(0);
        const CardDataPtr record = held->Data();
        const Vector2 place{2.2f, 0};
        Drag(*held, place);
        sendOff(held);
        // The release comes after 0.5 seconds, when the movement of 0.8 would still be running.
        // Had it won, the dog wouldn't fall at the finger.
        match.Advance(0.5);
        LetGo(place);
        match.Advance(0.3);
        ASSERT_EQ(YardEntity::ActiveEntities().Count(), 1);
        YardEntity& dog = **YardEntity::ActiveEntities().begin();
        EXPECT_NEAR(dog.Object().Position().x, place.x, 0.3f);
        EXPECT_GT(dog.Object().Position().y, -3);
        // The movement's time has run out by now; had it also finished its work, the record would
        // lie in the discard pile twice.
        match.Advance(1);
        EXPECT_EQ(std::ranges::count(hand().DiscardPile, record), 1);
        // The next case expects exactly one dog again, and it takes the next card, as this one has
        // left the hand.
        YardEntity::DestroyYardEntity(&dog);
        match.Advance(0.1);
    }
}

TEST_F(PlayerHandTest, ACardThatIsPlayedMeanwhileIsStillChanged)
{
    NonPlayerCardManager& mover = *NonPlayerCardManager::Instance();
    // Works on the data, not on the look of the card, so the trait can be checked on the record
    // and on the dog made from it.
    const auto change = [&](Card* held) {
        mover.ModifyCardDataInHand(held, [](CardData& dog) { dog.AddBehaviour("Cool"); });
    };
    const auto play = [&](Card* held) { mover.AutoPlayFromHand(held, nullptr, 0.8f); };
    const std::pair<const char*, std::function<void(Card*)>> cases[] = {
        {"by the player",
         [&](Card* held) {
             change(held);
             Drag(*held, {2, 0});
             LetGo({2, 0});
         }},
        {"by itself",
         [&](Card* held) {
             change(held);
             match.Advance(0.3);
             play(held);
         }},
        {"by itself, already before",
         [&](Card* held) {
             play(held);
             // After 0.3 of 0.8 seconds the card is on its way to the yard when the change
             // arrives; it must not be called back or lose the change.
             match.Advance(0.3);
             change(held);
         }},
    };
    for (const auto& [name, happens] : cases) {
        SCOPED_TRACE(name);
        const CardDataPtr record = card(0).Data();
        happens(&card(0));
        match.Advance(0.9);
        ASSERT_EQ(YardEntity::ActiveEntities().Count(), 1);
        YardEntity& dog = **YardEntity::ActiveEntities().begin();
        EXPECT_GT(dog.Object().Position().y, 0) << "it falls from above";
        EXPECT_TRUE(record->HasTrait("Cool"));
        // The dog has to know the trait as well: a record changed after the dog was made from it
        // would pass the check above but not this one.
        EXPECT_TRUE(dog.HasTrait("Cool"));
        YardEntity::DestroyYardEntity(&dog);
        match.Advance(0.1);
    }
}

TEST_F(PlayerHandTest, ACardThatIsDiscardedMeanwhileDoesntComeBack)
{
    NonPlayerCardManager& mover = *NonPlayerCardManager::Instance();
    const Vector3 place{-4, 1, 0};
    mover.ModifyCardDataInHand(&card(0), [](CardData& dog) { dog.Promote(); });
    mover.DiscardCardFromHand(&card(0), nullptr, place, {}, 1.5f);
    // Just short of the 1.5 seconds of the flight, so the card still exists and should be nearly
    // there. The change, begun first, would otherwise have drawn it back to the hand.
    match.Advance(1.45);
    EXPECT_LT((card(0).Object().Position() - place).Length(), 0.5f);
}

TEST_F(PlayerHandTest, AChangedCardCoversOthersOnlyOnItsWay)
{
    NonPlayerCardManager::Instance()->ModifyCardDataInHand(&card(0), [](CardData& dog) { dog.Promote(); });
    match.Advance(0.2);
    EXPECT_TRUE(card(0).OverridesSorting());
    // The override has to end with the flight, or the card would go on covering its neighbours in
    // the row.
    match.Advance(2);
    EXPECT_FALSE(card(0).OverridesSorting());
}

TEST_F(PlayerHandTest, AGapOpensBesideAHoveredCard)
{
    const auto gap = [&](int index) {
        hand().cardsInHand[std::size_t(index)]->ForceHover(true);
        const SceneObject& spacer = *hand().spacerRight;
        // An inactive spacer keeps its last width, so it counts as 0 here instead of being read.
        const float width = spacer.IsActiveSelf() ? spacer.Get<engine::LayoutElement>()->preferred.x : 0;
        hand().cardsInHand[std::size_t(index)]->ForceHover(false);
        return width;
    };
    EXPECT_EQ(gap(0), 0) << "three cards lie side by side";
    // With a fourth card the row overlaps, and the hovered card needs room on its right.
    hand().AddCardToHand(Dog(1));
    match.Frame();
    EXPECT_EQ(gap(0), 100);
    EXPECT_EQ(gap(3), 0) << "nothing covers the last one";
    EXPECT_FALSE(hand().spacerRight->IsActiveSelf());
}

TEST_F(PlayerHandTest, LeavingTheRunWhileAHandIsDrawnLeavesNothingBehind)
{
    while (hand().HandCount() > 0)
        hand().AddCardToDiscard(hand().cardsInHand.front().Get(), nullptr);
    // Within the pause between two hands, when the new one is due but no card has been drawn.
    match.Advance(0.3);
    match.Leave();
    match.Advance(3);
    match.Start();
    ASSERT_TRUE(match.WaitFor([&] { return hand().HandCount() == 3; }));
    // A drawing routine left from the first run would add cards to the new hand in this time.
    match.Advance(3);
    EXPECT_EQ(hand().HandCount(), 3);
}

}  // namespace Scrumble
