/*
 * Loads the styles, gives each name a layer in one texture array and looks up styles and swatches
 * by name. LoadPalettes awaits the assets and hands them to ParsePalettes, which rebuilds their
 * textures, assigns the layers and lets UpdateTextureArray copy and publish the pixels. The key
 * order of paletteIDLibrary sets the column of a swatch in every style, so an index from
 * TryGetSwatchIndex fits the textures only while that order is the one they were built with.
 */
#include "look/palette/StyleSettings.h"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/objects/World.h"
#include "engine/view/LineRenderer.h"
#include "foundation/helpers/LevenshteinDistance.h"
#include "foundation/references/Library.h"
#include "look/palette/StyleLibrary.h"
#include "look/palette/Values.h"

namespace Tamsel {

StyleSettings::StyleSettings() : fillMaterial(std::make_shared<engine::Material>(engine::Shader::Palette())) {}

StyleSettings::~StyleSettings()
{
    // Newer settings may have been published in the meantime, and those must stay.
    if (Data::styleSettings == this)
        Data::styleSettings = nullptr;
}

engine::Task<void> StyleSettings::LoadPalettes()
{
    // The settings can be destroyed while the loads are awaited, so self is checked before any
    // member is touched again.
    const engine::Ref<StyleSettings> self = this;
    // Every load is requested before the first one is awaited. Awaiting them in the same order
    // keeps the order of the styles, and with it their layers, independent of which load finishes
    // first.
    std::vector<engine::AssetLoad<StyleLibrary>> loads;
    for (const engine::AssetLocation& location : engine::Assets::Find({"palette"}))
        if (engine::Assets::IsA<StyleLibrary>(location))
            loads.push_back(engine::Assets::Load<StyleLibrary>(location.address));

    std::vector<StylePtr> styles;
    for (const auto& load : loads)
        if (StylePtr style = co_await load)
            styles.push_back(std::move(style));
    if (!self)
        co_return;
    ParsePalettes(std::move(styles));
    engine::GlobalShaderValues().SetFloat(Values::GlobalLightValue, 1);
}

void StyleSettings::TestPalettes()
{
    // A texture that is one pixel wide counts as none.
    const auto texture = engine::GlobalShaderValues().GetTexture(Values::StyleTextures);
    if (texture && texture->Width() != 1)
        return;
    engine::Log::Info("Reloading StyleSettings - most likely due to editor startup");
    LoadPalettes();
}

void StyleSettings::ParsePalettes(std::vector<StylePtr> styles)
{
    cachedStyles_.clear();
    allStyles_ = std::move(styles);
    for (const StylePtr& style : allStyles_) {
        // The game reads colours from its style before these settings are published.
        style->SetSettings(*this);
        style->RebuildTexture(true);

        const auto known = std::find_if(cachedStyles_.begin(), cachedStyles_.end(),
                                        [&](const auto& cached) { return cached.first == style->Name(); });
        // A later style of the same name takes over the layer of the earlier one. Styles A, B, A
        // give two layers: 0 for the second A and 1 for B. allStyles_ still holds all three.
        if (known != cachedStyles_.end())
            known->second = style;
        else
            cachedStyles_.emplace_back(style->Name(), style);
    }
    paletteTextureArray_ = UpdateTextureArray();
}

void StyleSettings::AddStyle(StylePtr style)
{
    // Only allStyles_ grows here. Layers and lookups by name use cachedStyles_, which
    // ParsePalettes fills.
    if (std::find(allStyles_.begin(), allStyles_.end(), style) == allStyles_.end())
        allStyles_.push_back(std::move(style));
}

std::shared_ptr<engine::Texture> StyleSettings::UpdateTextureArray()
{
    // The first style sets the size that all layers must have. Its texture is also null when the
    // style has no settings to build from, and that ends in the same exception.
    const std::shared_ptr<engine::Texture> first = allStyles_.empty() ? nullptr : allStyles_.front()->Texture();
    if (!first)
        throw std::runtime_error("There is no style with the label \"palette\"");

    auto all = std::make_shared<engine::Texture>(
        first->Width(), first->Height(),
        engine::TextureOptions{
            .filter = engine::TextureFilter::Nearest, .layers = int(cachedStyles_.size()), .keepPixels = true});
    for (int layer = 0; layer < int(cachedStyles_.size()); ++layer) {
        const auto& [name, style] = cachedStyles_[std::size_t(layer)];
        if (!all->WriteLayer(layer, *style->Texture()))
            throw std::runtime_error("The style " + name + " has another size than " + allStyles_.front()->Name());
    }

    // The shader values change only after every layer was written, so a style of the wrong size
    // leaves the previous texture in use.
    engine::ShaderValues& values = engine::GlobalShaderValues();
    values.SetTexture(Values::StyleTextures, all);
    // A style of 20 swatches and 30 rows gives 1/20 and 1/30.
    values.SetVector(Values::StyleTexelSize, {1.0f / float(first->Width()), 1.0f / float(first->Height()), 0, 0});
    return all;
}

bool StyleSettings::TryGetStyle(std::string_view id, IStyle*& style) const
{
    std::string name(id);
    // Only the requested name is converted, so "a/b" finds a style stored as "a.b". Stored names
    // are compared as they are.
    std::replace(name.begin(), name.end(), '/', '.');
    const auto known = std::find_if(cachedStyles_.begin(), cachedStyles_.end(),
                                    [&](const auto& cached) { return cached.first == name; });
    style = known != cachedStyles_.end() ? known->second.get() : nullptr;
    return style;
}

std::vector<std::string> StyleSettings::PaletteIDs() const
{
    std::vector<std::string> ids;
    if (paletteIDLibrary)
        paletteIDLibrary->Keys(ids);
    return ids;
}

bool StyleSettings::TryGetSwatchIndex(std::string_view id, int& index) const
{
    // The position in this list is the column in the texture. An unknown name sets index to -1, so
    // callers must check the result before they use it as a column.
    const std::vector<std::string> ids = PaletteIDs();
    const auto found = std::find(ids.begin(), ids.end(), CleanUpID(id));
    index = found != ids.end() ? int(found - ids.begin()) : -1;
    return index != -1;
}

bool StyleSettings::Search(std::string_view input, int& index, int) const
{
    return TryGetSwatchIndex(input, index);
}

bool StyleSettings::Search(std::string_view input, std::string& closest, int maxDistance) const
{
    const std::vector<std::string> ids = PaletteIDs();
    int index = -1;
    // On failure closest keeps the value that the caller gave it.
    if (!LevenshteinDistance::Compute(CleanUpID(input), ids, index, maxDistance) || index < 0)
        return false;
    closest = ids[std::size_t(index)];
    return true;
}

std::string StyleSettings::CleanUpID(std::string_view id)
{
    // Replacements aren't chained: with a to b and b to c, the ID a becomes b.
    const auto replacement = global_replacements.find(id);
    return replacement != global_replacements.end() ? replacement->second : std::string(id);
}

bool StyleSettings::GetLibraryAsset(std::string_view, engine::SceneObject*& asset) const
{
    asset = nullptr;
    return false;
}

void StyleSettings::OnValueChanged()
{
    // A thickness of 0, the default, leaves the widths of all lines as they are.
    if (thickness > 0 && engine::World::Exists())
        for (engine::LineRenderer* line : engine::World::Current().FindAll<engine::LineRenderer>(true))
            line->width = thickness;
}

void StyleSettings::SetLightingMode(Tamsel::LightingMode mode)
{
    // Setting the current mode again writes nothing to the shaders.
    if (lightingMode_ == mode)
        return;
    lightingMode_ = mode;
    engine::GlobalShaderValues().SetInt(Values::LightingMode, int(mode));
}

void StyleSettings::ResetStatics()
{
    // Both are static and outlive any single settings object, so they need an explicit reset.
    lightingMode_ = Tamsel::LightingMode::WorldPosition;
    global_replacements.clear();
}

void StyleSettings::Describe(engine::Fields& f)
{
    f("paletteIDLibrary", paletteIDLibrary)("defaultRenderingLayerMask", defaultRenderingLayerMask)("_thickness",
                                                                                                    thickness);
}

}  // namespace Tamsel
