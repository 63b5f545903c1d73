#include "game/interface/UIShowInputHighlight.h"

#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "foundation/input/IInputTarget.h"
#include "game/cards/Card.h"
#include "game/interface/InputManager.h"
#include "game/interface/gamepad/ControllerInputModule.h"

namespace Scrumble {

namespace {

/// The lower right corner of the button or slider that the hidden pointer is over. Cards show it themselves.
std::optional<Vector3> FindHovered(const InputManager& input)
{
    if (ControllerInputModule::DigiCursorMode() || InputManager::DraggingCard())
        return {};
    const SceneObject* object = input.HoveredObject();
    if (const Card* card = object ? object->Get<Card>() : nullptr; card && card->IsEnabled())  // or it is sold
        return {};
    const auto* element = object ? object->GetInParents<engine::Selectable>() : nullptr;
    if (element && element->Object().Rect())
        return element->Object().Rect()->WorldCorners().back();
    // What was there is gone, as a price after the purchase. The next step begins at its place.
    const bool isInPanel = UIPanel::ActivePanel() && !InputManager::LeftStickScroll;
    return isInPanel ? input.WorldRay() : std::nullopt;
}

}  // namespace

std::optional<Vector3> UIShowInputHighlight::FindFocus() const
{
    const InputManager* input = InputManager::Instance();
    if (!input || !input->IsControllerScheme())
        return {};
    if (!target && targetList.empty())
        return FindHovered(*input);
    std::optional<Vector3> focus;
    for (const Ref<Component>& one : targetList.empty() ? std::vector{target} : targetList)
        if (auto* candidate = dynamic_cast<Tamsel::IInputTarget*>(one.Get());
            candidate && input->IsInputTarget(one.Get()))
            focus = Vector3(candidate->InputTargetHighlightPosition());
    return focus;
}

void UIShowInputHighlight::UpdateHighlighter()
{
    if (!highlighter)
        return;
    const std::optional<Vector3> focus = FindFocus();
    highlighter->SetActive(focus.has_value());
    if (focus && snapToTargetTransform)
        highlighter->SetPosition(*focus);
}

}  // namespace Scrumble
