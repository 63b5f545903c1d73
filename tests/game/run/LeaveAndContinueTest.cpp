/*
 * Checks that a run which is left and continued ends up where it would have been if played on. The
 * main test sets up a moment, saves it, plays on to rest, then puts the saved text back and comes
 * to rest a second time; both Rest values must be equal. AtRest is the yardstick for this: it
 * passes through shops and waits until nothing is in flight. The other tests look closer at single
 * things, such as what a shop offers or what a file holds right after a merge. All work on one
 * autosave file, so a text that is needed later has to be read before the run goes on.
 */
#include <gmock/gmock.h>

#include "engine/view/Camera.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/rules/ChallengeManager.h"
#include "game/run/GameSnapshot.h"
#include "game/run/GoalManager.h"
#include "game/shops/CardShop.h"
#include "game/shops/DeckPeekHand.h"
#include "game/shops/DeckPeekManager.h"
#include "game/shops/DisciplinePopup.h"
#include "game/shops/DogWash.h"
#include "game/shops/TagShop.h"
#include "game/tags/DogTag.h"
#include "game/yard/MergeManager.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardEntity.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "game/yard/traits/Crated.h"
#include "game/yard/traits/Zoomy.h"

using namespace Scrumble;

namespace {

/// A run is left in the middle of something, and gone on with.
class LeaveAndContinue : public testing::Test {
protected:
    /// What counts once everything is at rest.
    struct Rest {
        // AtRest fills these fields by position, so a new one must go into the same place there,
        // and into PrintTo if failures are to show it.
        int money, score, cards, discarded, handsLeft, goalsFailed, goalsMet;
        std::vector<std::string> deck, yard, tags;
        // Compares field by field, and the lists element by element in their order. That is why
        // AtRest sorts the deck and the yard; the tags stay unsorted, so a change in their order
        // counts as a difference.
        bool operator==(const Rest&) const = default;
        // GoogleTest finds this function by its name and argument type and uses it to print both
        // sides when EXPECT_EQ fails.
        friend void PrintTo(const Rest& rest, std::ostream* out)
        {
            *out << "money " << rest.money << ", score " << rest.score << ", cards in the hand " << rest.cards
                 << ", discarded " << rest.discarded << ", hands " << rest.handsLeft << ", failed " << rest.goalsFailed
                 << ", met " << rest.goalsMet << ", deck " << testing::PrintToString(rest.deck) << ", yard "
                 << testing::PrintToString(rest.yard) << ", tags " << testing::PrintToString(rest.tags);
        }
    };

    Player& player() const { return match.player(); }
    PlayerCardsHand& hand() const { return *player().cardHolder; }

    // The first hand counts as played without any card being played, so a fresh run has
    // HandsPerGoal - 1 hands left.
    void Begin()
    {
        match.Start();
        ASSERT_TRUE(match.WaitFor([&] { return player().HandsPlayed() == 1; }));
    }
    /// Goes through the shops that open by themselves, buying nothing; of all disciplines it takes the vet's bill.
    void PassShop()
    {
        const Ref<Shop> shop = GameEvents::ActiveShop.Current();
        if (!shop)
            return;
        EXPECT_TRUE(player().InShop());
        // AtRest calls this again and again while it waits, so the same shop can be met several
        // times. Comparing with lastShop notes each visit once.
        if (shop != lastShop)
            visits.push_back(shop->ID());
        // A discipline takes two calls: the first deals the popup a single known card, the next
        // finds the same popup and picks that card. With a fixed card both ways of playing on get
        // the same discipline, so their results can be compared.
        if (auto* popup = dynamic_cast<DisciplinePopup*>(shop.Get()); !popup)
            Shop::CloseShop();
        else if (shop == lastShop)
            popup->SelectCardIndex(0);
        else
            popup->Deal({std::make_shared<CardData>(903, "", "VetBill", std::vector<std::string>{"vetbill"})});
        lastShop = shop;
    }
    Rest AtRest()
    {
        visits.clear();
        int quietFrames = 0;  // an item that opens a shop lies there for a second
        EXPECT_TRUE(match.WaitFor([&] {
            PassShop();
            // The hand must be there and complete as well: between two hands nothing may be in
            // flight for a moment, although the run is not at rest.
            const bool isQuiet = !player().InShop() && player().HandCount() > 0 && !hand().IsAwaitingNewHand() &&
                                 !player().IsJostling() && Promise::All().empty();
            // One unquiet check sets the count back to 0, so it takes 91 quiet ones in a row. If
            // coins start flying after 80, the count begins again once they have landed.
            quietFrames = isQuiet ? quietFrames + 1 : 0;
            return quietFrames > 90;
        }));
        Rest rest{player().Money(),
                  player().Score(),
                  player().HandCount(),
                  player().DiscardCount(),
                  player().HandsPerGoal - player().HandsPlayed(),
                  player().TotalGoalsFailed(),
                  player().TotalGoalsFinished(),
                  {},
                  {},
                  {}};
        // Gives the body followed by the traits as GoogleTest prints them, such as Dog-x2{ "Royal"
        // }, or Dog-x2{} without traits. The tests below compare with exactly this form.
        const auto name = [](const CardData& card) {
            return card.BaseDogPrefab() + testing::PrintToString(card.Behaviours());
        };
        for (const CardDataPtr& card : player().Deck())
            rest.deck.push_back(name(*card));
        // Entries that are empty or already destroyed are passed over, so a dog that has just gone
        // is not counted as part of the yard.
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            if (entity && !entity->IsDestroyed())
                rest.yard.push_back(name(*entity->EntityData()));
        for (const CardDataPtr& tag : player().AllTags())
            rest.tags.push_back(tag->BaseComponent());
        // The order of the piles and of the yard may differ between playing on and continuing;
        // only what is in them has to agree.
        std::ranges::sort(rest.deck);
        std::ranges::sort(rest.yard);
        return rest;
    }
    // Continues from the autosave as it stands after leaving, whereas GoOnFrom first puts a text
    // from an earlier moment in its place.
    void LeaveAndGoOn()
    {
        match.Leave();
        ASSERT_TRUE(match.Continue());
    }
    /// Whatever was saved since.
    void GoOnFrom(const std::string& saved)
    {
        // Leaving comes first, so whatever it may write to the autosave is replaced by the given
        // text and not the other way round.
        match.Leave();
        engine::Files::Delete(GameSnapshot::AutosaveFilePath());
        engine::Files::WriteNew(GameSnapshot::AutosaveFilePath(), saved);
        match.manager().SetTargetSnapshot("autosave.json");
        match.manager().ContinueGame();
        ASSERT_TRUE(match.WaitFor([&] { return player().IsActive(); }));
    }
    /// All cards but `left` are played at once, as tags do it.
    void PlayHand(int left = 0)
    {
        // Takes cards from the back of the hand without calling PlayCard on them. The loop ends
        // because each discard makes the hand smaller.
        while (player().HandCount() > left)
            hand().AddCardToDiscard(player().Hand().back().Get(), nullptr);
    }

    Card* Hang(const char* tag)
    {
        // The tag must exist, as the result of the search is dereferenced. The card is returned so
        // that a moment can go on to sell it.
        Card* card = player().tagHolder->AddCardToHand(CardData::ForTag(
            *Constants::FindOfType<DogTag>([tag](const DogTag& one) { return one.ID() == std::string_view(tag); })));
        match.Frame();
        return card;
    }

    /// As if the player had dropped it.
    void PutShop(const char* body, const char* keyword)
    {
        // The wait is for any active shop, so it would end at once if another one were already
        // open.
        Spawning::SpawnEntity(std::make_shared<CardData>(902, "", body, std::vector<std::string>{"Trainer", keyword}),
                              Vector3{0, -2, 0});
        EXPECT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); }));
    }
    /// Drags the first tool into the tub.
    void UseTool()
    {
        // The cast is to a reference, so it throws std::bad_cast if the open shop is not a dog
        // wash.
        auto& wash = dynamic_cast<DogWash&>(*GameEvents::ActiveShop.Current());
        match.Advance(1);
        using engine::InputEvent;
        const Vector2 tool = wash.cardsInHand.front()->Object().Position().XY() / engine::kCanvasUnit;
        // Touches are given from another origin than the tool's position, hence the offset. A tool
        // at (100, -300) is touched at (1060, 240), and the tub lies at (1030, 632).
        const Vector2 from{960 + tool.x, 540 + tool.y}, tub{1030, 1080 - 448};
        // A frame follows every event, so that the game sees the drag as a movement over time and
        // not as one jump.
        const auto touch = [&](InputEvent::Kind kind, Vector2 place) {
            match.runtime.devices.Push(InputEvent::Touch(kind, 1, place));
            match.Frame();
        };
        touch(InputEvent::Kind::TouchBegan, from);
        // Goes in a straight line in twelve equal steps. From (1060, 240) the sixth lands on
        // (1045, 436) and the twelfth on the tub itself. Without the float the division would give
        // 0 for every step but the last.
        for (int i = 1; i <= 12; ++i)
            touch(InputEvent::Kind::TouchMoved, from + (tub - from) * (float(i) / 12));
        match.Advance(0.2);
        touch(InputEvent::Kind::TouchEnded, tub);
        // Makes sure that the drag did something; otherwise the tests that build on it would
        // compare an untouched dog wash.
        EXPECT_LT(wash.HandCount(), 3) << "no tool was used";
    }

    // Does not start a run by itself, because the test of all moments begins and leaves a run for
    // each of them within this one match.
    TestMatch match{{.starts = false, .items = true, .effects = true}};
    std::vector<std::string> visits;  ///< the shops that opened on the way to rest
    // The shop that PassShop met last, by which it tells a new visit from one that goes on.
    Ref<Shop> lastShop;
};

// Looks for a promise that carries an entity, unlike one for mere points or money.
bool IsSomethingFlyingIntoTheYard()
{
    return std::ranges::any_of(Promise::All(), [](const PromisePtr& one) { return one->entity.has_value(); });
}

// Takes the body by name where CardData::ForDog takes a size, so it can also make things that have
// none, such as a Rock or the Scissors.
CardDataPtr DogCard(const char* body, std::vector<std::string> traits = {})
{
    return std::make_shared<CardData>(901, "", body, std::move(traits));
}

void SendOffZoomyDog()
{
    Spawning::SpawnEntity(DogCard("Dog-x2", {"Zoomy"}), Vector3{-2, -2, 0})->TryGetTrait<Zoomy>()->TryZoom();
    // If nothing were in flight here, the moments that use this would save a yard at rest and
    // prove nothing.
    EXPECT_TRUE(IsSomethingFlyingIntoTheYard());
}

}  // namespace

TEST_F(LeaveAndContinue, LosesNothingThatIsOnItsWay)
{
    struct Moment {
        const char* name;
        std::function<void()> begin;
        // Compared in order with the visits of the continued run; left out, it means that no shop
        // may open.
        std::vector<std::string> shops = {};  ///< that open when the run goes on
    };
    const Moment moments[] = {
        {"nothing happens", [&] { match.Advance(1); }},
        {"bones and coins fly",
         [&] {
             match.manager().GivePoints(120, Vector3{});
             match.manager().GiveMoney(7, Vector3{});
             match.Advance(0.4);
             // Confirms that the save will fall into the flight. If flights became shorter than
             // the 0.4 seconds above, this would fail instead of the moment quietly testing
             // nothing.
             EXPECT_FALSE(Promise::All().empty());
         }},
        {"they still fly when a challenge comes that pays nothing",
         [&] {
             ChallengeManager::Instance()->PlayChallenge("dopaminedetox");
             match.manager().GivePoints(120, Vector3{});
             match.manager().GiveMoney(7, Vector3{});
             match.Advance(0.2);
         }},
        {"a Zoomy dog flies",
         [&] {
             SendOffZoomyDog();
             match.Advance(0.3);
         }},
        {"a buried dog flies to the discard pile",
         [&] {
             Hang("Overstimulated");
             Spawning::SpawnEntity(DogCard("Dog-x2", {"Zoomy"}), Vector3{0, -2, 0})->TryGetTrait<Zoomy>()->TryZoom();
             match.Advance(0.3);
         }},
        {"a card flies into the yard",
         [&] {
             NonPlayerCardManager::Instance()->PlayTemporaryCard(DogCard("Dog-x3"));
             match.Advance(0.3);
         }},
        {"a Fostered card flies from the draw pile into the yard",
         [&] {
             const CardDataPtr dog = DogCard("Dog-x2", {"Fostered"});
             // The card has to lie in the draw pile before PlayFromPile can take it from there.
             hand().AddCardToDraw(dog);
             EXPECT_TRUE(NonPlayerCardManager::Instance()->PlayFromPile(dog, {}, nullptr));
             match.Advance(0.3);
         }},
        {"bones wait for a Zoomy dog to land",
         [&] {
             Hang("False Start");
             SendOffZoomyDog();
             match.Advance(0.3);
         }},
        {"coins fly that a tag doubles",
         [&] {
             Hang("Double or Nothing");
             match.manager().GiveMoney(7, Vector3{});
             match.Advance(0.9);
             EXPECT_FALSE(Promise::All().empty());
         }},
        {"a tag pays for a card once it is discarded",
         [&] {
             Hang("Bribe");
             // The trait comes to a card that is already in the hand, so the event is raised once
             // more by hand to let its listeners look at the hand with a Sleepy card in it.
             player().Hand().front()->Data()->AddBehaviour("Sleepy");
             GameEvents::OnPlayerHandDrawn();
             match.Advance(0.3);
         }},
        {"a discipline puts three rocks into the deck",
         [&] {
             Spawning::SpawnEntity(DogCard("BinScavenger", {"binscavenger"}), Vector3{});
             match.Advance(1.5);
         }},
        {"a dog flies into the deck",
         [&] {
             NonPlayerCardManager::Instance()->ShowCardAndAddToDeck(DogCard("Dog-x7"));
             match.Advance(1);
         }},
        {"two traits fly to a card of the deck",
         [&] {
             const CardDataPtr card = player().Deck().back();
             // The second trait sets off 0.3 seconds after the first, so two flights to the same
             // card are under way at different stages when the run is saved. The check after the
             // loop makes sure that neither has arrived.
             for (const char* trait : {"Barky", "Cool"}) {
                 NonPlayerCardManager::Instance()->AddTraitToCardInDeckEffect(
                     card, NonPlayerCardManager::DeckPosition(), Vector3{}, {trait});
                 match.Advance(0.3);
             }
             EXPECT_FALSE(card->HasTrait("Barky") || card->HasTrait("Cool"));
         }},
        {"a sold tag sends ten dogs into the deck",
         [&] {
             Card* tag = Hang("101");
             player().tagHolder->SellCard(*tag);
             match.Advance(0.3);
         }},
        {"a card of the hand is being changed",
         [&] {
             NonPlayerCardManager::Instance()->ModifyCardDataInHand(player().Hand().front(),
                                                                    [](CardData& card) { card.AddBehaviour("Cool"); });
             match.Advance(0.3);
         }},
        {"a card flies from the hand to the discard pile",
         [&] {
             NonPlayerCardManager::Instance()->DiscardCardFromHand(player().Hand().front().Get(), nullptr, {}, {},
                                                                   1.5f);
             match.Advance(0.3);
         }},
        {"a tag that is used up slides away",
         [&] {
             // The Extra Good dog uses up the tag, and that brings a dog wash, which the continued
             // run still has to open.
             Hang("Star Pupil");
             Spawning::SpawnEntity(DogCard("Dog-x2", {"Extra Good"}), Vector3{-2, -2, 0});
             match.Advance(0.3);
         },
         {"dogwash"}},
        {"a tag turns a drawn card into another one",
         [&] {
             Hang("Daydreamer");
             Hang("Outbreak");  // gives it Fleas on the way
             const CardDataPtr dog = DogCard("Dog-x7", {"Sleepy"});
             // The card is put into the draw pile and then drawn by its data, so it is certain
             // which card the two tags act on.
             hand().AddCardToDraw(dog);
             hand().DrawCard(dog);
             match.Advance(0.3);
         }},
        {"a discarded card is about to fall into the yard instead",
         [&] {
             Hang("Secret Tunnel");
             NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
             mover->DiscardCardFromHand(player().Hand().front().Get(), mover, {}, {}, 1.5f);
             match.Advance(0.3);
         }},
        {"two dogs are about to merge when a shop is closed",
         [&] {
             YardEntity* left = Spawning::SpawnEntity(CardData::ForDog(2), Vector3{-3, -2, 0});
             YardEntity* right = Spawning::SpawnEntity(CardData::ForDog(2), Vector3{3, -2, 0});
             PutShop("DogWash", "OpenDogWash");
             // The merge is registered last, when PutShop has already waited for the shop to open,
             // so it is pending while the shop is still there. The dogs lie six units apart, so
             // the merge comes from this call and not from their touching.
             MergeManager::Instance()->RegisterMergeCandidate(left, right, {});
         },
         {"dogwash"}},
        {"a discipline shuffles the deck before it acts",
         [&] {
             Hang("TaxReturn");
             Spawning::SpawnEntity(DogCard("RunAway", {"runaway"}), Vector3{});
             match.Advance(0.3);
         }},
        {"a dog has dug up a card before the next hand comes",
         [&] {
             PlayHand();
             // No frame passes between the two calls, so this card is drawn while the next hand is
             // still to come.
             hand().DrawCard(-1);
             match.Advance(0.2);
         }},
        {"the last card of a hand was just played",
         [&] {
             PlayHand();
             match.Advance(0.2);
         }},
        {"the pile is shuffled while a hand is drawn",
         [&] {
             bool shuffled = false;
             // The listener writes to a local variable by reference, so it must be ended before
             // this lambda returns.
             engine::Subscription listener = GameEvents::OnPlayerDeckShuffle.Add([&shuffled] { shuffled = true; });
             for (int hands = 0; hands < 4 && !shuffled; ++hands) {
                 PlayHand();
                 // Ends either with the shuffle or with a complete new hand, so that the next
                 // PlayHand has cards to discard. The result is not checked here, because the
                 // expectation after the loop fails if no shuffle came within four hands.
                 match.WaitFor([&] { return shuffled || (player().HandCount() > 0 && !hand().IsAwaitingNewHand()); });
             }
             listener.End();
             EXPECT_TRUE(shuffled);
             match.Advance(0.3);
         }},
        {"the pile is shuffled, though all cards are in the hand",
         [&] {
             Hang("TaxReturn");
             Hang("Big Paw");
             // With the draw pile gone, the cards of the hand are all there is. The next hand can
             // then only be made by shuffling the ones just discarded. The loop ends because each
             // removal shortens the draw pile.
             while (!player().Draw().empty())
                 hand().RemoveCardFromPlay(player().Draw().front());
             PlayHand();
             EXPECT_TRUE(match.WaitFor([&] { return player().HandCount() == 3; }));
             match.Advance(0.3);
         }},
        {"the dog wash flies",
         [&] {
             // 150 points are enough for the first goal, and meeting it sends the dog wash. The
             // wait stops as soon as that is in flight, so the save falls into it.
             match.manager().GivePoints(150, Vector3{});
             EXPECT_TRUE(match.WaitFor(IsSomethingFlyingIntoTheYard));
         },
         {"dogwash"}},
        {"the dog wash is open", [&] { PutShop("DogWash", "OpenDogWash"); }, {"dogwash"}},
        {"a tool of the dog wash was just used",
         [&] {
             PutShop("DogWash", "OpenDogWash");
             UseTool();
         }},
        {"a card of the pet shop was just bought",
         [&] {
             // The money is there before the shop opens, because the purchase below has to
             // succeed.
             player().SetMoney(500);
             PutShop("PetShop", "OpenPetShop");
             match.Advance(0.2);
             CardShop& shop = *GameEvents::ActiveCardShop();
             EXPECT_TRUE(shop.BuyCard(shop.cardsInHand.front().Get()));
         }},
        {"new stock was just paid for",
         [&] {
             PutShop("PetShop", "OpenPetShop");
             match.Advance(0.2);
             GameEvents::ActiveCardShop()->ReRollShop();
         }},
        {"a second shop waits",
         [&] {
             PutShop("DogWash", "OpenDogWash");
             // Spawned directly, since the wait in PutShop would end at once with the dog wash
             // already open. When the run goes on, the two shops have to come in the same order.
             Spawning::SpawnEntity(
                 std::make_shared<CardData>(904, "", "PetShop", std::vector<std::string>{"Trainer", "OpenPetShop"}),
                 Vector3{1, -2, 0});
             match.Advance(2);
         },
         {"dogwash", "shop"}},
        {"a discipline is to be chosen",
         [&] {
             Hang("Underachiever");
             // Sets the counter to its limit, so that the hand played next is the last one and the
             // goal is missed.
             player().SetHandsPlayed(player().HandsPerGoal);
             PlayHand();
             // All that was paid for missing the goal is there.
             EXPECT_TRUE(match.WaitFor([] { return GameEvents::ActiveShop.Current() && Promise::All().empty(); }));
         },
         {"disciplineShop"}},
        {"a dog that has once played itself is drawn again, no longer Zoomy",
         [&] {
             Hang("False Start");
             const CardDataPtr dog = DogCard("Dog-x2", {"Zoomy"});
             const auto draw = [&] {
                 // Finds the card by identity, not by its looks, and turns its place in the draw
                 // pile into an index. The card must be in that pile, or the index would be one
                 // past its end.
                 hand().DrawCard(int(std::ranges::find(player().Draw(), dog) - player().Draw().begin()));
                 match.Advance(3);
             };
             hand().AddCardToDraw(dog);
             draw();
             dog->RemoveBehaviour("Zoomy");
             // The first draw takes the dog out of the draw pile, so the discard pile has to be
             // shuffled back before it can be drawn a second time.
             hand().AwaitDeckShuffle();
             draw();
             EXPECT_EQ(player().Hand().back()->Data(), dog);
         }},
    };
    for (const Moment& moment : moments) {
        SCOPED_TRACE(moment.name);
        Begin();
        moment.begin();
        // Saves before playing on and keeps the text in memory, because the run that is played to
        // its rest may write over the same file.
        player().SaveSnapshot();
        const std::string saved = engine::Files::Read(GameSnapshot::AutosaveFilePath());
        const Rest playedOn = AtRest();
        GoOnFrom(saved);
        EXPECT_EQ(AtRest(), playedOn);
        // AtRest clears the visits when it begins, so these are only the ones of the continued run
        // and not those from playing on.
        EXPECT_EQ(visits, moment.shops);
        match.Leave();
    }
}

/// Files once said nothing of the hand to come.
TEST_F(LeaveAndContinue, AnOlderSaveHasItsHandOrGetsTheNextOne)
{
    for (const bool isPlayed : {false, true}) {
        SCOPED_TRACE(isPlayed);
        Begin();
        if (isPlayed)
            PlayHand();
        player().SaveSnapshot();
        std::string saved = engine::Files::Read(GameSnapshot::AutosaveFilePath());
        const std::size_t word = saved.find("handToCome");
        ASSERT_NE(word, std::string::npos);
        // Turns the key into "someToCome", so that loading finds no handToCome, as in an older
        // file. Only the name changes, so the JSON stays well formed.
        saved.replace(word, 4, "some");
        GoOnFrom(saved);
        const Rest rest = AtRest();
        EXPECT_EQ(rest.cards, player().HandSize());
        // An unplayed hand is still the first one, and a played one has to be followed by the
        // second. If HandsPerGoal were 4, that would leave 3 and 2.
        EXPECT_EQ(rest.handsLeft, player().HandsPerGoal - (isPlayed ? 2 : 1));
        match.Leave();
    }
}

TEST_F(LeaveAndContinue, AShopHasTheSameOnOffer)
{
    const auto offers = [&] {
        match.Advance(0.2);
        std::vector<std::string> names;
        // The pet shop has a card shop and a tag shop active at once, and both are read. The casts
        // give the two pointers the common type that the list needs.
        for (const Shop* shop :
             {static_cast<Shop*>(GameEvents::ActiveCardShop()), static_cast<Shop*>(GameEvents::ActiveTagShop())})
            for (const Ref<Card>& card : shop->cardsInHand)
                names.push_back(card->Data()->BaseDogPrefab() + testing::PrintToString(card->Data()->Behaviours()));
        return names;
    };
    Begin();
    PutShop("PetShop", "OpenPetShop");
    const std::vector<std::string> before = offers();
    // The second round continues from a save that was itself made by a continued run, so an offer
    // that survives only one load would be noticed.
    for (int i = 0; i < 2; ++i) {
        LeaveAndGoOn();
        ASSERT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); }));
        EXPECT_EQ(offers(), before);
    }
    player().SetMoney(50);
    GameEvents::ActiveCardShop()->ReRollShop();
    // New stock has to look different, which shows that the equality above does not come from an
    // offer that never changes.
    EXPECT_NE(offers(), before);
}

TEST_F(LeaveAndContinue, ADogWashHasTheSameDogsAndTheToolsThatWereLeft)
{
    const auto cards = [] {
        auto& wash = dynamic_cast<DogWash&>(*GameEvents::ActiveShop.Current());
        std::vector<std::string> names;
        // Lists the cards of the wash itself first and the selected dogs after them, so the
        // comparison covers both rows and their order.
        for (const auto& row : {wash.cardsInHand, wash.playerCardSelection->cardsInHand})
            for (const Ref<Card>& card : row)
                names.push_back(card->Data()->BaseDogPrefab() + testing::PrintToString(card->Data()->Behaviours()));
        return names;
    };
    Begin();
    Hang("Stylist");
    PutShop("DogWash", "OpenDogWash");
    UseTool();
    const std::vector<std::string> before = cards();
    // Counts both rows together, so a row that came up empty would not pass unnoticed as equal to
    // another empty one.
    EXPECT_EQ(before.size(), 5u);
    LeaveAndGoOn();
    ASSERT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); }));
    EXPECT_EQ(cards(), before);
}

/// Whoever closes the window goes on from these files.
TEST_F(LeaveAndContinue, AShuffleIsSavedWithTheMergeThatBroughtIt)
{
    Begin();
    Hang("Show's Over");
    // No merge is registered here: the two dogs lie one unit apart and merge by themselves into a
    // Dog-x10.
    for (const float x : {-0.5f, 0.5f})
        Spawning::SpawnEntity(CardData::ForDog(9, {"Showdog"}), Vector3{x, -2, 0});
    const auto saved = [] { return engine::Files::Read(GameSnapshot::AutosaveFilePath()); };
    EXPECT_TRUE(match.WaitFor([&] { return saved().find("Dog-x10") != std::string::npos; }));
    // No frame passes after the wait, so this is the first file seen with the merged dog in it.
    // Were a Dog-x9 still there too, continuing from it would bring back a dog that had already
    // been merged.
    EXPECT_THAT(saved(), testing::Not(testing::HasSubstr("Dog-x9")));
}

TEST_F(LeaveAndContinue, ANewHandIsSavedWithThoseWhomItPromotes)
{
    Begin();
    Hang("Passing Grade");
    YardEntity& dog = *Spawning::SpawnEntity(DogCard("Dog-x9", {"Crated"}), Vector3{0, -2, 0});
    match.Frame();
    // With a countdown of 1, the single new hand that follows PlayHand is enough to open the
    // crate.
    dog.TryGetTrait<Crated>()->SetCratedCountdownMax(1);
    PlayHand();
    EXPECT_THAT(AtRest().yard, testing::ElementsAre("Dog-x10{}"));
    // The test neither saves nor leaves, so the game itself must have written the file after the
    // promotion.
    EXPECT_THAT(engine::Files::Read(GameSnapshot::AutosaveFilePath()), testing::HasSubstr("Dog-x10"));
}

/// As when it is bought. Until then, who was washed stays clean.
TEST_F(LeaveAndContinue, ATagGivesItsTraitToTheWholeYardAgain)
{
    Begin();
    Hang("Oodles");
    YardEntity& two = *Spawning::SpawnEntity(CardData::ForDog(2), Vector3{0, -2, 0});
    EXPECT_TRUE(two.HasTrait("Royal"));
    two.RemoveTrait("Royal");
    // Coming to rest takes many frames, so this also shows that the hanging tag does not give the
    // trait back while the run simply goes on.
    EXPECT_THAT(AtRest().yard, testing::ElementsAre("Dog-x2{}"));
    LeaveAndGoOn();
    EXPECT_THAT(AtRest().yard, testing::ElementsAre("Dog-x2{ \"Royal\" }"));
}

/// Its crate stays shut for as long as any other.
TEST_F(LeaveAndContinue, ACardThatIsMadeOfSomebodyStillBeginsAnew)
{
    Begin();
    Spawning::SpawnEntity(DogCard("Dog-x2", {"Crated", "Barky"}), Vector3{-3, -2, 0});
    Spawning::SpawnEntity(DogCard("Rock", {"Crated", "Barky"}), Vector3{3, -2, 0});
    match.Advance(1);
    LeaveAndGoOn();
    // What a save brings back for an entity belongs to that entity alone. A card copied from it
    // must carry no component values, whether it is a dog or a rock.
    for (const Ref<YardEntity>& crated : YardEntity::ActiveEntities())
        EXPECT_TRUE(crated->CreateCopy()->ComponentValues().empty()) << crated->EntityData()->BaseDogPrefab();
}

TEST_F(LeaveAndContinue, ScissorsAskAgain)
{
    Begin();
    const std::size_t cards = player().Deck().size();
    Spawning::SpawnEntity(DogCard("Scissors", {"Trainer", "Scissors"}), Vector3{});
    // The first round leaves while the question is open, so the second can only succeed if
    // continuing asks again. The second round stays, so that a card can be picked.
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(match.WaitFor([] { return DeckPeekManager::IsCutting(); }));
        match.Advance(2);
        if (i == 0)
            LeaveAndGoOn();
    }
    auto& panel = *UIPanel::GetPanel<DeckPeekManager>();
    panel.Pick(*panel.drawPeekHand->Hand().front());
    // Leaves shortly after the pick, while its effects may still be under way. Afterwards exactly
    // one card has to be missing: the cut is neither forgotten nor made twice, and the question
    // does not return.
    match.Advance(0.3);
    LeaveAndGoOn();
    match.Advance(2);
    EXPECT_FALSE(DeckPeekManager::IsCutting());
    EXPECT_EQ(player().Deck().size(), cards - 1);
}

TEST_F(LeaveAndContinue, AGoalThatFlyingBonesMeetIsRewarded)
{
    Begin();
    match.manager().GivePoints(150, Vector3{});
    match.Advance(0.1);
    // The points are given but still in flight, so the goal has to be met by the continued run.
    // The score is then back at 0.
    EXPECT_EQ(player().TotalGoalsFinished(), 0);
    LeaveAndGoOn();
    EXPECT_TRUE(match.WaitFor([&] { return player().TotalGoalsFinished() == 1; }));
    EXPECT_EQ(player().Score(), 0);
}

TEST_F(LeaveAndContinue, ARunIsNotLostWhileLassieSavesIt)
{
    Begin();
    Hang("Lassie");
    const Ref<YardEntity> dog = Spawning::SpawnEntity(DogCard("Dog-x2"), Vector3{-2, -2, 0});
    Spawning::SpawnEntity(DogCard("Dog-x5"), Vector3{2, -2, 0});
    // Asks for the end of the run directly, without having to fill the yard until it overflows.
    match.runtime.world.Find<DogOverflowingZone>()->TestGameOver();
    // The smaller dog vanishing is the sign that Lassie has stepped in. The reference may be empty
    // by then, so it is tested before it is used.
    ASSERT_TRUE(match.WaitFor([&] { return !dog || dog->IsDestroyed(); }));
    match.Leave();
    EXPECT_TRUE(match.Continue());
}
