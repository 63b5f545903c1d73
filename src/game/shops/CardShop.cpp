/*
 * Fills a hand with offers, prices them, sells them and deals anew for money. For each place,
 * RefreshHand first lets listeners supply a card and otherwise rolls one by the odds of the shop's
 * tier. A card released over the basket comes through PutDown to BuyCard, which takes the money
 * and hands a copy to the player. The reroll price is kept twice: reRollCost_ is shared and is
 * what gets charged, while realRerollCost_ is the shop's own and keeps rising, so the shared one
 * can be lowered for once and put back.
 */
#include "game/shops/CardShop.h"

#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "engine/assets/Assets.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/tweens/Tween.h"
#include "foundation/chance/Identifier.h"
#include "foundation/chance/WeightedItemExtensions.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/CardVisual.h"
#include "game/cards/DeckVisuals.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/CardEvents.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsShopOdds.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/SharedVariables.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIPanel.h"
#include "game/run/Player.h"
#include "game/screens/GameplayPanel.h"
#include "game/shops/PriceVisuals.h"
#include "game/shops/TagShop.h"
#include "game/shops/UISpinner.h"

namespace Scrumble {

namespace Odds = Constants::ShopOdds;
using engine::Ease;
using engine::Tween;

namespace {

// The first reroll costs 2, the next 4, then 6, as long as nothing sets another price.
constexpr int kFirstReroll = 2, kRerollStep = 2;

}  // namespace

CardShop::CardShop()
    : GoodTraitCostIncrease(Odds::Costs::GoodTraitIncrease),
      BadTraitCostDiscount(Odds::Costs::BadTraitDiscount),
      shopUpgradeValue_(SharedVariables::Int("shopTier")),
      reRollCost_(SharedVariables::Int("reRollCost")),
      realRerollCost_(kFirstReroll)
{
}

// -- a visit

void CardShop::OnCreate()
{
    Shop::OnCreate();
    // Taken once, so an upgrade that comes later doesn't change the odds of this shop. The lower
    // bound matters because the tier less one is used as an index.
    shopTierValue_ = std::clamp(int(shopUpgradeValue_), 1, Odds::kTiers);
}

void CardShop::OnStart()
{
    RefreshHand();
    if (tagShop)
        tagShop->StartTagShop();
    if (const auto* panel = UIPanel::GetPanel<GameplayPanel>(); panel && panel->PurchaseDropZone()) {
        SetCardDropZone(panel->PurchaseDropZone());
        if (tagShop)
            tagShop->SetCardDropZone(panel->PurchaseDropZone());
    }
    ActiveShopSpend = 0;
    // The shared price exists outside this shop, so it has to be set to the shop's own before it
    // is shown.
    reRollCost_ = realRerollCost_;
    RefreshCostsVisuals();
    Listen(GameEvents::OnPlayerPurchased, &CardShop::CountPurchase);
    SetAsInputTarget();
}

void CardShop::OnFrame(float seconds)
{
    Shop::OnFrame(seconds);
    if (buyHint)
        buyHint->SetActive(!InputManager::DraggingCard());
}

void CardShop::OnCloseShop()
{
    if (tagShop)
        tagShop->OnCloseShop();
}

// -- the offers

void CardShop::AddCardToDraw(CardDataPtr cardData)
{
    // No card is no offer: the hand then gets one fewer.
    if (!cardData)
        return;
    DrawPile.push_back(cardData);
    GameEvents::Post(CardEvents::AddCard(this, Ref<ICardEntity>(cardData.get()), CardEvents::PileType::Draw));
}

void CardShop::RefreshHand()
{
    ClearDeck();
    for (int i = 0; i < handSize; ++i)
        if (!AddTriggeredCardToDraw())
            AddCardToDraw(RollCard());
    DrawHand();
}

bool CardShop::AddTriggeredCardToDraw()
{
    GameEvents::AbortOnEventUpdated = true;
    const auto event = std::make_shared<ShopRollEvent>(this);
    const Task<ListenerResponse> posted = GameEvents::Post(event);
    // The task isn't awaited. A listener that hasn't answered by now counts as none, and the place
    // gets a rolled card instead.
    if (!posted.HasSucceeded() || posted.Result() != ListenerResponse::EventUpdated || !event->Result)
        return false;
    Scrumble::Instance().Log("Triggered roll succeeded - " + event->Result->BaseComponent());
    // This card doesn't pass through RandomlyAddBehaviours, where rolled dogs become Cool.
    if (ApplyCoolToDogs && IsDog(event->Result.get()))
        event->Result->AddBehaviour("Cool");
    AddCardToDraw(event->Result);
    return true;
}

CardDataPtr CardShop::RollCard()
{
    // The index that comes out is the kind: 0 means a trainer item, and anything higher is handed
    // to ForDog. Tier 1 reads row 0 of the odds.
    const int kind =
        Tamsel::WeightedItemExtensions::SelectItemByRarity(Odds::CardChancePerTier[std::size_t(shopTierValue_ - 1)]);
    if (kind > 0)
        return RandomlyAddBehaviours(CardData::ForDog(kind));
    // Two of the same are two cards, and the deck of the game stays as it is.
    const CardDataPtr item = Scrumble::Instance().RandomItem(shopTrainerDeck->Cards().Items())->Copy();
    item->SetIDName(Tamsel::Identifier::RandomInt());
    return item;
}

CardDataPtr CardShop::RandomlyAddBehaviours(CardDataPtr cardData)
{
    if (!cardData || Constants::PrefabToSize(cardData->BaseDogPrefab()) == -1)
        return cardData;
    const auto draw = [] { return Scrumble::Instance().RandomInt(0, 100); };
    const int first = draw();
    const int second = draw();
    const int third = draw();

    if (ApplyCoolToDogs)
        cardData->AddBehaviour("Cool");
    // These come before the random traits, which are then chosen among what the dog still lacks.
    // The other way round, chance could already have given the trait, and its own draw would be
    // skipped.
    for (const auto& [trait, percent] : TraitApplyChance)
        if (!cardData->HasTrait(trait) && draw() < percent)
            cardData->AddBehaviour(trait);

    const auto tier = std::size_t(shopTierValue_ - 1);
    // The chances are nested: a second random trait needs the first, and a third needs both. With
    // odds of, say, 50, 30 and 10, draws of 20, 25 and 60 give two; a first draw of 70 gives none,
    // whatever the others are.
    if (first >= Odds::FirstBehaviour::Tiers[tier])
        return cardData;
    GiveCardRandomNewBehaviour(cardData);
    if (second >= Odds::SecondBehaviour::Tiers[tier])
        return cardData;
    GiveCardRandomNewBehaviour(cardData);
    if (third < Odds::ThirdBehaviour::Tiers[tier])
        GiveCardRandomNewBehaviour(cardData);
    return cardData;
}

CardDataPtr CardShop::GiveCardRandomNewBehaviour(CardDataPtr cardData)
{
    // What the dog lacks is gathered first, so the pick can't land on a trait it already has. If
    // nothing is left, the dog stays as it is.
    std::vector<std::string> traits;
    for (const std::string& trait : Constants::Traits::AllBehaviourKeys())
        if (trait != Constants::Traits::Fostered && !cardData->HasTrait(trait))
            traits.push_back(trait);
    if (!traits.empty())
        cardData->AddBehaviour(Scrumble::Instance().RandomItem(traits));
    return cardData;
}

void CardShop::ReRollShop()
{
    Player& player = *Scrumble::Instance().Player();
    const int cost = reRollCost_;
    if (player.Money() < cost) {
        Refuse();
        return;
    }
    Sonwick::AudioPlayHelper::Play("ui_shop_reRoll_random", Object().Position());
    player.SpendMoney(cost);
    if (spinner)
        spinner->Spin();
    // Purchases reach this sum through CountPurchase; a reroll has to be added here.
    ActiveShopSpend += cost;
    // The shop's own price rises even if the shared one was lowered. With 4 here and 0 there, the
    // player pays nothing and the next reroll costs 6.
    realRerollCost_ += kRerollStep;
    reRollCost_ = realRerollCost_;
    // Listeners are called after the price has risen and before the cards are rolled. So a price
    // they set through SetRerollCost stays, and a switch they change counts for the new offers.
    Tamsel::Attempt("OnRerollShop", [&] { GameEvents::OnRerollShop.Invoke(this); });
    Tamsel::Attempt("OnRerollShopLate", [&] { GameEvents::OnRerollShopLate.Invoke(this); });
    RefreshHand();
    if (tagShop)
        tagShop->ReRollTagShop();
    RefreshCostsVisuals();
}

// -- prices

int CardShop::CalculateCardPrice(const Card& card) const
{
    int discount = 0;
    return CalculateCardPrice(card, discount);
}

int CardShop::CalculateCardPrice(const Card& card, int& discount) const
{
    const Odds::Costs::Price cost = Odds::Costs::GetPrice(*card.Data(), GoodTraitCostIncrease, BadTraitCostDiscount);
    int price = cost.price;
    int globalDiscount = 0;
    GetModifiedPrice(&card, price, globalDiscount);
    // No more can be taken off than the base price: with a base of 5, -4 from modifiers and -3
    // from traits come out as -5.
    discount = std::clamp(globalDiscount + cost.traitDiscount, -cost.basePrice, 1000);
    return std::max(0, price);
}

void CardShop::RefreshCostsVisuals()
{
    Shop::RefreshCostsVisuals();
    if (rerollPriceVisuals)
        rerollPriceVisuals->SetPrice(reRollCost_);
}

int CardShop::RerollCost() const
{
    return reRollCost_;
}

void CardShop::ResetRerollCost()
{
    reRollCost_ = realRerollCost_;
    RefreshCostsVisuals();
}

void CardShop::SetRerollCost(int cost)
{
    // Both prices change, so after a cost of 1 the rerolls cost 1, 3, 5.
    realRerollCost_ = cost;
    ResetRerollCost();
}

// -- buying

/// Its back flies from the basket to the kennel.
void CardShop::ShowWayHome(const Card& card)
{
    const DeckVisuals* deck = GameplayPanel::DeckVisuals();
    if (!deck || !card.cardVisual || !visualCardsHandler)
        return;
    constexpr float kSeconds = 0.5f, kSizeInKennel = 0.5f;
    const SceneObject& picture = card.cardVisual->Object();
    // The flying back belongs to the handler and not to the card, which is marked as sold right
    // after. Should the handler go first, the reference is empty when the flight ends.
    SceneObject& back = visualCardsHandler->Object().AddChild("Bought");
    back.MakeRect().SetSizeDelta(picture.Rect()->Size());
    auto& image = back.Add<engine::Image>(Scrumble::Instance().Player()->deckAsset->cardBack);
    image.catchesTouches = false;
    back.SetPosition(picture.Position());
    back.SetLocalScale(picture.LocalScale());
    Tween::Scale(back, kSizeInKennel, kSeconds);
    Tween::Move(back, deck->Object().Position(), kSeconds).SetEase(Ease::InOutQuad).OnEnd([gone = Ref(&back)] {
        if (gone)
            gone->Destroy();
    });
}

bool CardShop::BuyCard(Card* purchasedCard)
{
    if (!purchasedCard || !purchasedCard->IsEnabled())
        return false;
    Player& player = *Scrumble::Instance().Player();
    // Worked out at the moment of buying, so modifiers count as they are now.
    const int price = CalculateCardPrice(*purchasedCard);
    if (player.Money() < price) {
        Refuse();
        return false;
    }
    player.Purchase(purchasedCard->Data(), price, false);
    // The shop's record is the one reported as purchased. The player's pile gets a copy with an ID
    // of its own, so the two can't be taken for the same card.
    const CardDataPtr copy = purchasedCard->Data()->Copy();
    copy->SetIDName(Tamsel::Identifier::RandomInt());
    if (player.cardHolder)
        player.cardHolder->AddCardToDraw(copy);
    copy->DebugLogCard("Bought Card ", "#1b6b00");

    // The flight takes its start and size from the card's picture, so it comes before the card is
    // marked as sold.
    ShowWayHome(*purchasedCard);
    MarkAsSold(*purchasedCard, soldPrefab);
    return true;
}

bool CardShop::PutDown(Card& card)
{
    const bool overBasket = cardDropZone && card.ReleasedDropZone() == cardDropZone.Get();
    return overBasket && BuyCard(&card);
}

}  // namespace Scrumble
