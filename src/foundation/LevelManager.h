#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundation/StyleSettings.h"

namespace Tamsel {

/// The palettes of the levels of a scene, one for each. Not owned.
class LevelManager final {
public:
    static constexpr int LevelLayerCount = 4;

    std::vector<IStyle*> ActiveLevelPalettes = std::vector<IStyle*>(LevelLayerCount);
    int LayerIndex = 0;                         ///< the current level
    std::vector<std::string> levelPaletteKeys;  ///< in the order of the palette texture

    /// Null, and an error in the log, for a level that there isn't.
    IStyle* GetLevelPalette(int level) const;
    IStyle* ActivePalette() const { return GetLevelPalette(LayerIndex); }
    int GetLevelTextureArrayIndex(int level) const;
    void SetLevelPalette(int level, IStyle* palette);
    void SetLevelPalette(int level, std::string_view key);
};

}  // namespace Tamsel
