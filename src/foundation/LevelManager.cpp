/*
 * Keeps one palette pointer for each level and finds its place in the palette texture by style
 * name. Getting and setting check the level first, and a bad one is logged rather than thrown.
 */
#include "foundation/LevelManager.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/base/Log.h"

namespace Tamsel {

IStyle* LevelManager::GetLevelPalette(int level) const
{
    if (level >= 0 && level < LevelLayerCount)
        return ActiveLevelPalettes[std::size_t(level)];
    engine::Log::Error(
        fmt::format("StyleSettings - GetLevelPalette - Attempted to get level {} palette outside of index!", level));
    return nullptr;
}

// Gives 0 for a level without a palette and for a style missing from the keys, so 0 doesn't prove
// that the first entry was meant.
int LevelManager::GetLevelTextureArrayIndex(int level) const
{
    const IStyle* palette = GetLevelPalette(level);
    if (!palette) {
        engine::Log::Error(
            fmt::format("StyleSettings - GetLevelTextureArrayIndex - Could not find style for level {}", level));
        return 0;
    }
    const auto found = std::ranges::find(levelPaletteKeys, palette->StyleName());
    return found == levelPaletteKeys.end() ? 0 : int(found - levelPaletteKeys.begin());
}

void LevelManager::SetLevelPalette(int level, IStyle* palette)
{
    if (level < 0 || level >= LevelLayerCount) {
        engine::Log::Error(fmt::format(
            "StyleSettings - SetLevelPalette - Attempted to set level {} palette outside of index!", level));
        return;
    }
    engine::Log::Info(fmt::format("StyleSettings - SetLevelPalette - Setting level {} to {}", level,
                                  palette ? palette->StyleName() : "nothing"));
    // Null is allowed and empties the slot.
    ActiveLevelPalettes[std::size_t(level)] = palette;
}

// An unknown key, or settings that aren't there yet, leaves the level's palette as it was, without
// a log entry here.
void LevelManager::SetLevelPalette(int level, std::string_view key)
{
    IStyle* palette = nullptr;
    if (Data::styleSettings && Data::styleSettings->TryGetStyle(key, palette))
        SetLevelPalette(level, palette);
}

}  // namespace Tamsel
