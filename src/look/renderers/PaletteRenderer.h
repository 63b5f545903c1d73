#pragma once

#include "engine/interface/Graphic.h"
#include "engine/view/Visual.h"
#include "look/renderers/PaletteObject.h"

namespace Tamsel {

class PaletteRenderer final : public PaletteObject<engine::Visual> {};

/// Works out its light value like the others, but pictures of the interface keep their material as it is.
class PaletteGraphic final : public PaletteObject<engine::Graphic> {
    engine::Visual* TargetRenderer() const override { return nullptr; }
};

}  // namespace Tamsel
