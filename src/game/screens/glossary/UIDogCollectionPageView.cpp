/*
 * Shows one of two dog groups and swaps them on the secondary button or through SwapActiveGroup.
 * Enabling copies the player's group, if there is a player, and UpdateVisuals brings objects,
 * title and pointer in line with that copy.
 */
#include "game/screens/glossary/UIDogCollectionPageView.h"

#include "engine/interface/Canvas.h"
#include "engine/objects/SceneObject.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIShowTooltip.h"
#include "game/interface/UITooltipCanvas.h"
#include "game/run/Player.h"

namespace Scrumble {

void UIDogCollectionPageView::OnEnable()
{
    UIContainer::OnEnable();
    if (const Player* player = Instance().Player())
        activeGroup = player->activeGroup;
    UpdateVisuals();
}

void UIDogCollectionPageView::OnFrame(float)
{
    InputManager* input = InputManager::Instance();
    if (input && input->GetButtonDown("button_secondary") && engine::CanvasGroup::IsInteractable(Object()))
        SwapActiveGroup();
}

void UIDogCollectionPageView::SwapActiveGroup()
{
    // Any value but "group1" counts as the second group, here and in UpdateVisuals, so a swap from
    // it leads to the first.
    activeGroup = activeGroup == "group1" ? "group2" : "group1";
    UpdateVisuals();
}

void UIDogCollectionPageView::UpdateVisuals()
{
    if (UITooltipCanvas* tooltips = Instance().Tooltips.Get())
        tooltips->Clear();
    const bool first = activeGroup == "group1";
    group1->SetActive(first);
    group2->SetActive(!first);
    if (title)
        Instance().UpdateLocalisedComponent(*title, first ? "ui.deckchoice.group1" : "ui.deckchoice.group2");
    InputManager* input = InputManager::Instance();
    // What the pointer was on may just have been hidden, so it moves to a dog that shows.
    if (auto* dog = (first ? group1 : group2)->GetInChildren<UIShowTooltip>(); dog && input)
        input->MovePointerTo(&dog->Object());
}

}  // namespace Scrumble
