#include "game/interface/UIShowInputHighlight.h"

#include "engine/objects/SceneObject.h"
#include "foundation/input/IInputTarget.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

using Tamsel::IInputTarget;

const IInputTarget* UIShowInputHighlight::FindFocused() const
{
    const InputManager* input = InputManager::Instance();
    const IInputTarget* focused = nullptr;
    const auto test = [&](const Ref<Component>& component) {
        const auto* candidate = dynamic_cast<const IInputTarget*>(component.Get());
        if (candidate && input->IsInputTarget(candidate))
            focused = candidate;
    };
    if (targetList.empty())
        test(target);
    for (const Ref<Component>& one : targetList)
        test(one);
    return focused;
}

void UIShowInputHighlight::UpdateHighlighter()
{
    if (!highlighter)
        return;
    const InputManager* input = InputManager::Instance();
    if (!input || !input->IsControllerScheme()) {
        highlighter->SetActive(false);
        return;
    }
    const IInputTarget* focused = FindFocused();
    highlighter->SetActive(focused != nullptr);
    if (snapToTargetTransform)
        highlighter->SetPosition(
            Vector3(focused ? focused->InputTargetHighlightPosition() : highlighter->Position().XY()));
}

}  // namespace Scrumble
