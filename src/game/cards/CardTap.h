#pragma once

#include "engine/base/Time.h"
#include "engine/interface/PointerEvent.h"
#include "engine/objects/Component.h"
#include "game/cards/Card.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

/// Tells that a card was tapped, but not when it was dragged, nor when the finger rested on it to read what it does.
/// For rows from which the player picks:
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
    void OnPointerClick(engine::PointerEvent& event) override
    {
        constexpr double kReads = 0.6;  // seconds; with a gamepad, the focus is enough to read
        // A quick tap in a long frame is over only in the next one; the finger may have gone as soon as that began.
        const double rested = engine::Time::Real() - engine::Time::UnscaledDelta() - event.clickTime;
        const bool wasRead = !InputManager::Instance()->IsControllerScheme() && rested > kReads;
        // A second finger may tap in the frame in which the first one has chosen.
        if (!wasRead && card_ && !card_->IsDestroyed() && card_->visualState != EntityVisualState::Hidden)
            onTap_(*card_);
    }

private:
    Event<Card&> onTap_;
    Ref<Card> card_;
};

}  // namespace Scrumble
