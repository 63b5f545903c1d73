/*
 * Bakes the gradients of one palette asset into a texture whose columns follow the swatch IDs of
 * the published settings. The texture is kept until a rebuild is forced, so a changed gradient
 * doesn't show in it before then.
 */
#include "look/palette/Style.h"

#include "look/palette/StyleSettings.h"

namespace Tamsel {

std::shared_ptr<engine::Texture> Style::RebuildTexture(bool force)
{
    if (texture_.Get() && !force)
        return texture_.Get();
    SwatchOverrideAsset::OverrideParent = this;
    // Only StyleSettings can list the columns. Without them even a forced call returns what is
    // there, which may be null.
    const auto* settings = dynamic_cast<const StyleSettings*>(Data::styleSettings);
    if (!settings)
        return texture_.Get();
    const auto find = [this](const std::string& id) {
        IGradient* swatch = GetGradient(id);
        return swatch ? [swatch](float time) { return swatch->CalculateColor(time, 1); } : PaletteTexture::Gradient();
    };
    texture_.Build(settings->PaletteIDs(), pointsPerGradient, find, "Style.GenerateTexture - " + Name() + " Style");
    return texture_.Get();
}

bool Style::Search(std::string_view input, std::string& closest, int maxDistance) const
{
    return Data::styleSettings && Data::styleSettings->Search(input, closest, maxDistance);
}

bool Style::Search(std::string_view input, int& index, int maxDistance) const
{
    return Data::styleSettings && Data::styleSettings->Search(input, index, maxDistance);
}

}  // namespace Tamsel
