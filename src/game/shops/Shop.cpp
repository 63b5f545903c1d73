/*
 * Takes a request for a shop from loading its panel to handing the player back to the yard, and
 * holds the pricing and selling that the kinds share. ShowShop loads the template, waits in
 * TakeTurn until no panel or other shop is in the way, spawns the panel, sets the shop up and
 * announces it through ActiveShop. A request that finds a shop open is put on the manager's
 * shopLoadStack instead. From the claimed turn on, an Opening gives the turn back on each early
 * exit. Close relies on ActiveShop to know whether this shop is the open one.
 */
#include "game/shops/Shop.h"

#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "engine/base/Log.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/World.h"
#include "engine/tweens/Tween.h"
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/Constants.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/ShopType.h"
#include "game/effects/ScrumbleHaptics.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIPanel.h"
#include "game/run/GameManager.h"
#include "game/screens/ShopPanel.h"
#include "game/screens/guide/GuideEvent.h"
#include "game/shops/FailToBuyFeedback.h"
#include "game/shops/PriceVisuals.h"

namespace Scrumble {

namespace {

struct Kind {
    const char* panel;
    const char* tip;
    const char* litByTip;
};

const Kind& KindOf(ShopType type)
{
    // The value of the ShopType is the index, so the rows must stay in the order of that enum, and
    // a new kind needs a row here. There is no range check.
    static constexpr Kind kinds[] = {
        {"uipanel/petshop", "shop.petshop", "Money"},
        {"uipanel/dogwash", "shop.dogwash", "Money"},
        {"uipanel/discipline", "shop.discipline", "DisciplineHand"},
        {"uipanel/reward", "shop.reward", "RewardHand"},
    };
    return kinds[int(type)];
}

bool WaitsForTheYard(ShopType type)
{
    return std::ranges::count(Constants::Prototype::ShopsWaitForJostling, type) > 0;
}

GameManager& Manager()
{
    return *GameManager::Instance();
}

/// A continued run is still being built when it asks for its shop, and after a win the player may go on.
Task<void> WaitForTheRun()
{
    while (!GameManager::IsActive())
        co_await GameEvents::GameplayYield();
}

Task<void> WaitForOpenShop()
{
    co_await UIPanel::ClearTheWay();
    while (dynamic_cast<ShopPanel*>(UIPanel::ActivePanel()))
        co_await GameEvents::GameplayYield();
    // The loop also ends when another panel covers a shop that is still open. Then InShop is true,
    // and that panel is left alone, since this request will only be queued.
    if (!Manager().InShop())  // or else the player has opened something above that shop, and goes on with it
        co_await UIPanel::ClearTheWay();
}

/// A shop on its way. What it took is given back, and the next one gets its turn, unless it opens.
class Opening {
public:
    Opening() = default;
    // A copy would call ReturnFromShop a second time for the same turn.
    Opening(const Opening&) = delete;
    ~Opening()
    {
        // Runs on co_return, on an exception and when the coroutine is dropped, which may be after
        // the manager is gone.
        if (!succeeded && GameManager::Instance())
            Manager().ReturnFromShop();
    }
    bool succeeded = false;
};

/// Closes what is in its way, or waits for it. False if another shop was quicker: then it opens after that one.
Task<bool> TakeTurn(ShopType type)
{
    do {
        // A postcard is a panel, too, and not to be closed.
        co_await WaitForTheRun();
        co_await WaitForOpenShop();
        co_await WaitForTheRun();
        if (Manager().InShop()) {
            Manager().shopLoadStack.push_back(type);
            co_return false;
        }
        // There is no co_await between the check of InShop and this line, so of two requests that
        // wait together only one gets through. The other one sees the flag and queues itself.
        Manager().SetInShop(true);
        Manager().Player()->shops.Open(type);
        if (WaitsForTheYard(type)) {
            // Covers only the two waits below. If they are broken off, the turn claimed above is
            // given back; once they are over, succeeded disarms it and ShowShop guards the turn
            // with an Opening of its own.
            Opening opening;
            co_await Manager().WaitForNoJostling();
            co_await UIPanel::ClearTheWay();  // the player may have opened something meanwhile
            opening.succeeded = true;
        }
    } while (Has(Manager().State(), GameState::GameOver));
    co_return true;
}

}  // namespace

// -- opening and closing

Task<Ref<Shop>> Shop::ShowShop(ShopType type)
{
    // Taken before loading, so that a run aborted during the load is noticed afterwards, before
    // anything of the manager is touched.
    const engine::CancelSource match = GameEvents::AbortGameplayToken();
    const Kind& kind = KindOf(type);
    const std::shared_ptr<Template> source = co_await AssetManager::LoadAssetAsync<Template>(kind.panel);
    if (match.IsCancelled())
        co_return nullptr;
    if (!source) {
        engine::Log::Error(std::string("Shop.ShowShop - there is no ") + kind.panel);
        // No turn is claimed yet and no Opening exists, so the next shop in line has to be started
        // by hand here.
        Manager().OpenNextShop();
        co_return nullptr;
    }

    if (!co_await TakeTurn(type))
        co_return nullptr;

    // From here on each return without succeeded gives the turn back: a panel without a shop in
    // it, or a player who left during the waits below.
    Opening opening;
    Manager().ResetInteraction();
    Manager().LockForShop();
    SceneObject& object = engine::World::Current().Spawn(
        *source, nullptr, [](SceneObject& created) { Manager().shopInstance = &created; });
    const Ref<ShopPanel> panel = object.Get<ShopPanel>();
    if (panel)
        panel->SetActive(true);
    // The panel names its shop; a template without a ShopPanel is searched for one instead.
    const Ref<Shop> shop = panel ? panel->shopComponent : Ref<Shop>(object.GetInChildren<Shop>(true));
    if (!shop)
        co_return nullptr;
    shop->Initialise();
    shop->OnOpenShop();
    if (UIHighlight* highlight = GameManager::Highlight())
        highlight->PushHighlight(*shop);  // before anything can open above it
    co_await GameEvents::GameplayYield();
    co_await GuideEvent::TryPost(kind.tip, {kind.litByTip});
    // The player may have gone back already.
    if (!shop || shop->IsDestroyed() || (panel && !panel->Active()))
        co_return nullptr;

    // Set before the listeners are called, as the shop stands by now. One that throws is logged,
    // and the shop still counts as opened.
    opening.succeeded = true;
    try {
        GameEvents::ActiveShop.Invoke(shop);
    } catch (const std::exception& error) {
        engine::Log::Exception(error, "ActiveShop");
    }
    Manager().Player()->shops.MarkAsOpened();
    co_return shop;
}

bool Shop::CloseShop()
{
    const Ref<Shop> shop = GameEvents::ActiveShop.Current();
    if (!shop || !shop->AllowCloseShop())
        return false;
    shop->Close();
    return true;
}

void Shop::Initialise()
{
    // A canvas that the panel has set already is kept.
    if (!mainCanvas)
        mainCanvas = Object().GetInChildren<engine::Canvas>(true);
}

void Shop::Close()
{
    // The manager is gone already when the program ends in a shop.
    if (GameEvents::ActiveShop.Current() != this || !GameManager::Instance())
        return;
    // Runs while this is still the active shop, so an override can rely on ActiveShop and on the
    // manager.
    OnCloseShop();
    Manager().ReturnFromShop();
}

bool Shop::AllowCloseShop() const
{
    const UIPanel* panel = UIPanel::ActivePanel();
    return !panel || !panel->KeepsShopOpen();
}

// -- prices

bool Shop::AddGlobalPriceModifier(const std::string& key, int value)
{
    // try_emplace leaves an existing entry as it is, so the old value can still be logged before
    // it is replaced. Values under one key don't add up: 2 and then 5 under the same key count as
    // 5, and the second call returns false.
    const auto [entry, isNew] = globalPriceModifiers_.try_emplace(key, value);
    if (!isNew) {
        Scrumble::Instance().Log("Shop.AddGlobalPriceModifier - overwriting " + key + ": " +
                                 std::to_string(entry->second) + " -> " + std::to_string(value));
        entry->second = value;
    }
    RefreshCostsVisuals();
    return isNew;
}

bool Shop::RemoveGlobalPriceModifier(const std::string& key)
{
    const bool existed = globalPriceModifiers_.erase(key) > 0;
    RefreshCostsVisuals();
    return existed;
}

void Shop::RefreshCostsVisuals()
{
    // Empty places, and cards without a picture or a price label, are passed over.
    for (const Ref<Card>& card : cardsInHand)
        if (card && card->cardVisual)
            if (auto* label = card->cardVisual->Object().GetInChildren<PriceVisuals>(true))
                label->UpdateCardVisuals(*card);
}

// The price is changed in place, while globalDiscount is set anew. With modifiers of -3 and 1 the
// discount is -2, and a price of 1 becomes -1, so whoever charges it has to cut it off at 0, as
// TagShop does.
void Shop::GetModifiedPrice(const Card*, int& price, int& globalDiscount) const
{
    globalDiscount = 0;
    for (const auto& [key, value] : globalPriceModifiers_)
        globalDiscount += value;
    price += globalDiscount;
}

// -- cards and highlight

void Shop::MarkAsSold(Card& card, const Ref<Template>& sold)
{
    // Nobody lets go of it any more.
    FreeFinger(card);
    if (card.IsDragging())
        card.SetInteractionState(UIElementState::None);
    card.SetVisualState(EntityVisualState::Hidden);
    if (sold)
        engine::Tween::PunchScale(engine::World::Current().Spawn(*sold, &card.Object()), Vector3{0.25f, 0.25f, 0},
                                  0.25f, 2);
    // The card stays in cardsInHand to keep its place. Being disabled is what stops
    // TagShop::BuyTag from selling it again.
    card.SetEnabled(false);
    // Undoes the way it was dragged, so the sold sign, its child, shows at the card's own place.
    card.Object().SetLocalPosition({});
    Sonwick::AudioPlayHelper::Play("ui_shop_purchase_random", Object().Position());
}

void Shop::Refuse()
{
    FailToBuyFeedback::Refuse(Object().Position());
}

Card* Shop::DrawCard(CardDataPtr cardToAdd)
{
    // The record goes through the shops of the run first, and what Offer returns is the one that
    // is shown.
    Card* card = HorizontalCardHolder::DrawCard(Manager().Player()->shops.Offer(std::move(cardToAdd)));
    if (card)
        card->isRevealed = true;
    return card;
}

void Shop::TriggerSelectionHaptic()
{
    ScrumbleHaptics::Select();
}

void Shop::EnterHighlight(UIHighlight::HighlightData& data)
{
    for (std::string& id : UIHighlight::DefaultShopHighlights())
        data.highlightedComponents.insert(std::move(id));
    // Without an overlay name there is nothing to add, and an empty id would only clutter the set.
    if (visualCardsHandler && !visualCardsHandler->overlayID.empty())
        data.highlightedComponents.insert(visualCardsHandler->overlayID);
}

bool Shop::HighlightActive() const
{
    return GameEvents::ActiveShop.Current() == this;
}

}  // namespace Scrumble
