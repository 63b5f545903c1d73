#pragma once

#include "engine/view/SpriteRenderer.h"
#include "look/masking/Masking.h"
#include "look/palette/StyleSettings.h"
#include "look/renderers/PaletteObject.h"

namespace Tamsel {

/// Also tells the shader about flips and a transparent vertex colour, and writes its light in every frame.
class PaletteTest final : public PaletteObject<engine::SpriteRenderer>, public IRenderer {
public:
    /// For a renderer of its own; the shader takes the mode of the style.
    Tamsel::LightingMode LightingModeOverride = Tamsel::LightingMode::None;

    engine::Visual* Renderer() const override { return target.Get(); }

private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void WriteFlip();
};

}  // namespace Tamsel
