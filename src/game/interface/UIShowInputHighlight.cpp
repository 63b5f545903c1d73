#include "game/interface/UIShowInputHighlight.h"

#include "engine/objects/SceneObject.h"
#include "foundation/input/IInputTarget.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

Tamsel::IInputTarget* UIShowInputHighlight::FindFocused() const
{
    const InputManager* input = InputManager::Instance();
    if (!input || !input->IsControllerScheme())
        return nullptr;
    const auto isFocused = [input](const Ref<Component>& one) {
        auto* candidate = dynamic_cast<Tamsel::IInputTarget*>(one.Get());
        return candidate && input->IsInputTarget(candidate) ? candidate : nullptr;
    };
    if (targetList.empty())
        return isFocused(target);
    Tamsel::IInputTarget* focused = nullptr;
    for (const Ref<Component>& one : targetList)
        if (Tamsel::IInputTarget* candidate = isFocused(one))
            focused = candidate;
    return focused;
}

void UIShowInputHighlight::UpdateHighlighter()
{
    if (!highlighter)
        return;
    const Tamsel::IInputTarget* focused = FindFocused();
    highlighter->SetActive(focused != nullptr);
    if (focused && snapToTargetTransform)
        highlighter->SetPosition(Vector3(focused->InputTargetHighlightPosition()));
}

}  // namespace Scrumble
