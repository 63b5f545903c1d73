/*
 * Clears the view of the yard while the button is held, and shows the button when there is
 * something to look past. A press ends in EnablePeek; a release, or the button being disabled,
 * ends in DisablePeek, and peeking_ makes a repeated call of either do nothing. Apart from that,
 * FollowFront sets the visibility whenever the active shop or the front panel changes.
 */
#include "game/screens/widgets/BoardPeekButton.h"

#include "engine/interface/Canvas.h"
#include "engine/objects/SceneObject.h"
#include "engine/particles/ParticleSystem.h"
#include "foundation/helpers/ObjectExtensions.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/HighlightedPanel.h"
#include "game/interface/UIHighlight.h"
#include "game/interface/UITooltipCanvas.h"
#include "game/run/GameManager.h"
#include "game/shops/Shop.h"

namespace Scrumble {

void BoardPeekButton::OnStart()
{
    Listen(GameEvents::ActiveShop, &BoardPeekButton::FollowFront);
    GameEvents::AddListener(this, &BoardPeekButton::OnActivePanelUpdated);
    SetShown(false);
}

void BoardPeekButton::SetShown(bool shown)
{
    Tamsel::ObjectExtensions::EnableGroup(Object().GetOrAdd<engine::CanvasGroup>(), shown);
}

void BoardPeekButton::FollowFront()
{
    const UIPanel* front = UIPanel::ActivePanel();
    const auto* highlighted = dynamic_cast<const HighlightedPanel*>(front);
    // A front panel decides alone, even with a shop active: it must be a HighlightedPanel that
    // asks for the button. The shop counts when no panel is in front.
    SetShown(front ? highlighted && highlighted->showPeekButton : bool(GameEvents::ActiveShop.Current()));
}

void BoardPeekButton::EnablePeek()
{
    if (peeking_ || !GameManager::Instance())
        return;
    peeking_ = true;
    front_ = UIPanel::ActivePanel();
    if (dropletParticles)
        dropletParticles->Play();
    GameManager::Instance()->TogglePanels(false);
}

void BoardPeekButton::DisablePeek()
{
    if (!peeking_ || !GameManager::Instance())
        return;
    peeking_ = false;
    // Null equals null, so a shop without a panel in front takes this way too.
    if (front_ == UIPanel::ActivePanel()) {
        GameManager::Instance()->TogglePanels(true);
        return;
    }
    // Another panel has opened meanwhile; the one below wakes when that closes.
    if (UIHighlight* highlight = UIHighlight::Instance())
        highlight->ToggleHighlights(true);
    if (Scrumble::Instance().Tooltips)
        Scrumble::Instance().Tooltips->SetCanvasState(true);
}

}  // namespace Scrumble
