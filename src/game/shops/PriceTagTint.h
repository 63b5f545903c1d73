#pragma once

#include <string>

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// A picture takes the colour of a price that is kept in a shared variable.
class PriceTagTint final : public engine::Component {
public:
    std::string ExternalPrice;  ///< name of the variable
    Ref<engine::Image> PriceSpriteRenderer;

private:
    void OnFrame(float seconds) override;
};

}  // namespace Scrumble
