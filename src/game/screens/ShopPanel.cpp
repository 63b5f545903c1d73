#include "game/screens/ShopPanel.h"

#include "engine/interface/Canvas.h"
#include "engine/objects/World.h"
#include "foundation/helpers/ObjectExtensions.h"
#include "game/interface/Build.h"
#include "game/interface/SceneRoot.h"
#include "game/screens/GameplayPanel.h"
#include "game/shops/Shop.h"

namespace Scrumble {

SceneObject& AddShopPanel(SceneObject& root, std::string id)
{
    SceneObject& frame = Build::Screen(root, {.lock = "ui", .layer = "Shop"});
    root.Add<engine::CanvasGroup>();
    auto& panel = root.Add<ShopPanel>();
    panel.id = std::move(id);
    panel.priority = kPriorityOfShops;
    return frame;
}

void ShopPanel::OnCreate()
{
    HighlightedPanel::OnCreate();
    OnlyHideAsleep();
}

bool ShopPanel::IgnoreExitRequests() const
{
    return shopComponent && !shopComponent->AllowCloseShop();
}

bool ShopPanel::SetAsInputTarget()
{
    return (shopComponent && shopComponent->SetAsInputTarget()) || HighlightedPanel::SetAsInputTarget();
}

/// Its offers lie over dogs that the player may just be touching, and the tools of the dog wash where his hand lay.
void ShopPanel::OnOpen()
{
    Tamsel::ObjectExtensions::LetPlayerLook(&Object().GetOrAdd<engine::CanvasGroup>());
}

void ShopPanel::OnActivated()
{
    HighlightedPanel::OnActivated();
    TellShortcuts(true);
}

void ShopPanel::OnSleep()
{
    TellShortcuts(false);
    HighlightedPanel::OnSleep();
}

void ShopPanel::OnWake()
{
    HighlightedPanel::OnWake();
    TellShortcuts(true);
}

/// The gamepad's ways to deck and collar, which belong to the screen below.
void ShopPanel::TellShortcuts(bool active)
{
    const SceneRoot* scene = SceneRoot::Instance();
    const GameplayPanel* screen = scene && scene->UIRoot ? scene->UIRoot->GetInChildren<GameplayPanel>(true) : nullptr;
    if (!screen)
        return;
    for (const char* id : {"inputglyph_deck", "inputglyph_collar"})
        if (IUIPanelElement* element = nullptr; screen->TryGetPanelElement(id, element))
            element->OnPanelStateChange(active);
}

void ShopPanel::OnClose()
{
    if (shopComponent)
        shopComponent->Close();
}

}  // namespace Scrumble
