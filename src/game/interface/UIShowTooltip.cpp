/*
 * Turns an id or a component into the item that a tooltip explains, and reports the pointer's
 * coming and going to the InputManager. The lookup runs whenever an id is set; item_ then points
 * into the catalogue or at ownItem_.
 */
#include "game/interface/UIShowTooltip.h"

#include <algorithm>

#include "engine/interface/Selectable.h"
#include "engine/objects/SceneObject.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Tooltips.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/screens/widgets/UIPunchOnHover.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

/// A gamepad can step to it.
void UIShowTooltip::OnCreate()
{
    if (!Object().Get<engine::Selectable>())
        Object().Add<engine::Selectable>().tintsTarget = false;
}

void UIShowTooltip::OnEnable()
{
    // Looked up anew each time, so what was unlocked in the meantime gets its words.
    SetTooltipID(tooltipID);
}

void UIShowTooltip::SetTooltipID(std::string id)
{
    tooltipID = std::move(id);
    if (tooltipID.empty()) {
        item_ = nullptr;
        return;
    }
    std::string key = FormatString(tooltipID);
    if (removeUnderscores)
        std::erase(key, '_');
    if (const auto* item = Constants::FindOfType<ITooltipItem>(key)) {
        // A hidden item also loses its punch and its place in the gamepad's navigation.
        const bool hidden = ignoreLockedItems && !Unlocks::IsUnlocked(item);
        item_ = hidden ? nullptr : item;
        if (auto* punch = Object().Get<UIPunchOnHover>())
            punch->SetEnabled(!hidden);
        if (auto* selectable = Object().Get<engine::Selectable>())
            selectable->navigation =
                hidden ? engine::Selectable::Navigation::None : engine::Selectable::Navigation::Automatic;
    } else if (const CardComponentData* data =
                   Constants::FindComponentData([&](const CardComponentData& one) { return one.Equals(key); })) {
        item_ = data;
    } else if (std::string text; Instance().TryGetLocalisedString(tooltipID, text)) {
        // The last resort looks for a text under the raw tooltipID, not the key. No catalogue
        // holds this item, so ownItem_ must keep it alive.
        ownItem_ = std::make_shared<Tooltips::BasicTooltip>(tooltipID, text, "", -1.0f);
        item_ = ownItem_.get();
    }
}

void UIShowTooltip::SetComponentID(const IComponentID* componentID)
{
    const auto* item = dynamic_cast<const ITooltipItem*>(componentID);
    if (!item)
        return;
    // Emptied first, so that a locked or unmatched id leaves null behind; then the given item is
    // taken directly, past the lock.
    item_ = nullptr;
    SetTooltipID(item->ID());
    if (!item_)
        item_ = item;
}

engine::RectTransform* UIShowTooltip::UITransform() const
{
    return uiTransformOverride ? uiTransformOverride->Rect() : UISelectable::UITransform();
}

void UIShowTooltip::OnPointerEnter(engine::PointerEvent& event)
{
    InputManager::onUIElementHover.Enter(this);
    UISelectable::OnPointerEnter(event);
}

void UIShowTooltip::OnPointerExit(engine::PointerEvent& event)
{
    InputManager::onUIElementHover.Exit(this);
    UISelectable::OnPointerExit(event);
}

}  // namespace Scrumble
