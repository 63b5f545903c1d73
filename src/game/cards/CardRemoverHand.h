#pragma once

#include "game/cards/HorizontalCardHolder.h"

namespace engine {
class Selectable;
}

namespace Scrumble {

class PlayerCardsHand;
class TweenMover;

/// Offers some cards of the run; the one that is dragged onto its drop zone leaves the run for a price. Needs a deck
/// asset of its own, which it fills. It can be used once.
class CardRemoverHand : public HorizontalCardHolder {
public:
    // -- set by the scene
    int removalCost = 0;
    Ref<engine::Selectable> CardRemovalButton;  ///< what offers the removal
    Ref<TweenMover> RemovalOverAnimation;

protected:
    void OnCreate() override;
    bool PutDown(Card& card) override;
    void Swap(int) override {}

private:
    Ref<PlayerCardsHand> playerHand_;
};

}  // namespace Scrumble
