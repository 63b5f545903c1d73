/*
 * Lays out the title and buttons of the main menu and connects them with a MenuPanel on the same
 * root. A GameSnapshotLoader looks after saved runs: when it reports one, the panel is told the
 * file's name and the hidden Continue button appears.
 */
#include "game/screens/MenuScreen.h"

#include "engine/interface/Canvas.h"
#include "engine/objects/SceneObject.h"
#include "game/interface/Build.h"
#include "game/interface/UITooltipCanvas.h"
#include "game/run/GameSnapshotLoader.h"
#include "game/screens/MenuPanel.h"
#include "game/screens/garden/Garden.h"

namespace Scrumble {

void BuildMenuScreen(SceneObject& root)
{
    SceneObject& screen = Build::Screen(root, {.lock = "ui", .order = kOrderOfScreens});
    auto& menu = root.Add<MenuPanel>();
    // Sits on the screen that holds logo and buttons, so the panel can fade them all by one value.
    menu.canvasGroup = &screen.Add<engine::CanvasGroup>();

    Build::Picture(screen, "logo", Vector2{640, 202});
    UIButton& play = Build::Button(screen, "Play", {1340, 226, 470, 170}, "green", "ui.menu.play", 100);
    UIButton& proceed = Build::Button(screen, "Continue", {1340, 420, 470, 130}, "yellow", "ui.menu.continue", 64);
    UIButton& options = Build::Button(screen, "Options", {1340, 574, 224, 112}, "blue", "ui.menu.options", 44);
    UIButton& glossary = Build::Button(screen, "Glossary", {1586, 574, 224, 112}, "pink", "ui.menu.glossary", 44);
    UIButton& store = Build::IconButton(screen, "Store", {1716, 94}, "orange", "star");
    UIButton& quit = Build::IconButton(screen, "Quit", {1832, 94}, "cream", "close");
    menu.Listen(play.onClick, &MenuPanel::PlayButton);
    menu.Listen(proceed.onClick, &MenuPanel::ContinueButton);
    menu.Listen(options.onClick, &MenuPanel::OptionsButton);
    menu.Listen(glossary.onClick, &MenuPanel::GlossaryButton);
    menu.Listen(store.onClick, &MenuPanel::WishlistButton);
    menu.Listen(quit.onClick, &MenuPanel::QuitButton);
    // The panel switches exactly these on and off, so a new button has to be entered here as well.
    menu.buttons = {&play, &proceed, &options, &glossary, &store, &quit};
    menu.hoveredElementOnActivate = &play.Object();
    // A screen of their own, outside the canvas group, so tooltips don't vanish when the menu
    // fades out.
    AddTooltips(Build::Screen(root, {.lock = "", .order = kOrderOfScreens}));

    auto& saved = root.Add<GameSnapshotLoader>();
    // Hidden altogether and not merely disabled, since the panel makes its buttons interactable
    // whenever it is activated.
    proceed.Object().SetActive(false);
    menu.Listen(saved.onSnapshotFound, &MenuPanel::SetTargetSnapshot);
    // Holds the button by a copied Ref, because the local reference is gone by the time a run is
    // found.
    saved.onSnapshotFound.Add(
        [button = Ref<SceneObject>(&proceed.Object())](const std::string&) { button->SetActive(true); });
}

}  // namespace Scrumble
