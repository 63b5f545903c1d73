/*
 * Chooses where the pointer goes when a piece of interface opens. Enabling the object starts a
 * wait of some frames, after which the overridable `DelayedEnable` moves the pointer to the set
 * element. `SetAsInputTarget` also works without one: it takes the usable element nearest to the
 * container's corner, or else the container itself.
 */
#include "game/interface/UIContainer.h"

#include <limits>

#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

SceneObject* UIContainer::FirstElement() const
{
    if (hoveredElementOnActivate)
        return hoveredElementOnActivate.Get();
    const auto cornerOf = [](const SceneObject& object) {
        const Rect bounds = object.Rect() ? object.Rect()->WorldBounds() : Rect();
        return Vector2{bounds.x, bounds.YMax()};
    };
    SceneObject* first = nullptr;
    float nearest = std::numeric_limits<float>::max();
    for (engine::Selectable* one : engine::Selectable::All()) {
        SceneObject& object = one->Object();
        if (!object.IsChildOf(Object()) || !one->IsInteractable() ||
            one->navigation == engine::Selectable::Navigation::None)
            continue;
        // The strict comparison keeps the earlier of two that are equally near. From a corner at
        // (0, 100), one at (30, 60) is 50 away and beats one at (60, 20), which is 100 away.
        if (const float way = Distance(cornerOf(object), cornerOf(Object())); way < nearest) {
            nearest = way;
            first = &object;
        }
    }
    return first;
}

bool UIContainer::SetAsInputTarget()
{
    InputManager* input = InputManager::Instance();
    SceneObject* first = FirstElement();
    return first ? input && input->MovePointerTo(first) : UIObject::SetAsInputTarget();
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
    // A delay of 0 or less goes straight on.
    for (int frame = 0; frame < hoveredElementDelayFrames; ++frame)
        co_await engine::NextFrame();
    DelayedEnable();
}

void UIContainer::OnEnable()
{
    InvokeDelayedEnable();
}

}  // namespace Scrumble
