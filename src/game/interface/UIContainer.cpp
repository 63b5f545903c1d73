#include "game/interface/UIContainer.h"

#include "engine/objects/SceneObject.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

bool UIContainer::SetAsInputTarget()
{
    if (!hoveredElementOnActivate)
        return UIObject::SetAsInputTarget();
    InputManager* input = InputManager::Instance();
    return input && input->MovePointerTo(hoveredElementOnActivate.Get());
}

void UIContainer::DelayedEnable()
{
    if (!hoveredElementOnActivate)
        return;
    if (InputManager* input = InputManager::Instance())
        input->MovePointerTo(hoveredElementOnActivate.Get());
}

Task<void> UIContainer::InvokeDelayedEnable()
{
    for (int frame = 0; frame < hoveredElementDelayFrames; ++frame)
        co_await engine::NextFrame();
    DelayedEnable();
}

void UIContainer::OnEnable()
{
    InvokeDelayedEnable();
}

}  // namespace Scrumble
