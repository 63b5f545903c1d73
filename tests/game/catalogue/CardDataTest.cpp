/*
 * Pins down how a card derives its facts from a body name and keywords, when it reports a change,
 * what copies share, and how cards and decks are written and read. Reports listens to the global
 * card event and is emptied after each step, which ties a count to a single change. Sharing
 * matters most: a copied card keeps its component values in common with the first until told to
 * own them, whereas a deck's copy is separate at once.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/json/Json.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/GameEvents.h"

using namespace Scrumble;
using testing::ElementsAre;

namespace {

/// Counts how often a change of a card is told.
struct Reports {
    Reports() : subscription(GameEvents::OnCardModified.AddListener([this](CardDataPtr) { ++count; })) {}
    // The listener holds a pointer to this object, so it must be gone before the object is.
    ~Reports() { subscription.End(); }
    // Returns the count and sets it back to 0, so the next call tells only of what came after.
    int Take() { return std::exchange(count, 0); }

    // Declared before the subscription, so that it is already 0 when the listener is added.
    int count = 0;
    engine::Subscription subscription;
};

// Cards made without an id all get 1, so tests that care about ids must pass their own or count on
// the clash.
CardDataPtr Make(std::string body, std::vector<std::string> keywords = {}, int id = 1)
{
    return std::make_shared<CardData>(id, "", std::move(body), std::move(keywords));
}

}  // namespace

TEST(CardData, KnowsWhatItIs)
{
    struct Case {
        const char* body;
        std::vector<std::string> keywords;
        int size;
        const char* image;
        const char* component;
        const char* unlock;
        bool dog, trainer;
    };
    // Size and picture come from the end of a dog's body name: "Dog-xQ" gives 12 and "Q". Other
    // bodies give -1 and "TempCard". The component is the first keyword, or the body if there is
    // none, but Trainer in front of Bone gives Bone. The unlock name is the last part of the body
    // in lower case, and empty for an empty body.
    const Case cases[] = {
        {"Dog-xQ", {}, 12, "Q", "Dog-xQ", "entity.q", true, false},
        {"Dog-x3", {"Barky", "Fleas"}, 3, "3", "Barky", "entity.3", true, false},
        {"Rock", {}, -1, "TempCard", "Rock", "entity.rock", false, false},
        {"Bone", {"Trainer", "Bone"}, -1, "TempCard", "Bone", "entity.bone", false, true},
        {"", {"Trainer"}, -1, "TempCard", "Trainer", "entity.", false, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.body);
        const CardDataPtr card = Make(c.body, c.keywords);
        EXPECT_EQ(card->Size(), c.size);
        EXPECT_EQ(card->Image(), c.image);
        EXPECT_EQ(card->BaseComponent(), c.component);
        EXPECT_EQ(card->UnlockID(), c.unlock);
        EXPECT_EQ(card->IsRealDog(), c.dog);
        EXPECT_EQ(card->IsRealTrainer(), c.trainer);
    }
}

TEST(CardData, TellsItsChanges)
{
    const CardDataPtr card = Make("Dog-x1", {"barky"});
    Reports reports;
    const auto expect = [&](int count, const char* what, const auto& change) {
        change();
        EXPECT_EQ(reports.Take(), count) << what;
    };
    // Make gave the card id 1, so this changes nothing and stays silent.
    expect(0, "same id", [&] { card->SetIDName(1); });
    expect(1, "new id", [&] { card->SetIDName(2); });
    expect(1, "new keyword", [&] { card->AddBehaviour("Cool"); });
    expect(0, "keyword it has", [&] { card->AddBehaviour("Cool"); });
    // One report for the whole list. "Cool" is there already and the empty one is skipped, so only
    // Timid and Royal are added.
    expect(1, "several keywords", [&] { card->AddBehaviour(std::vector<std::string>{"Cool", "", "Timid", "Royal"}); });
    EXPECT_THAT(card->Behaviours(), ElementsAre("barky", "Cool", "Timid", "Royal"));
    // Takes away "barky": case doesn't count when removing.
    expect(1, "removed in lower case", [&] { card->RemoveBehaviour("Barky"); });
    expect(0, "nothing to remove", [&] { card->RemoveBehaviour("Barky"); });
    // Stays silent although the keywords do change; a listener can use it without setting off
    // another report.
    expect(0, "set in answer to a change", [&] { card->SetBehaviours({"Pack"}); });
    expect(1, "cleared", [&] { card->ClearBehaviours(); });
    // Clearing reports even with nothing to clear, unlike adding or removing.
    expect(1, "cleared when empty", [&] { card->ClearBehaviours(); });

    card->SetIgnoreModification(true);
    expect(0, "silenced", [&] { card->SetImage("K"); });
    // Copying gets past the silence, and the picture "K" set just before gives way to the "2" of
    // the other card.
    expect(1, "copied, though silenced", [&] { card->CopyFrom(*Make("Dog-x2")); });
    EXPECT_EQ(card->Image(), "2");
}

TEST(CardData, CopiesShareWhatComponentsRemember)
{
    const CardDataPtr card = Make("Dog-x1", {"Crated"});
    const CardDataPtr copy = card->Copy();
    EXPECT_NE(copy->IDName(), card->IDName());
    // The keyword list is the copy's own from the start; only the component values are shared.
    copy->AddBehaviour("Cool");
    EXPECT_THAT(card->Behaviours(), ElementsAre("Crated"));

    copy->ComponentValues()["Crated"] = "False";
    EXPECT_EQ(card->ComponentValues()["Crated"], "False");
    // Cuts the tie: the values so far are kept, and writes from here on no longer reach the first
    // card.
    copy->OwnComponentValues();
    copy->ComponentValues()["Crated"] = "True";
    EXPECT_EQ(card->ComponentValues()["Crated"], "False");
}

TEST(CardData, IsSavedWithTheNamesThatSavesHave)
{
    const CardDataPtr card = Make("Dog-x3", {"Barky"}, 7);
    card->ComponentValues()["Barky"] = "True";
    const std::string text = engine::WriteJson(*card, engine::JsonLayout::OneLine);
    std::string plain = text;
    // Spacing is no part of the format being checked. The untouched text is the one read back
    // below.
    std::erase(plain, ' ');
    EXPECT_EQ(plain, R"({"ComponentValues":{"Barky":"True"},"behaviours":["Barky"],"Holder":null,)"
                     R"("IgnoreModification":false,"IDName":7,"Image":"3","BaseDogPrefab":"Dog-x3","Rarity":{}})");

    // Set up only now, so that making and filling the first card isn't counted.
    Reports reports;
    const auto loaded = std::make_shared<CardData>();
    ASSERT_TRUE(engine::ReadJson(text, *loaded, "card"));
    EXPECT_TRUE(loaded->ExactlyEquals(*card));
    EXPECT_EQ(loaded->ComponentValues(), card->ComponentValues());
    // A single load tells of three changes, so listeners must cope with a card that is only partly
    // read.
    EXPECT_EQ(reports.Take(), 3);
}

TEST(DeckAsset, RunsWithCopiesOfItsCards)
{
    DeckAsset chosen("Deck.01.FirstLitter");
    chosen.cards.Add(Make("Dog-x1", {"Barky"}));
    chosen.cards[0]->ComponentValues()["Barky"] = "True";
    chosen.startingMoney = 10;
    DeckAsset run("Run");
    // This card must be gone after the copy: CopyFrom replaces the cards and doesn't add to them.
    run.AddData(Make("Dog-xK"));
    run.CopyFrom(chosen);

    ASSERT_EQ(run.cards.Count(), 1);
    EXPECT_EQ(run.startingMoney, 10);
    EXPECT_EQ(run.Name(), "Run");
    // The copies get new ids and the deck keeps its own name, but the money is taken over.
    EXPECT_NE(run.cards[0]->IDName(), chosen.cards[0]->IDName());
    run.cards[0]->AddBehaviour("Cool");
    // Unlike after a plain Copy of a card, this write must not reach the chosen deck.
    run.cards[0]->ComponentValues()["Barky"] = "False";
    EXPECT_THAT(chosen.cards[0]->Behaviours(), ElementsAre("Barky"));
    EXPECT_EQ(chosen.cards[0]->ComponentValues()["Barky"], "True");
}

TEST(DeckAsset, GivesNewIdsToCardsThatShareOne)
{
    DeckAsset deck("Run");
    for (const int id : {5, 5, 7})
        deck.cards.Add(Make("Dog-x1", {}, id));
    deck.CleanUp();
    // Of the two cards with id 5 the earlier one gets a new id and the last keeps it; the 7, which
    // is alone, is left as it was.
    EXPECT_NE(deck.cards[0]->IDName(), 5);
    EXPECT_EQ(deck.cards[1]->IDName(), 5);
    EXPECT_EQ(deck.cards[2]->IDName(), 7);
}

TEST(DeckAsset, ReadsADeckFromText)
{
    DeckAsset deck("Old");
    deck.cards.Add(Make("Dog-x9"));
    // The text breaks off after the colon. A failed read returns false and leaves the cards as
    // they were.
    EXPECT_FALSE(deck.LoadFrom("{\"deckName\": "));
    EXPECT_EQ(deck.cards.Count(), 1);

    // Both cards give the number 3, under different keys, yet must not match by id afterwards. The
    // old Dog-x9 is replaced, which leaves two cards.
    ASSERT_TRUE(deck.LoadFrom(R"({"deckName": "Tutorial", "cards": [
        {"name": 3, "_image": "", "_baseDogPrefab": "Dog-x1", "_behaviours": ["Digs"]},
        {"_idName": 3, "_image": "K", "_baseDogPrefab": "Dog-xK", "_behaviours": []}]})"));
    EXPECT_EQ(deck.Name(), "Tutorial");
    ASSERT_EQ(deck.cards.Count(), 2);
    EXPECT_THAT(deck.cards[0]->Behaviours(), ElementsAre("Digs"));
    EXPECT_EQ(deck.cards[1]->Size(), 13);
    EXPECT_FALSE(deck.cards[0]->IDMatches(*deck.cards[1]));
    // The title's key follows the name that was read, in lower case, not the "Old" given at the
    // start.
    EXPECT_EQ(deck.Title(), "deck.tutorial.title");
}
