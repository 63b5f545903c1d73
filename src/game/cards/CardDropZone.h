#pragma once

#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"
#include "game/Engine.h"
#include "game/interface/IUIElement.h"

namespace Scrumble {

/// An area over which a card can be let go of. While it is dragged there, the card is kept inside the valid play area.
class CardDropZone : public engine::Component,
                     public engine::IPointerEnter,
                     public engine::IPointerExit,
                     public IUIElement {
public:
    bool MouseOverDropZone = false;
    bool UseAlternatePlayableArea = false;
    // Without a play area it is the zone's own rectangle, less this padding and moved up by the offset.
    Vector2 padding;
    float validAreaYOffset = 0;
    Vector2 altPadding;
    float altValidAreaYOffset = 0;
    Ref<engine::Image> image;
    SpritePtr buyUnpressed, buyPressed, sellUnpressed, sellPressed;
    Ref<SceneObject> buyLabel, sellLabel;
    bool BuyMode = true;
    Ref<SceneObject> playArea, alternatePlayArea;

    /// In the world.
    Rect GetValidPlayArea() const;
    /// The nearest point of the valid area, of which only the middle counts for a ratio below 1.
    Vector2 ClampToValidArea(Vector2 worldPosition, float ratio = 1) const;

    engine::RectTransform* UITransform() const override;
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;

protected:
    void OnFrame(float seconds) override;
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace Scrumble
