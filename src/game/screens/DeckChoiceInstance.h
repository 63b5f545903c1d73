/*
 * Binds a deck to its pictures, its button and its tooltip. Whoever builds the slot sets the
 * pictures and the canvas group, LoadFromDeck adds the deck and the button, and the handlers for
 * clicks, moves and hovering work from those. Panel may stay null: a click or a move then does
 * nothing.
 */
#pragma once

#include <string>

#include "engine/interface/Canvas.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"
#include "engine/objects/Component.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/interface/IUIComponentRenderer.h"
#include "game/interface/IUIElement.h"

namespace Scrumble {

class DeckChoicePanel;
class IDeck;
class UIButton;

/// Shows a starting deck. On the deck screen there is a row of them to choose from; a locked one explains itself.
class DeckChoiceInstance final : public Component,
                                 public IUIElement,
                                 public IUIComponentRenderer,
                                 public ITooltipItem,
                                 public engine::IPointerEnter,
                                 public engine::IPointerExit,
                                 public engine::IMove {
public:
    // Null until the first LoadFromDeck; the tooltip methods check for that.
    Ref<IDeck> Deck;
    Ref<DeckChoicePanel> Panel;
    Ref<engine::Image> iconImage, backImage, lockedIcon;
    // Put on lockedIcon at each load, so it has to be set before the first one.
    SpritePtr lockedSpriteBasic;
    Ref<engine::CanvasGroup> canvasGroup;
    Ref<UIButton> uiButton;
    // Read on entering and on leaving alike, so setting it while the pointer is over the slot
    // leaves an Enter without its Exit.
    bool ignoreTooltips = false;

    void LoadFromDeck(IDeck& deck);
    /// For its button.
    void Select();
    void SetVisibility(bool visible);

    engine::RectTransform* UITransform() const override;
    void SetComponentID(const IComponentID* componentID) override;
    bool TooltipEnabled() const override;
    std::string Title() const override;
    std::string Description() const override;
    std::string ID() const override { return Title(); }

    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;
    SceneObject* OnMove(engine::MoveDirection direction) override;
};

}  // namespace Scrumble
