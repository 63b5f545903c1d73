#pragma once

#include <string>

#include "engine/interface/Graphic.h"
#include "game/catalogue/IAssetPreloader.h"
#include "game/interface/UIObject.h"

namespace Scrumble {

/// Loads a picture when its object is first shown, so that a screen nobody opens costs nothing.
class UILoadImage final : public UIObject, public IAssetPreloader {
public:
    std::string imageAssetKey = "{0}";  ///< {0} is the name of its object, {1} that of the parent
    Ref<engine::Image> image;           ///< null: the one on its object
    bool standsBelow = false;           ///< what is drawn ends at the lower edge of its object

    Task<void> PreloadAssets() override;

protected:
    void OnEnable() override { PreloadAssets(); }
};

}  // namespace Scrumble
