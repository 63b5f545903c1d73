#pragma once

#include <optional>

#include "engine/objects/Component.h"
#include "engine/tweens/Tween.h"
#include "game/Engine.h"
#include "game/interface/InputEvents.h"

namespace engine {
class Canvas;
class CanvasGroup;
}  // namespace engine

namespace Scrumble {

class IUIElement;
class Card;
class TagHand;

/// The label beside a tag of the collar that says what it sells for. Press it to sell the tag.
///
/// It shows after the tag was tapped, and beside the tag shop. Outside of shops, any other touch hides it.
class SellTagVisual final : public engine::Component {
public:
    Ref<engine::CanvasGroup> canvasGroup;
    Ref<engine::Canvas> canvas;  ///< catches touches while it shows

    void SellTag();
    /// For a gamepad: only if the pointer is over the tag.
    void SellHoveredTag();
    /// The other way round without a word.
    void SetVisibility(std::optional<bool> active = {});
    bool IsVisible() const { return isActive_; }

protected:
    void OnStart() override;

private:
    void OnPointerUp(Card& card, float pressTime);
    void OnPointerEnter(Card& card);
    void OnPointerExit(Card& card);
    void OnCardTouched(Card* card, InputEvents::EventState state);
    void OnElementTouched(IUIElement* element, InputEvents::EventState state);
    void HideOutsideShops();
    void ShowPrice();

    Ref<TagHand> hand_;
    Ref<Card> card_;
    engine::Tween punch_;
    bool isActive_ = false;
};

/// Adds it to the picture of a tag.
void AddSellLabel(SceneObject& picture);

}  // namespace Scrumble
