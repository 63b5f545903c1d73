#include "game/screens/MenuScreen.h"

#include "engine/interface/Canvas.h"
#include "engine/objects/SceneObject.h"
#include "game/interface/Build.h"
#include "game/screens/MenuPanel.h"
#include "game/screens/garden/Garden.h"

namespace Scrumble {

void BuildMenuScreen(SceneObject& root)
{
    SceneObject& screen = Build::Screen(root, {.lock = "ui", .order = kOrderOfScreens});
    auto& menu = root.Add<MenuPanel>();
    menu.canvasGroup = &screen.Add<engine::CanvasGroup>();

    Build::Picture(screen, "logo", Vector2{640, 202});
    UIButton& play = Build::Button(screen, "Play", {1340, 226, 470, 170}, "green", "ui.menu.play", 100);
    menu.Listen(play.onClick, &MenuPanel::PlayButton);
    menu.buttons = {&play};
    menu.hoveredElementOnActivate = &play.Object();
}

}  // namespace Scrumble
