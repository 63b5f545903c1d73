/*
 * Turns the object once in half a second, ending a turn still under way first, and moves the
 * pointer to it when there is an InputManager.
 */
#include "game/shops/UISpinner.h"

#include "engine/tweens/Tween.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

void UISpinner::Spin()
{
    engine::Tween::StopAll(Object(), true);  // it turned already
    engine::Tween::RotateBy(Object(), -360, 0.5f).SetEase(engine::Ease::Linear);
}

bool UISpinner::SetAsInputTarget()
{
    if (InputManager* input = InputManager::Instance())
        input->MovePointerTo(&Object());
    return true;
}

}  // namespace Scrumble
