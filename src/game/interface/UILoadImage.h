#pragma once

#include <string>

#include "engine/interface/Graphic.h"
#include "foundation/Contracts.h"
#include "game/interface/IUIComponentRenderer.h"
#include "game/interface/UIObject.h"

namespace Scrumble {

/// Loads a picture when its object is first shown, so that a screen nobody opens costs nothing. What the player hasn't
/// unlocked yet has a picture of its own. In all three texts {0} is the name of its object and {1} that of the parent.
class UILoadImage final : public UIObject, public IUIComponentRenderer, public Tamsel::IAssetPreloader {
public:
    std::string imageAssetKey = "{0}";
    std::string componentID = "{0}";                     ///< whose picture it is
    std::string lockedComponentImageKey = "{0}_locked";  ///< empty: nothing is shown while it is locked
    Ref<engine::Image> image;                            ///< null: the one on its object
    bool standsBelow = false;                            ///< what is drawn ends at the lower edge of its object

    Task<void> PreloadAssets() override;
    void SetComponentID(const IComponentID* componentID) override;

protected:
    void OnEnable() override { PreloadAssets(); }

private:
    std::string address_;  ///< of the last picture that was asked for
};

}  // namespace Scrumble
