/*
 * Builds named swatches from colour keys, lists the gradients of a library and maps both types to
 * serialized fields. Gradients goes through the key lookup of the base library, while Describe
 * reads and replaces its item list directly.
 */
#include "look/palette/PaletteLibrary.h"

#include "engine/json/Fields.h"

namespace Tamsel {

std::shared_ptr<PaletteLibrary::Swatch> PaletteLibrary::Swatch::BuildSwatch(
    std::vector<GradientField::ColorKey> colorKeys, std::string name)
{
    auto swatch = std::make_shared<Swatch>();
    swatch->key = std::move(name);
    swatch->value->SetColorKeys(std::move(colorKeys));
    return swatch;
}

void PaletteLibrary::Swatch::Describe(engine::Fields& f)
{
    f("key", key)("value", *value);
}

std::vector<std::shared_ptr<GradientField>> PaletteLibrary::Gradients() const
{
    std::vector<std::string> keys;
    Keys(keys);
    std::vector<std::shared_ptr<GradientField>> gradients;
    for (const std::string& key : keys)
        gradients.push_back((*this)[key]);
    return gradients;
}

void PaletteLibrary::Describe(engine::Fields& f)
{
    // Reading the field skips null items and those that aren't a Swatch, so they don't appear in
    // it. Setting it replaces the whole list.
    const auto get = [this] {
        std::vector<std::shared_ptr<Swatch>> swatches;
        for (const auto& item : items.items)
            if (auto swatch = std::dynamic_pointer_cast<Swatch>(item.Owned()))
                swatches.push_back(std::move(swatch));
        return swatches;
    };
    const auto set = [this](const std::vector<std::shared_ptr<Swatch>>& swatches) {
        items.items.assign(swatches.begin(), swatches.end());
    };
    f("items", get, set, engine::Fields::Replace);
}

}  // namespace Tamsel
