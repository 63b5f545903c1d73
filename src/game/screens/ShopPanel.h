#pragma once

#include <string>

#include "game/interface/HighlightedPanel.h"

namespace Scrumble {

class Shop;

/// Hosts one shop for as long as that is open. Closing the panel closes the shop; behind another panel it only hides.
///
///     void BuildPetShop(SceneObject& root)
///     {
///         SceneObject& frame = AddShopPanel(root, "petshop");
///         ...
///         root.Get<ShopPanel>()->shopComponent = &shop;
///     }
class ShopPanel : public HighlightedPanel {
public:
    Ref<Shop> shopComponent;

    /// While the shop doesn't let the player go.
    bool IgnoreExitRequests() const override;
    bool ComesUnasked() const override { return true; }
    /// The shop has a highlight of its own.
    bool EnableHighlight() const override { return false; }
    /// To its first card, if there is one.
    bool SetAsInputTarget() override;
    void OnOpen() override;
    void OnActivated() override;
    void OnWake() override;
    void OnClose() override;
    void OnSleep() override;

protected:
    void OnCreate() override;

private:
    void TellShortcuts(bool active);
};

/// Makes the object such a panel, and gives the frame of 1920 x 1080 to build on. Cards whose `VisualHandler` stands on
/// it hide with it.
SceneObject& AddShopPanel(SceneObject& root, std::string id);

}  // namespace Scrumble
