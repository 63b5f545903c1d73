#pragma once

#include "engine/interface/PointerEvent.h"
#include "engine/objects/Component.h"
#include "game/cards/Card.h"

namespace Scrumble {

/// Tells that a card was tapped, however long the finger stayed, but not when it was dragged. For rows from which the
/// player picks:
///
///     Listen(CardTap::On(*card), &RewardPopup::SelectDog);
class CardTap final : public engine::Component, public engine::IPointerClick {
public:
    static Event<Card&>& On(Card& card)
    {
        auto& tap = card.Object().Parent()->GetOrAdd<CardTap>();
        tap.card_ = &card;
        card.clickSelectable = card.canDragFromSelect = false;
        return tap.onTap_;
    }
    void OnPointerClick(engine::PointerEvent&) override
    {
        if (card_ && !card_->flagAsDestroyed && card_->visualState != EntityVisualState::Hidden)
            onTap_(*card_);
    }

private:
    Event<Card&> onTap_;
    Ref<Card> card_;
};

}  // namespace Scrumble
