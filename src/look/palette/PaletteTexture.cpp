/*
 * Bakes gradients into a texture and reads single colours back from it on the CPU, which is why
 * the pixels are kept. Build makes a new texture each time, so a pointer taken from Get earlier
 * still shows the old one.
 */
#include "look/palette/PaletteTexture.h"

#include <cmath>

#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "foundation/StyleSettings.h"

namespace Tamsel {

using engine::Color;

void PaletteTexture::Build(const std::vector<std::string>& swatches, int rows,
                           const std::function<Gradient(const std::string&)>& find, const std::string& owner)
{
    texture_ = std::make_shared<engine::Texture>(
        int(swatches.size()), rows,
        engine::TextureOptions{.filter = engine::TextureFilter::Nearest, .keepPixels = true});
    for (int column = 0; column < int(swatches.size()); ++column) {
        const std::string& swatch = swatches[std::size_t(column)];
        const Gradient gradient = find(swatch);
        if (!gradient) {
            engine::Log::Warning(owner + " - Could not find style swatch for static ID " + swatch);
            continue;
        }
        // The time runs from 0 up to, but not including, 1: with 30 rows the last one is sampled
        // at 29/30.
        for (int row = 0; row < rows; ++row)
            texture_->SetPixel(column, row, gradient(float(row) / float(rows)));
    }
}

Color PaletteTexture::Read(int column, float lightValue) const
{
    // With 30 rows, a light of 0.5 reads row 15, which Build sampled at 15/30. A light of 1 gives
    // row 30, one past the last.
    if (!texture_)
        return Color::White();
    // Beyond the texture its edge goes on.
    return texture_->Pixel(column, int(std::nearbyint(float(texture_->Height()) * engine::Clamp01(lightValue))));
}

Color PaletteTexture::Read(const IStyleSettings* settings, std::string_view swatch, float lightValue) const
{
    int index = -1;
    if (settings && settings->TryGetSwatchIndex(swatch, index))
        return Read(index, lightValue);
    engine::Log::Error("Invalid swatch ID " + std::string(swatch));
    return Color::White();
}

}  // namespace Tamsel
