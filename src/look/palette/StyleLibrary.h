#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "foundation/StyleSettings.h"
#include "look/palette/PaletteTexture.h"

namespace Tamsel {

class GradientField;
class PaletteLibrary;
class StyleSettings;

/// One look of the whole game: a colour for each swatch, from dark to light.
class StyleLibrary final : public engine::Asset, public IStyle {
public:
    /// Where several know a swatch, the last one counts.
    std::vector<std::shared_ptr<PaletteLibrary>> paletteLibraries;
    int pointsPerGradient = 30;  ///< rows of the texture

    /// Made when the style is loaded, or else at the first call. Null without any settings.
    std::shared_ptr<engine::Texture> Texture() { return RebuildTexture(false); }
    std::shared_ptr<engine::Texture> RebuildTexture(bool force = false);
    /// Those that loaded the style. Without them it goes by those that are published for the whole game.
    void SetSettings(StyleSettings& settings);

    /// Null when the style lacks the swatch.
    std::shared_ptr<GradientField> GetSwatch(std::string_view id) const;
    std::vector<std::shared_ptr<GradientField>> GetPaletteObjects() const;

    std::string StyleName() const override { return Name(); }
    /// White, and an error in the log, for a swatch that nobody knows.
    engine::Color GetColor(std::string_view id) const override { return GetColor(id, 0); }
    engine::Color GetColor(std::string_view id, float lightValue) const;
    engine::Color GetColor(int index, float lightValue) const { return texture_.Read(index, lightValue); }

    // As the settings do.
    bool Search(std::string_view input, std::string& closest, int maxDistance) const;
    bool Search(std::string_view input, int& index, int maxDistance) const;

    static std::string StitchPaletteSwatchID(const std::string& palette, const std::string& swatch)
    {
        return palette + "/" + swatch;
    }

    void Describe(engine::Fields& f) override;

private:
    const IStyleSettings* Settings() const;

    PaletteTexture texture_;
    engine::Ref<StyleSettings> settings_;
};

}  // namespace Tamsel
