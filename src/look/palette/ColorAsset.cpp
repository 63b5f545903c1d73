/*
 * Looks up swatches by id in a tree of palettes and works out colours that are borrowed from other
 * swatches. A palette passes each question on to its parts, which may be palettes themselves. A
 * borrowing swatch asks the shared parent anew for each colour, so it follows whatever parent is
 * set at that time.
 */
#include "look/palette/ColorAsset.h"

#include "engine/base/Log.h"
#include "engine/json/Fields.h"
#include "foundation/helpers/LevenshteinDistance.h"
#include "foundation/helpers/LowerCase.h"

namespace Tamsel {

void PaletteSwatch::Describe(engine::Fields& f)
{
    f("ID", ID)("gradient", gradient);
}

engine::Color SwatchOverrideAsset::CalculateColor(float ratio, float variance) const
{
    // If A borrows from B and B from A, asking A comes back here while its flag is still set.
    // White ends the ring, which would otherwise recurse without end.
    if (isAsked_) {
        engine::Log::Error("PaletteSwatchOverride.CalculateColor - " + ID + " Recursive call found!");
        return engine::Color::White();
    }
    ColorAsset* target = OverrideParent ? OverrideParent->GetSwatch(TargetSwatchID) : nullptr;
    // A missing parent, a missing swatch and a target without colours of its own, such as a
    // palette, all give null here.
    const auto* gradient = dynamic_cast<const IGradient*>(target);
    if (!gradient)
        return engine::Color::White();
    isAsked_ = true;
    const engine::Color color = gradient->CalculateColor(ratio, variance);
    isAsked_ = false;
    return color;
}

void SwatchOverrideAsset::Describe(engine::Fields& f)
{
    f("ID", ID)("TargetSwatchID", TargetSwatchID);
}

ColorAsset* PaletteAsset::GetSwatch(std::string_view id)
{
    ColorAsset* found = nullptr;
    for (const auto& part : SubAssets)
        if (ColorAsset* swatch = part->GetSwatch(id))
            found = swatch;
    return found;
}

ColorAsset* PaletteAsset::GetAnySwatch(std::string_view id)
{
    // Only this level takes the first answer: a nested palette still replies with its last match.
    for (const auto& part : SubAssets)
        if (ColorAsset* swatch = part->GetSwatch(id))
            return swatch;
    return nullptr;
}

std::vector<ColorAsset*> PaletteAsset::GetPaletteObjects()
{
    std::vector<ColorAsset*> all;
    for (const auto& part : SubAssets)
        for (ColorAsset* swatch : part->GetPaletteObjects())
            all.push_back(swatch);
    return all;
}

bool PaletteAsset::Search(std::string_view input, std::string& closest, int) const
{
    std::vector<std::string> ids;
    for (const auto& part : SubAssets)
        ids.push_back(part->ID);
    // Stays negative if the search picks no id, which the next test catches.
    int index = -1;
    if (!LevenshteinDistance::Compute(LowerCase(input), ids, index) || index < 0)
        return false;
    closest = ID + "/" + ids[std::size_t(index)];
    return true;
}

}  // namespace Tamsel
