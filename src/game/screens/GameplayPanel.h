#pragma once

#include <vector>

#include "foundation/input/IInputScheme.h"
#include "game/interface/UIPanel.h"

namespace Scrumble {

class Card;
class CardDropZone;
class DeckVisuals;
class FillBarGoalPoints;
class PlayerMoney;

/// What stands around the yard during a match, at the bottom of all panels. It never hides.
class GameplayPanel final : public UIPanel {
public:
    Ref<CardDropZone> purchaseDropZone;  ///< appears while a card can be bought or sold

    CardDropZone* PurchaseDropZone() const { return purchaseDropZone.Get(); }
    /// That of the current match, or null.
    static Scrumble::DeckVisuals* DeckVisuals() { return deckVisuals_.Get(); }
    static void SetDeckVisuals(Scrumble::DeckVisuals* deck);
    static void ResetStatics() { deckVisuals_ = nullptr; }

    /// The gamepad's way through cards on show, money, goal, deck and hand.
    void CycleInputTargets();
    /// Cards of a discipline or a challenge can take the focus.
    static bool TemporaryCardPredicate(const Card& card);

    std::string ID() const override { return "root"; }
    bool EnableHighlight() const override { return false; }
    void OnActivated() override {}
    void OnWake() override { TellElements(true); }
    void OnDeactivated() override {}

protected:
    void OnStart() override;
    void OnFrame(float seconds) override;

private:
    void OnInputSchemeChanged(Tamsel::IInputScheme* scheme);
    void UpdateDropZone();

    static inline Ref<Scrumble::DeckVisuals> deckVisuals_;
    Ref<FillBarGoalPoints> fillBarGoalPoints_;
    Ref<PlayerMoney> playerMoney_;
    std::vector<Ref<Card>> focusableTempCards_;
};

}  // namespace Scrumble
