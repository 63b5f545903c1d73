/*
 * Works out where a dragged card may be held and shows the zone in its buying or selling look.
 * GetValidPlayArea picks a rectangle in world units, and ClampToValidArea pulls a position into
 * it. The pointer events keep the hover flag and tell InputManager, while OnFrame sets labels and
 * sprite from BuyMode and from the zone that InputManager names.
 */
#include "game/cards/CardDropZone.h"

#include <algorithm>

#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "game/interface/InputManager.h"

namespace Scrumble {
Rect CardDropZone::GetValidPlayArea() const
{
    // An alternate area that is missing or has no rectangle falls through to playArea, and then to
    // the zone's own rectangle with the alternate padding.
    if (UseAlternatePlayableArea && alternatePlayArea && alternatePlayArea->Rect())
        return alternatePlayArea->Rect()->WorldBounds();
    if (playArea && playArea->Rect())
        return playArea->Rect()->WorldBounds();
    if (!Object().Rect())
        return {};

    const Vector2 inset = UseAlternatePlayableArea ? altPadding : padding;
    const float up = UseAlternatePlayableArea ? altValidAreaYOffset : validAreaYOffset;
    const Rect own = Object().Rect()->LocalRect();
    const Vector2 min = Object().ToWorld(Vector3(own.Min() + inset + Vector2{0, up})).XY();
    const Vector2 max = Object().ToWorld(Vector3(own.Max() - inset + Vector2{0, up})).XY();
    return Rect::MinMax(min, max);
}

Vector2 CardDropZone::ClampToValidArea(Vector2 worldPosition, float ratio) const
{
    const Rect area = GetValidPlayArea();
    // A padding that leaves nothing of the area leaves its middle.
    const Vector2 half{std::max(area.width * ratio / 2, 0.0f), std::max(area.height * ratio / 2, 0.0f)};
    const Vector2 offset = worldPosition - area.Center();
    // In an area 8 wide, a ratio of 0.5 gives a half of 2, so a position 3 right of the centre
    // comes back to 2.
    return area.Center() + Vector2{std::clamp(offset.x, -half.x, half.x), std::clamp(offset.y, -half.y, half.y)};
}

engine::RectTransform* CardDropZone::UITransform() const
{
    return Object().Rect();
}

void CardDropZone::OnPointerEnter(engine::PointerEvent&)
{
    MouseOverDropZone = true;
    InputManager::onUIElementHover.Enter(this);
}

void CardDropZone::OnPointerExit(engine::PointerEvent&)
{
    MouseOverDropZone = false;
    InputManager::onUIElementHover.Exit(this);
}

/// The first time, it is seen before its first `OnFrame`.
void CardDropZone::OnEnable()
{
    OnFrame(0);
}

void CardDropZone::OnDisable()
{
    // CardRemoverHand takes this flag as proof that a card is over the zone, so it must not
    // outlast the zone's being enabled.
    MouseOverDropZone = false;
}

void CardDropZone::OnFrame(float)
{
    if (buyLabel)
        buyLabel->SetActive(BuyMode);
    if (sellLabel)
        sellLabel->SetActive(!BuyMode);
    if (!image)
        return;
    const bool pressed = InputManager::DropZone() == this;
    image->sprite = BuyMode ? (pressed ? buyPressed : buyUnpressed) : (pressed ? sellPressed : sellUnpressed);
}

}  // namespace Scrumble
