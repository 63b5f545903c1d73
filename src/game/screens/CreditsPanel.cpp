/*
 * Builds the credits screen and controls its scrolling list. BuildCredits adds the panel disabled,
 * lays out window, content and scrollbar, connects them and enables it last. While the panel is
 * active it holds interaction locks and lets the left stick scroll; deactivating gives both back.
 */
#include "game/screens/CreditsPanel.h"

#include "engine/objects/SceneObject.h"
#include "game/interface/Build.h"
#include "game/interface/InputManager.h"
#include "game/screens/garden/Garden.h"

namespace Scrumble {

void CreditsPanel::AddDownVelocity()
{
    scrollRect->SetVelocity({0, velocityForce});
}

void CreditsPanel::OnEnable()
{
    // Each time the panel is enabled the list begins at the top again, wherever it was left.
    if (scrollRect)
        scrollRect->ToTop();
    UIPanel::OnEnable();
}

void CreditsPanel::OnActivated()
{
    UIPanel::OnActivated();
    // A static flag, shared with every other screen, so OnDeactivated has to take it back.
    InputManager::LeftStickScroll = true;
    // Held in a member, so the locks last beyond this call, until Release().
    locks_ = InteractionLocks({"gameplay", "deck", "physics"});
}

void CreditsPanel::OnDeactivated()
{
    UIPanel::OnDeactivated();
    InputManager::LeftStickScroll = false;
    locks_.Release();
}

void BuildCredits(SceneObject& root)
{
    constexpr float kHeight = 1186;  // of all of it; a little more than can be seen

    SceneObject& screen = Build::Screen(root, {.lock = "ui", .layer = "Highlight", .order = kOrderOfPanels});
    auto& panel = root.AddDisabled<CreditsPanel>();
    panel.priority = kPriorityOfScreens;
    Build::Shade(screen, Color::Clear());
    Build::Plate(screen, "panel_cream", {236, 72, 1448, 974});

    SceneObject& window = Build::Box(screen, "Window", {252, 150, 1380, 850});
    // Cuts off what reaches beyond the window: it is 850 high, the content 1186.
    window.Add<engine::Mask>();
    auto& touch = window.Add<engine::Image>();
    touch.color = Color::Clear();
    SceneObject& content = Build::Box(window, "Content", {0, 0, 1380, kHeight});
    Build::Picture(content, "credits/heading", Vector2{692, 176});
    const auto sentence = [&](Build::Area area, const char* key, float size) {
        Build::Label(content, area, key, Build::Sentence(size).Centered().ShrinkTo(30));
    };
    // The areas share the middle x = 692 with the heading, as in 262 + 860 / 2 or 202 + 980 / 2. A
    // changed width needs a changed left edge.
    sentence({262, 322, 860, 108}, "ui.credits.icons", 36);
    sentence({202, 446, 980, 108}, "ui.credits.instruments", 36);
    sentence({332, 570, 720, 108}, "ui.credits.fonts", 36);
    sentence({152, 714, 1080, 60}, "ui.credits.dogs", 42);
    Build::Picture(content, "credits/pack1", Vector2{690, 869});
    Build::Picture(content, "credits/pack2", Vector2{690, 1064});

    auto& list = window.Add<engine::ScrollView>();
    list.content = &content;
    panel.scrollRect = &list;
    panel.hoveredElementOnActivate = &window;
    // The last value is the visible share of the content, 850 / 1186 or about 0.72. The bar
    // belongs to the screen and not to the window, whose mask would cut it off.
    list.scrollbar = &Build::Scrollbar(screen, {1632, 166, 22, 806}, 850 / kHeight);

    UIButton& close = Build::IconButton(screen, "CreditsClose", {1832, 94}, "cream", "close");
    panel.Listen(close.onClick, &CreditsPanel::Hide);
    Build::Sign(screen, "sign_yellow", {700, 12, 520, 120}, "ui.credits.title");
    // Only now, with `scrollRect` set, can OnEnable move the list to its top.
    panel.SetEnabled(true);
}

}  // namespace Scrumble
