/*
 * Fades a lamp in while a dragged card is over a drop zone, and puts the kennel at one of two
 * spots. The hover and drag handlers only choose targetAlpha_; OnFrame eases the alpha towards it
 * and calls Place again when the global toggle has changed.
 */
#include "game/cards/KennelVisual.h"

#include <limits>

#include "engine/interface/Canvas.h"
#include "engine/objects/SceneObject.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/catalogue/Constants.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

void KennelVisual::OnStart()
{
    Listen(InputManager::onUIElementHover, &KennelVisual::OnUIElementHover);
    Listen(InputManager::onCardDrag, &KennelVisual::OnCardDrag);
    Constants::Prototype::KennelPosToggle = true;
    Place();
}

void KennelVisual::Place()
{
    atB_ = Constants::Prototype::KennelPosToggle;
    const Ref<SceneObject>& place = atB_ ? kennelPosB : kennelPosA;
    if (!kennel || !place)
        return;
    kennel->SetPosition(place->Position());
    kennel->SetLocalScale(place->LocalScale());
}

void KennelVisual::OnFrame(float seconds)
{
    if (atB_ != Constants::Prototype::KennelPosToggle)
        Place();
    // The smoothing time is five frames, so 0.1 s at 0.02 s a frame. A frame of zero length
    // changes nothing.
    if (canvasGroup && seconds > 0)
        canvasGroup->alpha = engine::SmoothDamp(canvasGroup->alpha, targetAlpha_, velocity_, 5 * seconds,
                                                std::numeric_limits<float>::infinity(), seconds);
    if (doorGroup && canvasGroup)
        doorGroup->alpha = canvasGroup->alpha;
}

void KennelVisual::OnUIElementHover(IUIElement* element, InputEvents::EventState state)
{
    if (state == InputEvents::EventState::Exit)
        targetAlpha_ = 0;
    else
        targetAlpha_ = dynamic_cast<CardDropZone*>(element) && InputManager::DraggingCard() ? 1 : 0;
}

void KennelVisual::OnCardDrag(Card*, InputEvents::EventState state)
{
    // Picking up a card need not bring a new hover event, so the current hover target is asked
    // here.
    targetAlpha_ = state == InputEvents::EventState::Enter &&
                           dynamic_cast<CardDropZone*>(InputManager::onUIElementHover.ActiveTarget.Get())
                       ? 1
                       : 0;
}

}  // namespace Scrumble
