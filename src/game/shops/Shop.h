#pragma once

#include <map>
#include <string>
#include <vector>

#include "foundation/Events.h"
#include "game/cards/HorizontalCardHolder.h"
#include "game/interface/UIHighlight.h"

namespace engine {
class Canvas;
}

namespace Scrumble {

enum class ShopType : int;

/// A row of cards that the player can choose from. While one is open, the yard stands still.
///
/// Each kind has a panel of its own, whose template stands beside its class and is listed in Shops.cpp. There is never
/// more than one open: whoever asks for another one meanwhile gets it afterwards.
class Shop : public HorizontalCardHolder, public UIHighlight::IHighlighter {
public:
    Ref<engine::Canvas> mainCanvas;

    /// Opens one, usually through `GameManager::LoadShop`. Null if it can't be, or has to wait for the open one.
    static Task<Ref<Shop>> ShowShop(ShopType type);
    /// Closes the open one; false if there is none, or if it has to stay.
    static bool CloseShop();

    engine::Canvas* MainCanvas() const { return mainCanvas.Get(); }
    virtual void Initialise();
    /// Does nothing unless it is the open one.
    virtual void Close();
    /// Whether the player may leave. Panels can say that no shop closes below them.
    virtual bool AllowCloseShop() const;

    // -- what tags and rules add to every price, each under its own name; true for a new name
    bool AddGlobalPriceModifier(const std::string& key, int value);
    bool RemoveGlobalPriceModifier(const std::string& key);
    /// Writes the present prices on all labels.
    virtual void RefreshCostsVisuals();

    using HorizontalCardHolder::DrawCard;
    /// Offers always show their face.
    Card* DrawCard(CardDataPtr cardToAdd) override;
    void TriggerSelectionHaptic();

    bool EnableHighlight() const override { return true; }
    void EnterHighlight(UIHighlight::HighlightData& data) override;
    void ExitHighlight(UIHighlight::HighlightData& data) override {}
    int Priority() const override { return 1; }
    bool HighlightActive() const override;

protected:
    /// Changes the price by all modifiers together, down to below 0. The card doesn't matter yet.
    virtual void GetModifiedPrice(const Card* card, int& price, int& globalDiscount) const;
    /// An offer was bought. Its place stays empty, so that the others stand where they stood.
    void MarkAsSold(Card& card, const Ref<Template>& sold);
    /// Too little money.
    void Refuse();
    virtual void OnOpenShop() {}
    virtual void OnCloseShop() {}

private:
    std::map<std::string, int> globalPriceModifiers_;
};

/// Posted for each place of a shop that is being filled. A listener may put a card of its own there:
///
///     event.Result = record;
///     return ListenerResponse::EventUpdated;  // nobody after it is asked
///
/// The shop takes the answer at once, so listeners don't wait.
struct ShopRollEvent : Tamsel::IEvent {
    explicit ShopRollEvent(Shop* shop) : Shop(shop) {}

    const Ref<Scrumble::Shop> Shop;
    CardDataPtr Result;
};

}  // namespace Scrumble
