/*
 * Runs the tags that act in or on the shops against a simulated match. A test holds a tag, visits
 * a pet shop or a dog wash, and then compares either the recorded changes to yard, money and deck
 * or what the open shop offers. The fixture's shop helpers ask GameEvents for the shop that is
 * open now, so they are called after a Visit and no reference to a shop is carried over to the
 * next one. Stock and tools vary from visit to visit, so those tests repeat the visit and check
 * counts against bounds.
 */
#include "game/interface/InputManager.h"
#include "game/interface/UIPanel.h"
#include "game/run/GoalManager.h"
#include "game/shops/CardShop.h"
#include "game/shops/DogWash.h"
#include "game/tags/TagTest.h"

using namespace Scrumble;

/// Tags that change what shops do, or act in them.
class TagsInShops : public TagTest {
protected:
    // Returns the visit as an action instead of making it, so that a row of a Play table can carry
    // it until its tag and yard are in place. The type is captured by copy because the lambda
    // outlives this call.
    std::function<void()> Visited(ShopType type)
    {
        return [=, this] {
            Visit(type);
            match.Frame();
            LeaveShop();
        };
    }
    static CardShop& Pets() { return *GameEvents::ActiveCardShop(); }
    // Casting to a reference makes a shop of another kind throw std::bad_cast here, instead of
    // giving a null that fails later.
    static DogWash& Tub() { return dynamic_cast<DogWash&>(*GameEvents::ActiveShop.Current()); }
    // The card is priced while it is in the shop's hand and is taken out again, so asking leaves
    // the stock as it was. Tests compare two results of this rather than fixed amounts.
    int Price(int size, std::vector<std::string> traits = {})
    {
        Card* card = Pets().AddCardToHand(CardData::ForDog(size, std::move(traits)));
        const int price = Pets().CalculateCardPrice(*card);
        Pets().RemoveCardFromHand(card);
        return price;
    }
    /// Within a frame, as the game does.
    static Task<void> MissGoal()
    {
        co_await GameEvents::GameplayYield();
        co_await GoalManager::Instance()->TriggerPunishment();
    }
    void MissGoalAndWin(const char* tag, const char* yard)
    {
        player().targetDifficulty = IDeck::Difficulty::Easy;  // one King is enough
        Hold(tag);
        Fill(yard);
        MissGoal();
        // 200 steps of 0.005 add up to one unit of match time, enough for both the win and a
        // penalty panel to show up.
        for (int frame = 0; frame < 200; ++frame)
            match.Frame(0.005);  // several in a step, as on a fast screen
        EXPECT_TRUE(player().GameWon);
        EXPECT_EQ(UIPanel::ActivePanel(), nullptr);
    }
    /// What the tools of a visit to the tub do, and the traits that they give.
    std::string Tools()
    {
        Visit(ShopType::DogWash);
        std::string tools;
        for (const Ref<Card>& card : Tub().cardsInHand) {
            // Uses the third keyword when there are more than two, otherwise the first. The space
            // put before each word lets callers search for " Cut" without hitting the middle of
            // another word.
            const auto& keywords = card->BehaviourKeywords();
            tools += " " + (keywords.size() > 2 ? keywords[2] : keywords[0]);
        }
        LeaveShop();
        return tools;
    }
};

TEST_F(TagsInShops, EachDoesWhatItSays)
{
    const auto bought = [this](int dog) {
        return [=, this] {
            Visit(ShopType::PetShop);
            player().SetMoney(100);
            // Reading the changes here discards the money just set and whatever the tag paid on
            // opening, so a StoreCredit row shows the purchase alone: "money -5, deck +3".
            Changes();
            EXPECT_TRUE(Pets().BuyCard(Pets().AddCardToHand(CardData::ForDog(dog))));
            LeaveShop();
        };
    };
    const auto shuffledWith = [this](int money) {
        return [=, this] {
            player().SetMoney(money);
            Changes();
            Shuffle();
        };
    };
    // A row holds the tag, the yard, the action and the exact changes expected; an empty text
    // means that nothing may change. The PerfumedPooches rows fix its limits: with 10 money a 9
    // becomes a 10, a Showdog that is already 10 still costs the money but stays 10, and with 9
    // money nothing happens.
    Play({
        {"BestInShow", "2 5:Cool", Visited(ShopType::DogWash), "yard 2>2:Showdog 5:Cool>5:Cool,Showdog"},
        {"BestInShow", "2 5:Cool", Visited(ShopType::PetShop), ""},
        {"Investor", "", Visited(ShopType::PetShop), "money +5"},
        {"Investor", "", Visited(ShopType::DogWash), ""},
        {"StoreCredit", "", Visited(ShopType::PetShop), "money +10"},
        {"StoreCredit", "", Visited(ShopType::DogWash), ""},
        {"StoreCredit", "", bought(3), "money -5, deck +3"},
        {"PerfumedPooches", "9:Showdog 10:Showdog 3", shuffledWith(10), "money -10, yard -9:Showdog +10:Showdog"},
        {"PerfumedPooches", "10:Showdog 3", shuffledWith(10), "money -10"},
        {"PerfumedPooches", "9:Showdog", shuffledWith(9), ""},
    });
}

TEST_F(TagsInShops, PricesDropUntilTheTagIsSold)
{
    // Two Showdogs lie here, one of them a rock, and they account for the 2 taken off below.
    // PrizedWeiners then makes the 4 a third, which counts from the next opening on: price - 3.
    Fill("2:Showdog Rock:Showdog 4");
    Visit(ShopType::PetShop);
    const int price = Price(4);
    DogTag& obedience = Hold("Obedience");
    EXPECT_EQ(Price(4), price - 2);
    EXPECT_THAT(obedience.Description(), testing::EndsWith("2"));
    Hold("PrizedWeiners");
    EXPECT_EQ(Price(4), price - 2) << "until the shop opens again";
    LeaveShop();
    Visit(ShopType::PetShop);
    EXPECT_EQ(Price(4), price - 3);
    Sell(obedience);
    EXPECT_EQ(Price(4), price);

    DogTag& behaviourist = Hold("Behaviourist");
    EXPECT_EQ(Price(9, {"Sleepy", "Digs", "Cool"}), 0);
    EXPECT_EQ(Price(4), price);
    Sell(behaviourist);
    // Without the tag a Sleepy dog is merely 2 cheaper, which shows that the price of 0 above came
    // from Behaviourist.
    EXPECT_EQ(Price(4, {"Sleepy"}), price - 2);
    Hold("Behaviourist");
    LeaveShop();
    Visit(ShopType::PetShop);
    EXPECT_EQ(Price(9, {"Sleepy"}), 0) << "in every shop";
}

TEST_F(TagsInShops, TheDogWashHasOtherTools)
{
    const auto isBad = [](const std::string& tools) {
        return std::ranges::any_of(Constants::Traits::BadBehaviourKeys(),
                                   [&](const auto& trait) { return tools.find(" " + trait) != std::string::npos; });
    };
    const struct {
        const char* tag;
        std::function<bool(const std::string&)> fits;
    } cases[] = {
        {"SnipSnip", [](const auto& tools) { return tools.ends_with(" Cut"); }},
        {"StinkySoap", isBad},
        {"Teeny", [](const auto& tools) { return tools.find(" Miniature") != std::string::npos; }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.tag);
        // With the tag held all eight visits must fit. After the sale at least one of eight must
        // not, which shows that the tag was the cause and that selling it undoes the effect.
        int with = 0, without = 0;
        DogTag& tag = Hold(c.tag);
        for (int i = 0; i < 8; ++i)
            with += c.fits(Tools());
        Sell(tag);
        for (int i = 0; i < 8; ++i)
            without += c.fits(Tools());
        EXPECT_EQ(with, 8);
        EXPECT_LT(without, 8);
    }
}

TEST_F(TagsInShops, AStylistUsesEveryTool)
{
    // The first pass holds no tag and expects the shop to close after one tool; the second holds
    // Stylist and expects three uses.
    for (const int uses : {1, 3}) {
        const Ref<DogTag> tag = uses > 1 ? &Hold("Stylist") : nullptr;
        Visit(ShopType::DogWash);
        for (int i = 0; i < uses; ++i) {
            EXPECT_TRUE(match.manager().InShop());
            match.Advance(2);
            // Stops the test if the shop closed too early, because the next line takes a tool from
            // it.
            ASSERT_TRUE(match.manager().InShop()) << i;
            Card& tool = *Tub().cardsInHand[0];
            // Hovering comes before the end of the drag, so that the tool is released over the
            // player's cards.
            InputManager::onUIElementHover.Enter(Tub().playerCardSelection.Get());
            tool.EndDragEvent(tool, true);
        }
        match.Advance(2);
        EXPECT_FALSE(match.manager().InShop());
        if (tag)
            Sell(*tag);
    }
}

TEST_F(TagsInShops, AMetGoalOpensTheDogWash)
{
    Hold("Overachiever");
    GameEvents::OnGoalCompleted(100);
    EXPECT_TRUE(match.WaitFor([] { return dynamic_cast<DogWash*>(GameEvents::ActiveShop.Current().Get()); }, 4));
}

TEST_F(TagsInShops, PrettyDogsAreOnOfferWhileOneIsInTheYard)
{
    Hold("PrettyPrivelige");
    // Counts the sizes on offer over 20 visits, then clears the yard so that the next call starts
    // from its own dogs alone.
    const auto offered = [this](const char* yard) {
        Fill(yard);
        std::map<int, int> sizes;
        for (int i = 0; i < 20; ++i) {
            Visit(ShopType::PetShop);
            for (const Ref<Card>& card : Pets().cardsInHand)
                ++sizes[card->Size()];
            LeaveShop();
        }
        Clear();
        return sizes;
    };
    // The 8 is a Showdog but too small and the 9 is large but no Showdog, so neither may bring big
    // dogs into the shop.
    EXPECT_LE(offered("8:Showdog 9").rbegin()->first, 4);
    std::map<int, int> sizes = offered("9:Showdog");
    // With three dogs a visit, 20 visits show 60. About 16 for each of the sizes 11, 12 and 13
    // makes 48 of them.
    EXPECT_NEAR(sizes[11], 16, 5);
    EXPECT_NEAR(sizes[12], sizes[11], 1) << "they take turns";
    EXPECT_NEAR(sizes[13], sizes[11], 1);
}

TEST_F(TagsInShops, TheMostCommonTraitIsOnOfferMoreOften)
{
    DogTag& tag = Hold("Specialist");
    // Twenty cards get each trait, ten at a time, so the two tie and the tag names Zoomy. The one
    // Digs card added further down tips the balance to 21 against 20.
    for (const char* trait : {"Zoomy", "Digs", "Digs", "Zoomy"})
        for (int i = 0; i < 10; ++i)
            hand().AddCardToDraw(CardData::ForDog(3, {trait}));
    EXPECT_THAT(tag.Description(), testing::EndsWith("Zoomy")) << "before the next visit, too";
    std::size_t first = 0;
    for (int i = 0; i < 10; ++i) {
        Visit(ShopType::PetShop);
        first += Selection<Ref<Card>>(Pets().cardsInHand).With("Zoomy").size();
        LeaveShop();
    }
    EXPECT_GT(first, 9u) << "of thirty, without a restock";
    Visit(ShopType::PetShop);
    const auto count = [](const char* trait) {
        int dogs = 0;
        for (int i = 0; i < 500; ++i)
            dogs += Pets().RandomlyAddBehaviours(CardData::ForDog(3))->HasTrait(trait);
        // Out of 500 dogs, dividing by 5.0 gives a percentage.
        return dogs / 5.0;
    };
    EXPECT_THAT(tag.Description(), testing::EndsWith("Zoomy"));
    EXPECT_GT(count("Zoomy"), 50);
    EXPECT_LT(count("Digs"), 20);
    hand().AddCardToDraw(CardData::ForDog(3, {"Digs"}));
    player().SetMoney(100);
    Pets().ReRollShop();
    EXPECT_GT(count("Zoomy"), 50) << "until something is bought";
    Pets().BuyCard(Pets().AddCardToHand(CardData::ForDog(2)));
    EXPECT_GT(count("Digs"), 50);
    Sell(tag);
    EXPECT_LT(count("Digs"), 20);
}

TEST_F(TagsInShops, EveryFourthRestockPromotesADogOfTheDeck)
{
    // With every card at size 4, a promotion shows up as a 5 that can be counted.
    for (const CardDataPtr& card : player().Deck())
        card->SetSize(4);
    const auto fives = [this] { return Selection<CardDataPtr>(player().Deck()).Sized(5).size(); };
    Hold("TrainingMontage");
    Visit(ShopType::PetShop);
    for (int i = 1; i <= 8; ++i) {
        player().SetMoney(100);
        Pets().ReRollShop();
        match.Advance(3);
        // Integer division gives 0 for restocks 1 to 3, 1 for 4 to 7 and 2 for the eighth.
        EXPECT_EQ(fives(), std::size_t(i / 4)) << i;
    }
}

TEST_F(TagsInShops, NobodyIsPunishedWhoWinsByMissingTheGoal)
{
    // A Q is 12, one size short of the King that Easy asks for.
    MissGoalAndWin("DirtyShortcut", "Q");
}

TEST_F(TagsInShops, NobodyIsPunishedWhoseDogsMergeIntoAKingByMissingTheGoal)
{
    MissGoalAndWin("Loser", "Q 3");
}
