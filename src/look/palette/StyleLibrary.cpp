/*
 * Combines several palette libraries into one style and bakes it into a texture, one column for
 * each swatch ID of the settings. Settings() picks the settings for building, reading by name and
 * searching alike, so names and columns come from the same source. Call SetSettings before
 * RebuildTexture, or the columns follow whatever settings are published at that time.
 */
#include "look/palette/StyleLibrary.h"

#include "engine/json/Fields.h"
#include "look/palette/PaletteLibrary.h"
#include "look/palette/StyleSettings.h"

namespace Tamsel {

void StyleLibrary::SetSettings(StyleSettings& settings)
{
    settings_ = &settings;
}

const IStyleSettings* StyleLibrary::Settings() const
{
    // Those that made the texture know its columns best.
    return settings_ ? settings_.Get() : Data::styleSettings;
}

std::shared_ptr<engine::Texture> StyleLibrary::RebuildTexture(bool force)
{
    const auto* settings = dynamic_cast<const StyleSettings*>(Settings());
    // Without settings of the right type an existing texture is kept, even when force is set,
    // because the column order would be unknown.
    if ((texture_.Get() && !force) || !settings)
        return texture_.Get();
    const auto find = [this](const std::string& id) {
        const std::shared_ptr<GradientField> swatch = GetSwatch(id);
        return swatch ? [swatch](float time) { return swatch->Evaluate(time); } : PaletteTexture::Gradient();
    };
    texture_.Build(settings->PaletteIDs(), pointsPerGradient, find,
                   "StyleLibrary.GenerateTexture - " + Name() + " StyleLibrary");
    return texture_.Get();
}

std::shared_ptr<GradientField> StyleLibrary::GetSwatch(std::string_view id) const
{
    // The loop doesn't stop at the first hit: if the first and third library both have the swatch,
    // the third one's gradient is returned.
    std::shared_ptr<GradientField> found;
    for (const auto& library : paletteLibraries)
        if (library)
            if (auto swatch = (*library)[id])
                found = std::move(swatch);
    return found;
}

std::vector<std::shared_ptr<GradientField>> StyleLibrary::GetPaletteObjects() const
{
    // Nothing is merged here, unlike in GetSwatch: a swatch that two libraries define adds both
    // gradients.
    std::vector<std::shared_ptr<GradientField>> all;
    for (const auto& library : paletteLibraries)
        if (library)
            for (auto& gradient : library->Gradients())
                all.push_back(std::move(gradient));
    return all;
}

engine::Color StyleLibrary::GetColor(std::string_view id, float lightValue) const
{
    return texture_.Read(Settings(), id, lightValue);
}

bool StyleLibrary::Search(std::string_view input, std::string& closest, int maxDistance) const
{
    const IStyleSettings* settings = Settings();
    return settings && settings->Search(input, closest, maxDistance);
}

bool StyleLibrary::Search(std::string_view input, int& index, int maxDistance) const
{
    const IStyleSettings* settings = Settings();
    return settings && settings->Search(input, index, maxDistance);
}

void StyleLibrary::Describe(engine::Fields& f)
{
    f("paletteLibraries", paletteLibraries, engine::Fields::Replace)("pointsPerGradient", pointsPerGradient);
}

}  // namespace Tamsel
