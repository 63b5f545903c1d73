/*
 * Runs the main menu: it reacts to its buttons, fades out while another panel covers it, and
 * colours the scene to suit the chosen environment. A press on a button that opens something goes
 * through After, which waits briefly and then calls the matching Invoked method. Activation and
 * deactivation both end in SetUsable, so the menu's visibility and its response to input change
 * together.
 */
#include "game/screens/MenuPanel.h"

#include "engine/app/Runtime.h"
#include "engine/base/Time.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/World.h"
#include "game/common/ScrumblePlatform.h"
#include "game/interface/UIButton.h"
#include "game/run/GameManager.h"
#include "game/screens/DeckChoicePanel.h"
#include "game/screens/SettingsPanel.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"
#include "game/screens/glossary/GlossaryPanel.h"
#include "game/screens/widgets/OverlayMask.h"
#include "game/screens/widgets/PaletteImage.h"

namespace Scrumble {

void MenuPanel::OnCreate()
{
    Listen(EnvironmentIndexVariable::Palette().Cell(), &MenuPanel::SetActiveEnvironment);
}

void MenuPanel::OnStart()
{
    // The listener from OnCreate hears only of changes, so the first colouring has to be asked for
    // here.
    SetActiveEnvironment();
    PushWithoutActivation(*this);
    AddBasePanel(*this);
}

void MenuPanel::SetActiveEnvironment()
{
    const std::shared_ptr<EnvironmentData> theme = EnvironmentIndexVariable::CurrentTheme();
    // Compares the pointers, so news of the theme already in use ends here without a search
    // through the world.
    if (!theme || theme == activeEnvData_)
        return;
    activeEnvData_ = theme;
    const World& world = World::Current();
    // Searches the whole world, not just the menu, so images and masks outside it get the theme
    // too.
    for (PaletteImage* image : world.FindAll<PaletteImage>())
        image->UpdateFromData(*theme);
    const Color dimmed = theme->GetDimmedColor("");
    for (OverlayMask* mask : world.FindAll<OverlayMask>())
        mask->SetColor(dimmed);
}

void MenuPanel::SetUsable(bool usable)
{
    // An invisible menu must also let touches through, or it would swallow those meant for others.
    if (canvasGroup) {
        canvasGroup->alpha = usable ? 1 : 0;
        canvasGroup->blocksTouches = canvasGroup->interactable = usable;
    }
    for (const Ref<UIButton>& button : buttons)
        if (button)
            button->SetInteractable(usable);
}

void MenuPanel::OnActivated()
{
    SetUsable(true);
    DelayedEnable();
}

void MenuPanel::OnDeactivated()
{
    SetUsable(false);
}

void MenuPanel::After(void (MenuPanel::*action)())
{
    // At 60 frames a second this is 3 / 60 = 0.05 seconds, measured by the frame in which the
    // button was pressed.
    CallAfter(3 * engine::Time::Delta(), [this, action] {
        // Checked only after the wait. If such a panel is in front by then, the press is dropped
        // and not made up for later.
        const UIPanel* front = ActivePanel();
        if (!front || !front->ComesUnasked())  // what is unlocked is seen first
            (this->*action)();
    });
}

void MenuPanel::InvokedPlay()
{
    ShowPanel<DeckChoicePanel>();
}

void MenuPanel::InvokedContinue()
{
    GameManager::Instance()->ContinueGame();
}

void MenuPanel::InvokedOptions()
{
    ShowPanel<SettingsPanel>();
}

void MenuPanel::InvokedGlossary()
{
    ShowPanel<GlossaryPanel>();
}

void MenuPanel::QuitButton()
{
    engine::Runtime::Current().Quit();
}

void MenuPanel::WishlistButton()
{
    if (IScrumblePlatform* platform = Instance().Platform())
        platform->OpenStorePage();
}

void MenuPanel::SetTargetSnapshot(std::string filename)
{
    GameManager::Instance()->SetTargetSnapshot(std::move(filename));
}

}  // namespace Scrumble
