/*
 * Buys and sells tags in the pet shop and follows what they do to money, prices, the hand and what
 * is dealt. Visit() and Leave() enclose a stay in the shop. Offer() forces one chosen tag onto the
 * pegboard, and Buy() takes it from there. Many tests then leave, or continue the run from its
 * save, because the effect of a tag has to last exactly as long as the tag is held.
 */
#include <map>

#include "game/cards/CardVisual.h"
#include "game/cards/SellTagVisual.h"
#include "game/catalogue/ConstantsShopOdds.h"
#include "game/common/SharedVariables.h"
#include "game/common/ShopType.h"
#include "game/interface/InputManager.h"
#include "game/shops/CardShop.h"
#include "game/shops/TagShop.h"
#include "game/tags/TagTest.h"
#include "game/unlocks/Unlocks.h"

using namespace Scrumble;

namespace {

class TagShopTest : public TagTest {
protected:
    TagShopTest() { player().SetMoney(500); }
    // The shared variable outlives the test. Without this, the next test would find the last
    // forced tag on its pegboard.
    ~TagShopTest() override { SharedVariables::Text("DebugMakeTagAppear") = ""; }

    void Visit()
    {
        // The tag shop comes with the pet shop and isn't loaded by itself. An assertion that fails
        // here ends only this method, not the test that called it.
        match.manager().LoadShop(ShopType::PetShop);
        ASSERT_TRUE(match.WaitFor([] { return GameEvents::ActiveTagShop(); }));
        shop = GameEvents::ActiveTagShop();
    }
    void Leave()
    {
        Shop::CloseShop();
        ASSERT_TRUE(match.WaitFor([&] { return !match.manager().InShop(); }));
    }
    /// The only one on the pegboard, locked or not.
    Card& Offer(const std::string& tag)
    {
        // A tag that belongs to an unlock group is unlocked first. The text then has to be set
        // before the restock, which reads it.
        if (const auto* group = IUnlockableGroup::TryGetUnlockGroup(*Constants::FindOfType<DogTag>(tag)))
            match.manager().settings->AddUnlock(group->UnlockID());
        SharedVariables::Text("DebugMakeTagAppear") = tag;
        shop->RefreshHand();
        match.Frame();
        EXPECT_EQ(shop->cardsInHand.at(0)->Data()->BaseComponent(), tag);
        // This is a card of the current stock, so ask again after the next restock.
        return *shop->cardsInHand.at(0);
    }
    void Buy(const std::string& tag) { EXPECT_TRUE(shop->BuyTag(&Offer(tag))) << tag; }
    std::vector<std::string> Held() const
    {
        std::vector<std::string> tags;
        for (const Ref<Card>& card : collar().cardsInHand)
            tags.push_back(card->Data()->BaseComponent());
        return tags;
    }

    Ref<TagShop> shop;
};

}  // namespace

TEST_F(TagShopTest, OffersThreeThatThePlayerDoesntHave)
{
    // Nothing can suit a run without traits, so that rarity alone decides.
    for (const CardDataPtr& card : player().Deck())
        for (const std::string& trait : std::vector(card->Behaviours()))
            card->RemoveBehaviour(trait);
    // Held so that the test can see it isn't offered again. It is hung by one spelling, while the
    // offers are compared by the name with a space.
    Hold("BigPaw");
    Visit();
    const std::map<std::string, int> prices{{"Common", 10}, {"Uncommon", 20}, {"Rare", 30}, {"Legendary", 40}};
    std::map<std::string, int> rarities;
    constexpr int kVisits = 250;
    for (int i = 0; i < kVisits; ++i) {
        ASSERT_EQ(shop->HandCount(), 3);
        std::set<std::string> names;
        for (const Ref<Card>& offer : shop->cardsInHand) {
            const std::string rarity = offer->Data()->Rarity().ToString();
            ++rarities[rarity];
            // A tag sells for half of what it costs: a rare one is bought for 30 and sold for 15.
            EXPECT_EQ(shop->CalculateTagPrice(*offer), prices.at(rarity));
            EXPECT_EQ(Constants::ShopOdds::Costs::GetSellValue(*offer->Data()), prices.at(rarity) / 2);
            names.insert(offer->Data()->BaseComponent());
            const auto* tag = offer->Object().Get<DogTag>();
            EXPECT_FALSE(tag->IsEnabled()) << "an offer doesn't act";
            EXPECT_TRUE(tag->IsUnlocked()) << tag->ID();
        }
        EXPECT_EQ(names.size(), 3u);
        EXPECT_FALSE(names.contains("Big Paw"));
        shop->RefreshHand();
    }
    // There are 750 offers, so this is 7.5 and dividing by it gives percent. 390 common ones would
    // be 52. The tolerances leave room for chance.
    const double all = 3 * kVisits / 100.0;
    EXPECT_NEAR(rarities["Common"] / all, 52, 6);
    EXPECT_NEAR(rarities["Uncommon"] / all, 31, 6);
    EXPECT_NEAR(rarities["Rare"] / all, 11, 4);
    EXPECT_NEAR(rarities["Legendary"] / all, 5, 3);
}

TEST_F(TagShopTest, ABoughtTagActsAtOnceAndComesBack)
{
    Visit();
    Buy("Big Paw");
    // An uncommon tag: 500 - 20.
    EXPECT_EQ(player().Money(), 480);
    match.Frame();
    // One more than the usual three cards. It must still be 4 after leaving and after three
    // continued runs, so the effect may neither get lost nor be added again at each start.
    EXPECT_EQ(hand().handSize, 4);
    EXPECT_EQ(shop->cardsInHand[0]->IsEnabled(), false) << "its place is empty";
    EXPECT_FALSE(shop->BuyTag(shop->cardsInHand[0].Get()));
    Leave();
    EXPECT_EQ(hand().handSize, 4) << "though its offer is gone";
    for (int i = 0; i < 3; ++i)
        Continue();
    EXPECT_EQ(hand().handSize, 4);
    EXPECT_EQ(Held(), std::vector<std::string>{"Big Paw"});
}

TEST_F(TagShopTest, ARunWithFiveTagsIsTheSameHoweverOftenItIsContinued)
{
    Visit();
    // Held() isn't sorted, so the order of buying is part of what has to survive.
    const std::vector<std::string> bought{"Short Leash", "Big Paw", "Double or Nothing", "Slick", "Gnarly Combo"};
    for (const std::string& tag : bought)
        Buy(tag);
    Leave();
    Merge("4:Cool", "4");
    NewHand();
    // Puts the state of the run into one string. Cards are sorted because their order in the deck
    // doesn't matter here, while the tags keep theirs.
    const auto look = [this] {
        std::vector<std::string> cards;
        for (const CardDataPtr& card : player().Deck())
            cards.push_back(card->Image() + fmt::format("{}", fmt::join(card->Behaviours(), ",")));
        std::ranges::sort(cards);
        return fmt::format("${}, {} cards a hand, {}; {}", player().Money(), hand().handSize, fmt::join(Held(), " + "),
                           fmt::join(cards, " "));
    };
    Continue();
    // The measure is the run as continued once, and ten more rounds are compared with it. An
    // effect that builds up with each start shows in the first round that differs.
    const std::string first = look();
    for (int i = 0; i < 10; ++i) {
        Continue();
        ASSERT_EQ(look(), first) << i;
    }
    EXPECT_EQ(Held(), bought);
}

TEST_F(TagShopTest, AFullCollarOrAnEmptyPurseBuysNothing)
{
    // Four tags leave one place, as a collar takes five.
    for (const char* tag : {"Slick", "AirBud", "Shepherd", "RollOver"})
        Hold(tag);
    Visit();
    // One short of the raised price of 20, but enough for the usual 10. So the modifier alone
    // decides between the two attempts.
    player().SetMoney(19);
    Card& offer = Offer("Squint");
    shop->AddGlobalPriceModifier("test", 10);
    EXPECT_EQ(shop->CalculateTagPrice(offer), 20);
    EXPECT_FALSE(shop->BuyTag(&offer));
    shop->RemoveGlobalPriceModifier("test");
    EXPECT_TRUE(shop->BuyTag(&offer));
    EXPECT_FALSE(shop->BuyTag(&Offer("Cacophony")));
    Sell(*collar().cardsInHand[0]->Object().Get<DogTag>());
    EXPECT_TRUE(shop->BuyTag(shop->cardsInHand[0].Get())) << "now there is room";
}

TEST_F(TagShopTest, NoTagIsGivenThatIsOnOfferBesideIt)
{
    Visit();
    // Puts the legendary tags on offer, all but one. They are switched off, as an offer must not
    // act. Selling the held tag gives a legendary one, and just Top Dogs is left to give.
    for (const DogTag* tag : Constants::GetAllOfType<DogTag>())
        if (tag->Rarity() == Tamsel::Rarity::Legendary && tag->ID() != "Top Dogs")
            EnableCardComponents<DogTag>(shop->AddCardToHand(CardData::ForTag(*tag)), false);
    Sell(Hold("AntiquesRoadshow"));
    EXPECT_EQ(Held(), std::vector<std::string>{"Top Dogs"});
}

TEST_F(TagShopTest, TheCollarShowsWhatItsTagsSellFor)
{
    // The tag and its card are components of the same object, so one leads to the other.
    Card& card = *Hold("BigPaw").Object().Get<Card>();
    match.Frame();
    const auto* price = card.cardVisual->Object().GetInChildren<SellTagVisual>(true);
    EXPECT_FALSE(price->IsVisible());
    // A short touch selects the card and brings up its price, and clearing the input takes it away
    // again. In the shop the price has to stay through the same clearing.
    card.PointerUpEvent(card, 0.1f);
    EXPECT_TRUE(price->IsVisible());
    InputManager::onInputCleared();
    EXPECT_FALSE(price->IsVisible());
    Visit();
    EXPECT_TRUE(price->IsVisible());
    InputManager::onInputCleared();
    EXPECT_TRUE(price->IsVisible()) << "all the time in a shop";
    Leave();
    match.Frame();
    EXPECT_FALSE(price->IsVisible());
}

TEST_F(TagShopTest, KarenGetsEveryThirdOneForFree)
{
    Visit();
    CardShop& pets = *GameEvents::ActiveCardShop();
    // This restock comes before Karen is bought and still counts as the first, so the loop starts
    // at 2 and the third one is free.
    pets.ReRollShop();
    Buy("Karen");
    match.Frame();
    for (int i = 2; i <= 3; ++i) {
        pets.ReRollShop();
        EXPECT_EQ(shop->CalculateTagPrice(*shop->cardsInHand[0]) == 0, i == 3) << i;
    }
    Leave();
    Visit();
    EXPECT_EQ(shop->CalculateTagPrice(*shop->cardsInHand[0]), 0) << "it waits for the next visit";
    // The free tag uses up the favour, so the next offer costs its usual 10. The restock inside
    // Offer() isn't a re-roll and doesn't count.
    Buy("Squint");
    EXPECT_EQ(shop->CalculateTagPrice(Offer("Cacophony")), 10);
}

TEST_F(TagShopTest, WindowShopperRestocksTwiceForFree)
{
    Visit();
    Buy("Window Shopper");
    match.Frame();
    CardShop& pets = *GameEvents::ActiveCardShop();
    std::vector<int> costs;
    for (int i = 0; i < 4; ++i) {
        // Read before each re-roll, so this is what that re-roll will cost: two are free, then the
        // price starts at 2 and rises.
        costs.push_back(pets.RerollCost());
        pets.ReRollShop();
    }
    EXPECT_EQ(costs, (std::vector{0, 0, 2, 4}));

    Sell(*collar().cardsInHand[0]->Object().Get<DogTag>());
    Leave();
    Visit();
    // One re-roll before the tag is bought and one after it make two. Nothing free is left for the
    // third.
    GameEvents::ActiveCardShop()->ReRollShop();
    Buy("Window Shopper");
    match.Frame();
    GameEvents::ActiveCardShop()->ReRollShop();
    EXPECT_GT(GameEvents::ActiveCardShop()->RerollCost(), 0) << "the one before it was bought counts";
}

TEST_F(TagShopTest, TheSwindlerPaysWhoeverLeavesWithNothing)
{
    Hold("TheSwindler");
    for (const int left : {0, 1}) {
        // Both tags cost 20. Starting with 20 the player leaves with nothing and is paid 20,
        // starting with 21 he keeps 1 and gets nothing.
        player().SetMoney(20 + left);
        Visit();
        Buy(left ? "Rise & Shine" : "Big Paw");
        EXPECT_EQ(player().Money(), left);
        Leave();
        EXPECT_EQ(player().Money(), left ? 1 : 20);
    }
    player().SetMoney(20);
    Visit();
    Buy("Where'd You Get That");
    // The run is left with the shop still open, so the payment for leaving must not come, neither
    // now nor in the continued run.
    Continue();
    EXPECT_EQ(player().Money(), 0) << "it counts anew in a run that goes on";
}

/// Without particles, money is there at once: who has some then isn't broke.
TEST_F(TagShopTest, TheSwindlerMindsWhatATagAboveItPaysForLeaving)
{
    // Tags act from top to bottom. With the Swindler above, he sees 0 and pays 20, then the other
    // adds 10, which makes 30. The other way round the 10 comes first, so the Swindler sees money
    // and pays nothing.
    for (const auto& [above, below, bought, money] : {std::tuple{"TheSwindler", "StoreCredit", "Big Paw", 30},
                                                      std::tuple{"StoreCredit", "TheSwindler", "Rise & Shine", 10}}) {
        DogTag* const tags[] = {&Hold(above), &Hold(below)};
        player().SetMoney(20);
        Visit();
        Buy(bought);
        Leave();
        EXPECT_EQ(player().Money(), money) << above;
        // Both have to go, so that the next round can hang them in the other order.
        for (DogTag* tag : tags)
            Sell(*tag);
    }
}

TEST_F(TagShopTest, TagsChangeWhatThePetShopDeals)
{
    DogTag& slick = Hold("Slick");
    Visit();
    CardShop& pets = *GameEvents::ActiveCardShop();
    EXPECT_TRUE(pets.RandomlyAddBehaviours(CardData::ForDog(3))->HasTrait("Cool"));
    Sell(slick);
    // The switch belongs to the class, not to one shop, so selling the tag has to turn it off or
    // it would stay on for later shops.
    EXPECT_FALSE(CardShop::ApplyCoolToDogs);

    Hold("RoleReversal");
    int disciplines = 0;
    for (int i = 0; i < 60; ++i) {
        // Re-rolls get dearer one after the other, so the purse is filled up before each of the
        // sixty.
        player().SetMoney(1000);
        pets.ReRollShop();
        // Counts the cards that are neither dogs, which have a size above 0, nor trainers. The
        // wide tolerance is for chance.
        for (const Ref<Card>& card : pets.cardsInHand)
            disciplines += card->Data()->Size() <= 0 && !card->Data()->HasTrait("Trainer");
    }
    EXPECT_NEAR(disciplines, 54, 25);
}
