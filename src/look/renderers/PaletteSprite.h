#pragma once

#include "engine/view/SpriteRenderer.h"
#include "look/renderers/PaletteObject.h"

namespace Tamsel {

/// Chooses the swatch of a picture by its vertex colour, and holds on to that colour.
class PaletteSprite final : public PaletteObject<engine::SpriteRenderer> {
public:
    engine::Color sampleColor;

private:
    void OnEnable() override;
    void OnFrame(float seconds) override;
};

}  // namespace Tamsel
