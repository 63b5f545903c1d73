/*
 * Runs the glossary as a panel with tabs that shows one page at a time. Opening goes to page 0,
 * takes the interaction locks and plays a sound; closing hides the pages, releases the locks and
 * saves the unlocks. Tabs, next and last buttons and ShowAtPage all end in GoToSubPanel, which
 * stores the index and lets UpdateActivePanel bring tabs and pages in line with it.
 */
#include "game/screens/glossary/GlossaryPanel.h"

#include <stdexcept>

#include "audio/AudioPlayHelper.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/SceneObject.h"
#include "foundation/Contracts.h"
#include "foundation/helpers/MathExtensions.h"
#include "game/common/Settings.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIButton.h"
#include "game/interface/UITooltipCanvas.h"
#include "game/run/GameManager.h"

namespace Scrumble {

void GlossaryPanel::OnCreate()
{
    HighlightedPanel::OnCreate();
    OnlyHideAsleep();
    Listen(InputManager::onInputSchemeChanged, &GlossaryPanel::OnInputSchemeChanged);
}

void GlossaryPanel::OnEnable()
{
    for (Tamsel::IAssetPreloader* preloader : Object().GetAllInChildren<Tamsel::IAssetPreloader>(true))
        preloader->PreloadAssets();
    const InputManager* input = InputManager::Instance();
    // The event tells of later changes only, so the scheme in use now is applied by hand.
    OnInputSchemeChanged(input ? input->CurrentScheme() : nullptr);
    HighlightedPanel::OnEnable();
}

void GlossaryPanel::OnActivated()
{
    GoToSubPanel(0);
    locks_ = InteractionLocks({"gameplay", "deck", "physics"});
    if (const GameManager* manager = GameManager::Instance())
        Sonwick::AudioPlayHelper::Play(manager->openMenuSFX.Get());
    HighlightedPanel::OnActivated();
}

void GlossaryPanel::OnDeactivated()
{
    for (const Ref<UIObject>& page : subPanels)
        page->Hide();
    locks_.Release();
    if (const GameManager* manager = GameManager::Instance())
        Sonwick::AudioPlayHelper::Play(manager->closeMenuSFX.Get());
    if (SettingsAsset* settings = Settings::Instance())
        Tamsel::FileManager::SaveFile(settings->unlocks);  // what has been looked at isn't new any more
    HighlightedPanel::OnDeactivated();
}

void GlossaryPanel::GoToSubPanel(int index)
{
    activeSubPanelIndex_ = index;
    UpdateActivePanel();
}

void GlossaryPanel::NextSubPanel()
{
    // With four pages, page 3 is followed by page 0.
    GoToSubPanel(Tamsel::MathExtensions::WrapIncrement(activeSubPanelIndex_, 1, 0, int(subPanels.size())));
}

void GlossaryPanel::LastSubPanel()
{
    GoToSubPanel(Tamsel::MathExtensions::WrapIncrement(activeSubPanelIndex_, -1, 0, int(subPanels.size())));
}

Task<void> GlossaryPanel::ShowAtPage(int page)
{
    // OnActivated goes to page 0, so a page chosen before the panel was shown would be lost.
    const Ref<GlossaryPanel> panel = co_await ShowPanel<GlossaryPanel>();
    if (!panel)
        throw std::runtime_error("The glossary can't be opened now");
    panel->GoToSubPanel(page);
}

UIObject* GlossaryPanel::ActiveSubPanel() const
{
    // An index outside the list gives null, and UpdateActivePanel then hides all the pages.
    return activeSubPanelIndex_ >= 0 && activeSubPanelIndex_ < int(subPanels.size())
               ? subPanels[std::size_t(activeSubPanelIndex_)].Get()
               : nullptr;
}

void GlossaryPanel::UpdateActivePanel()
{
    for (std::size_t i = 0; i < tabButtons.size(); ++i)
        tabButtons[i]->LockToState(int(i) == activeSubPanelIndex_ ? UIButton::ButtonState::Highlighted
                                                                  : UIButton::ButtonState::Normal);
    UIObject* active = ActiveSubPanel();
    for (const Ref<UIObject>& page : subPanels)
        page == active ? page->Show() : page->Hide();
    // A tooltip or a selection may belong to the page that has just been hidden, so neither is
    // kept.
    if (UITooltipCanvas* tooltips = Instance().Tooltips.Get())
        tooltips->Clear();
    if (InputManager* input = InputManager::Instance())
        input->ClearSelection();
}

// A null scheme fails the cast as well and counts as touch, which leaves the tabs usable when
// there is no InputManager.
void GlossaryPanel::OnInputSchemeChanged(Tamsel::IInputScheme* scheme)
{
    // A controller turns the pages with buttons of its own.
    const bool touched = !dynamic_cast<Tamsel::IInputControllerScheme*>(scheme);
    for (const Ref<UIButton>& tab : tabButtons)
        tab->SetInteractable(touched);
}

void GlossaryPanel::OnPointerEnter(engine::PointerEvent&)
{
    InputManager::onUIElementHover.Enter(this);
}

void GlossaryPanel::OnPointerExit(engine::PointerEvent&)
{
    InputManager::onUIElementHover.Exit(this);
}

}  // namespace Scrumble
