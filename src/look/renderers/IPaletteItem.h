#pragma once

#include <memory>
#include <string>

#include "foundation/ILevelObject.h"
#include "foundation/collections/Batcher.h"
#include "foundation/modifiers/FloatMods.h"

namespace Tamsel {


/// Something whose shader values follow the palette.
class IPaletteItem : public IBatchable {
public:
    virtual void UpdatePaletteItem() = 0;
    virtual void AddVariance(float variance) = 0;
    /// Drives any shader value; replaces the modifier that did so before.
    virtual void AddShaderValueModifier(const std::string& valueID, FloatMod modifier) = 0;
};

/// A picture that belongs to a level.
class ILevelRenderer : public ILevelObject {};

}  // namespace Tamsel
