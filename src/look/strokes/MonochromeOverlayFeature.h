#pragma once

#include <memory>

#include "engine/draw/Material.h"
#include "engine/objects/Component.h"

namespace Tamsel {

/// Redraws the finished picture in greys for as long as it is switched on.
class MonochromeOverlayFeature final : public engine::Component {
public:
    /// Runs over the whole picture; null for none.
    std::shared_ptr<const engine::Material> blitMaterial =
        std::make_shared<engine::Material>(engine::Shader::Monochrome());

private:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace Tamsel
