/*
 * Gives interface pieces their basic behaviour: showing and hiding switch the object itself, and
 * taking the input fails when there is no input manager.
 */
#include "game/interface/UIObject.h"

#include "engine/objects/SceneObject.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

engine::RectTransform* UIObject::UITransform() const
{
    return Object().Rect();
}

void UIObject::Hide()
{
    Object().SetActive(false);
}

void UIObject::Show()
{
    Object().SetActive(true);
}

bool UIObject::SetAsInputTarget()
{
    InputManager* input = InputManager::Instance();
    return input && input->MovePointerTo(&Object());
}

}  // namespace Scrumble
