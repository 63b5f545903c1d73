#include "game/screens/ShopPanel.h"

#include "engine/objects/World.h"
#include "game/interface/SceneRoot.h"
#include "game/screens/GameplayPanel.h"
#include "game/shops/Shop.h"

namespace Scrumble {

bool ShopPanel::IgnoreExitRequests() const
{
    return shopComponent && !shopComponent->AllowCloseShop();
}

void ShopPanel::OnActivated()
{
    HighlightedPanel::OnActivated();
    const SceneRoot* scene = SceneRoot::Instance();
    const GameplayPanel* screen = scene && scene->UIRoot ? scene->UIRoot->GetInChildren<GameplayPanel>(true) : nullptr;
    if (!screen)
        return;
    for (const char* id : {"inputglyph_deck", "inputglyph_collar"})
        if (IUIPanelElement* element = nullptr; screen->TryGetPanelElement(id, element))
            element->OnPanelStateChange(true);
}

void ShopPanel::OnDeactivated()
{
    HighlightedPanel::OnDeactivated();
    if (shopComponent)
        shopComponent->Close();
}

}  // namespace Scrumble
