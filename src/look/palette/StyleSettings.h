#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/tasks/Task.h"
#include "foundation/StyleSettings.h"
#include "look/strokes/StrokeData.h"

namespace engine {
class Texture;
}

namespace Tamsel {

class IndexLibrary;
class StyleLibrary;

enum class LightingMode : int { None = -1, WorldPosition, Vertex, Global };

/// All styles of the game and the table of their swatches. Shaders get every colour from one texture, which has a layer
/// for each style.
class StyleSettings final : public engine::Asset, public IStyleSettings, public IStrokeSettings {
public:
    using StylePtr = std::shared_ptr<StyleLibrary>;

    StyleSettings();
    ~StyleSettings() override;

    std::shared_ptr<IndexLibrary> paletteIDLibrary;
    std::shared_ptr<engine::Material> fillMaterial;
    int defaultRenderingLayerMask = 0;
    float thickness = 0;  ///< of lines, in world units

    // -- Styles

    /// For the start of the game: loads all styles. Throws when there is none, or when their sizes differ.
    engine::Task<void> InitInstance() { return LoadPalettes(); }
    engine::Task<void> LoadPalettes();
    void ReloadSwatchCache() { LoadPalettes(); }
    /// Loads the styles again if the shaders have none.
    void TestPalettes();
    /// Takes these styles instead of those it had. Of several with one name, the last one counts.
    void ParsePalettes(std::vector<StylePtr> styles);
    void AddStyle(StylePtr style);
    std::shared_ptr<engine::Texture> UpdateTextureArray();

    const std::vector<StylePtr>& AllStyles() const { return allStyles_; }
    const std::shared_ptr<engine::Texture>& PaletteTextureArray() const { return paletteTextureArray_; }
    /// "." and "/" are the same in the name of a style.
    bool TryGetStyle(std::string_view id, IStyle*& style) const override;

    // -- Swatches

    /// Their names, in the order of the columns of each style.
    std::vector<std::string> PaletteIDs() const;
    bool TryGetSwatchIndex(std::string_view id, int& index) const override;
    int GetSwatchIndex(std::string_view key, std::string_view backup) const override { return -1; }
    /// Only the exact name.
    bool Search(std::string_view input, int& index, int maxDistance) const override;
    /// The nearest name.
    bool Search(std::string_view input, std::string& closest, int maxDistance) const override;

    /// Swatches that another one stands in for.
    static inline std::map<std::string, std::string, std::less<>> global_replacements;
    static std::string CleanUpID(std::string_view id);

    // -- Everything else

    engine::Material* FillMaterial() const override { return fillMaterial.get(); }
    int DefaultRenderingLayerMask() const override { return defaultRenderingLayerMask; }
    /// There are no pictures made of objects: the asset build draws them.
    bool GetLibraryAsset(std::string_view key, engine::SceneObject*& asset) const override;
    void OnReload() override { LoadPalettes(); }
    /// Gives all lines their usual thickness.
    void OnValueChanged() override;
    float Thickness() const override { return thickness; }

    static Tamsel::LightingMode LightingMode() { return lightingMode_; }
    static void SetLightingMode(Tamsel::LightingMode mode);
    static void ResetStatics();

    void Describe(engine::Fields& f) override;

private:
    std::vector<StylePtr> allStyles_;
    std::vector<std::pair<std::string, StylePtr>> cachedStyles_;  ///< the place is the layer of the texture
    std::shared_ptr<engine::Texture> paletteTextureArray_;
    static inline Tamsel::LightingMode lightingMode_ = Tamsel::LightingMode::WorldPosition;
};

}  // namespace Tamsel
