#pragma once

#include "look/palette/ColorAsset.h"
#include "look/palette/PaletteTexture.h"

namespace Tamsel {

/// A palette whose colours shaders can read, laid out like a `StyleLibrary`.
class Style final : public PaletteAsset {
public:
    int pointsPerGradient = 30;

    std::shared_ptr<engine::Texture> Texture() { return RebuildTexture(false); }
    std::shared_ptr<engine::Texture> RebuildTexture(bool force = false);

    /// Null when there is none.
    IGradient* GetGradient(std::string_view id) { return dynamic_cast<IGradient*>(GetSwatch(id)); }
    engine::Color GetColor(int index, float lightValue) const { return texture_.Read(index, lightValue); }
    engine::Color GetColor(std::string_view id, float lightValue) const
    {
        return texture_.Read(Data::styleSettings, id, lightValue);
    }

    // As the settings do.
    bool Search(std::string_view input, std::string& closest, int maxDistance) const override;
    bool Search(std::string_view input, int& index, int maxDistance) const;

    static std::string StitchPaletteSwatchID(const std::string& palette, const std::string& swatch)
    {
        return palette + "/" + swatch;
    }

private:
    PaletteTexture texture_;
};

}  // namespace Tamsel
