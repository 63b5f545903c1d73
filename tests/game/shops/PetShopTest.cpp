/*
 * Tests the pet shop's odds, prices, purchases and rerolls in a TestMatch. The fixture waits for
 * the first hand, gives the player 500 and opens the shop; Visit() also renews the shop reference
 * when a test opens it a second time. Tests then either put chosen cards on the shelf with
 * Offer(), so that prices do not depend on chance, or work with the stock that was rolled. Money
 * is shared by purchases and rerolls, so expected sums start from 500 or from an amount the test
 * sets itself.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/view/Camera.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/CardEvents.h"
#include "game/catalogue/Constants.h"
#include "game/common/ShopType.h"
#include "game/interface/UIButton.h"
#include "game/shops/CardShop.h"
#include "game/shops/PriceVisuals.h"
#include "game/shops/TagShop.h"

using namespace Scrumble;

namespace {

class PetShopTest : public testing::Test {
protected:
    PetShopTest()
    {
        match.WaitFor([&] { return match.player().HandCount() == 3; });
        match.player().SetMoney(500);
        Visit();
    }
    void Visit()
    {
        match.manager().LoadShop(ShopType::PetShop);
        ASSERT_TRUE(match.WaitFor([] { return GameEvents::ActiveCardShop(); }));
        shop = GameEvents::ActiveCardShop();
    }
    /// An offer that is chosen by the test.
    Card& Offer(const char* key, std::vector<std::string> traits = {})
    {
        // The id 77 marks the offer, so that a test can tell it from the card that reaches the
        // deck. It comes on top of the rolled stock.
        Card* card = shop->AddCardToHand(std::make_shared<CardData>(77, "", key, std::move(traits)));
        match.Frame();
        return *card;
    }
    int Money() const { return match.player().Money(); }

    TestMatch match;
    Ref<CardShop> shop;
};

/// Puts a card of its own on the shelf.
class Peddler final : public Component {
public:
    int asked = 0;

private:
    // Listening begins with the component's start, so a test has to let a frame pass after adding
    // it and before it rerolls.
    void OnStart() override { GameEvents::AddListener(this, &Peddler::Supply); }
    ListenerResponse Supply(ShopRollEvent& event)
    {
        // Counts one question for each card rolled; the result then replaces the shop's own choice
        // with a dog of size 9.
        ++asked;
        event.Result = CardData::ForDog(9);
        return ListenerResponse::EventUpdated;
    }
};

}  // namespace

TEST_F(PetShopTest, TheOddsAreThoseOfItsTier)
{
    EXPECT_EQ(shop->Tier(), 5);
    // At 15 percent, 2000 rolls have a standard deviation of about 0.8 points, so a margin of 3
    // leaves room for chance.
    constexpr int kRolls = 2000;
    int items = 0, dogs = 0, withTrait = 0;
    std::map<int, int> sizes;
    for (int i = 0; i < kRolls; ++i) {
        const CardDataPtr card = shop->RollCard();
        if (!card->IsRealDog()) {
            ++items;
            continue;
        }
        ++dogs;
        ++sizes[card->Size()];
        withTrait += !card->Behaviours().empty();
    }
    EXPECT_NEAR(100.0 * items / kRolls, 15, 3);
    // Measured among the dogs, whereas the share of a size below is measured among all rolls. With
    // 300 items and 1700 dogs, 500 dogs of size 2 make the 25 percent.
    EXPECT_NEAR(100.0 * withTrait / dogs, 60, 3);
    EXPECT_EQ(sizes.size(), 4u) << "Ace to Four";
    EXPECT_NEAR(100.0 * sizes[2] / kRolls, 25, 3);
}

TEST_F(PetShopTest, Prices)
{
    const struct {
        const char* key;
        std::vector<std::string> traits;
        int modifier, price, discount;
    } cases[] = {
        {"Dog-x5", {"Digs", "Sleepy"}, 0, 15, 0},
        {"Dog-xQ", {}, 0, 200, 0},
        {"Dog-x2", {"Digs"}, 0, 9, 3},
        {"Dog-x6", {"Sleepy", "Timid", "Crated"}, 0, 9, -9},
        {"Dog-x1", {"Sleepy", "Timid", "Crated"}, 0, 0, -3},
        {"PetShop", {"Trainer", "OpenPetShop"}, 0, 5, 0},
        {"Dog-x4", {}, -5, 7, -5},
        {"Dog-x4", {}, -9999, 0, -12},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.key);
        shop->AddGlobalPriceModifier("test", c.modifier);
        int discount = 0;
        EXPECT_EQ(shop->CalculateCardPrice(Offer(c.key, c.traits), discount), c.price);
        EXPECT_EQ(discount, c.discount);
    }
}

TEST_F(PetShopTest, ALabelTurnsPayableTheMomentTheMoneyIsThere)
{
    // One short of the price, 3 * 3 = 9, so the label starts out grey.
    match.player().SetMoney(8);
    Card& card = Offer("Dog-x3");
    match.Frame();
    auto* label = card.cardVisual->Object().GetInChildren<CardPriceVisuals>(true);
    ASSERT_TRUE(label);
    const auto colour = [&] { return label->Object().Get<UIButton>()->normalState.color; };
    EXPECT_EQ(label->priceText->GetText(), "$9");
    EXPECT_EQ(colour(), Constants::GetColour("global/d_grey"));
    // No frame passes before the check: the label has to follow the money itself, not the next
    // update.
    match.player().AddMoney(1);
    EXPECT_NEAR(colour().g, Constants::GetColour("global/l_lime").g, 0.01f);
}

TEST_F(PetShopTest, WhatBadTraitsTakeOffCanBeReadOnAPhone)
{
    const Card& one = Offer("Dog-x3", {"Fleas"});
    // Four bad traits take off 12 of 18, so the price does not reach 0 and the badge shows the
    // whole sum. The longer text has to fit a width of 46, while the short one keeps a font size
    // of at least 30.
    const Card& many = Offer("Dog-x6", {"Fleas", "Timid", "Stinky", "Sleepy"});
    const auto badge = [](const Card& card) -> const engine::Text& {
        return *card.cardVisual->Object().GetInChildren<CardPriceVisuals>(true)->discountText;
    };
    EXPECT_EQ(badge(one).GetText(), "-3");
    EXPECT_GE(badge(one).Layout().FontSize(), 30);
    EXPECT_EQ(badge(many).GetText(), "-12");
    EXPECT_LE(badge(many).Layout().Size().x, 46) << "it stays on its disc";
}

TEST_F(PetShopTest, ABoughtCardGoesIntoTheDrawPile)
{
    Card& card = Offer("Dog-x4", {"Digs"});
    const int drawn = match.player().DrawCount();
    const std::size_t deck = match.player().Deck().size();
    EXPECT_TRUE(shop->BuyCard(&card));
    EXPECT_EQ(Money(), 500 - 15);
    EXPECT_EQ(match.player().DrawCount(), drawn + 1);
    ASSERT_EQ(match.player().Deck().size(), deck + 1);
    // The deck receives a card of its own with a new id and the same behaviours, not the data that
    // lay on the shelf.
    EXPECT_NE(match.player().Deck().back(), card.Data());
    EXPECT_NE(match.player().Deck().back()->IDName(), 77);
    EXPECT_EQ(match.player().Deck().back()->Behaviours(), std::vector<std::string>{"Digs"});
    EXPECT_EQ(shop->ActiveShopSpend, 15);

    EXPECT_FALSE(shop->BuyCard(&card)) << "it is sold";
    // One less than the 12 that a plain dog of size 4 costs; a refused purchase must take nothing.
    match.player().SetMoney(11);
    EXPECT_FALSE(shop->BuyCard(&Offer("Dog-x4")));
    EXPECT_EQ(Money(), 11);
}

TEST_F(PetShopTest, OnlyWhatIsLetGoIsBought)
{
    using Kind = engine::InputEvent::Kind;
    const Vector2 basket{-1.6f, -3.7f};
    match.Advance(1);
    const auto finger = [this](Kind kind, Vector2 place) {
        match.runtime.devices.Push(
            engine::InputEvent::Touch(kind, 1, engine::Camera::Main()->WorldToScreen(Vector3(place))));
        match.Frame();
    };
    // The same gesture is tried on a card and on a tag. The cancelled round comes first and must
    // leave the goods on the shelf for the second.
    for (const Shop* shelf : std::initializer_list<const Shop*>{shop.Get(), shop->TagShop()})
        // The first time, the window loses the player.
        for (const Kind end : {Kind::TouchCancelled, Kind::TouchEnded}) {
            const int money = Money();
            finger(Kind::TouchBegan, shelf->Hand().front()->Object().Position().XY());
            finger(Kind::TouchMoved, basket);  // at once, as on a slow device
            finger(end, basket);
            match.Advance(0.5);
            EXPECT_EQ(Money() < money, end == Kind::TouchEnded) << shelf->Object().Name();
        }
}

TEST_F(PetShopTest, NewStockGetsDearer)
{
    std::vector<std::string> told;
    GameEvents::OnRerollShop.AddListener([&](const Ref<Shop>& one) { told.push_back(one == shop ? "cards" : "tags"); });
    GameEvents::OnRerollShopLate.AddListener([&](const Ref<Shop>&) { told.emplace_back("late"); });
    shop->ReRollShop();
    // The cards announce their new stock first, then comes the late event, and the tags follow.
    EXPECT_EQ(told, (std::vector<std::string>{"cards", "late", "tags"}));
    shop->ReRollShop();
    EXPECT_EQ(Money(), 500 - 2 - 4);
    // The price rises by 2 with each reroll, also from a price set by hand: the next one is free
    // and the one after it costs 2. Together with 2 and 4 this makes the 8 spent.
    shop->SetRerollCost(0);
    shop->ReRollShop();
    shop->ReRollShop();
    EXPECT_EQ(Money(), 500 - 2 - 4 - 0 - 2);
    EXPECT_EQ(shop->ActiveShopSpend, 8);
    // The next reroll would cost 4, so with 3 it is refused and the money stays.
    match.player().SetMoney(3);
    shop->ReRollShop();
    EXPECT_EQ(Money(), 3);
    EXPECT_EQ(shop->HandCount(), 3);

    Shop::CloseShop();
    match.Advance(0.2);
    Visit();
    // A new visit starts again at the first price and with nothing spent.
    EXPECT_EQ(shop->RerollCost(), 2);
    EXPECT_EQ(shop->ActiveShopSpend, 0);
}

TEST_F(PetShopTest, TagsChangeTheOffers)
{
    auto& peddler = match.runtime.world.Create("Peddler").Add<Peddler>();
    match.Frame();
    shop->ReRollShop();
    // One question for each of the three places on the shelf.
    EXPECT_EQ(peddler.asked, 3);
    for (const Ref<Card>& card : shop->cardsInHand)
        EXPECT_EQ(card->Size(), 9);

    const Switch::Holder cool = CardShop::ApplyCoolToDogs.Hold();
    shop->ReRollShop();
    for (const Ref<Card>& card : shop->cardsInHand)
        EXPECT_TRUE(card->HasTrait("Cool"));
    // A chance of 100 leaves nothing to luck, so the dog must get Digs in addition to Cool. The
    // bone gets neither, although both rules are in force.
    shop->TraitApplyChance["Digs"] = 100;
    const CardDataPtr dog = shop->RandomlyAddBehaviours(CardData::ForDog(2));
    EXPECT_TRUE(dog->HasTrait("Cool") && dog->HasTrait("Digs"));
    EXPECT_TRUE(shop->RandomlyAddBehaviours(std::make_shared<CardData>(1, "", "Bone"))->Behaviours().empty());
}

TEST_F(PetShopTest, NewStockAppearsWhereTheOldOneLay)
{
    match.Advance(1);
    const auto pictures = [&] {
        std::vector<float> places;
        for (const Ref<Card>& card : shop->cardsInHand)
            places.push_back(card->cardVisual->Object().Position().x);
        return places;
    };
    const std::vector<float> before = pictures();
    shop->ReRollShop();
    // Just two frames pass, too few for pictures to slide in from elsewhere: the new ones have to
    // begin at the old places. Pointwise also requires the same number of cards.
    match.Frame();
    match.Frame();
    EXPECT_THAT(pictures(), testing::Pointwise(testing::FloatNear(0.1f), before));
}
