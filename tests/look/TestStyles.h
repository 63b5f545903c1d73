/*
 * Builds settings and styles in memory, so that tests need no asset files. The constructor
 * registers the swatch names in the settings, while Palette and Style are static and leave the
 * settings alone. A test therefore has to name the same swatches in both places if they are to
 * match.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "foundation/references/Library.h"
#include "look/palette/PaletteLibrary.h"
#include "look/palette/StyleLibrary.h"
#include "look/palette/StyleSettings.h"

/// Settings with some swatches, and styles for them.
struct TestStyles {
    struct Colour {
        std::string swatch;
        engine::Color dark, light;
    };

    explicit TestStyles(const std::vector<std::string>& swatches)
    {
        // The library has to be there before the loop adds to it.
        settings.paletteIDLibrary = std::make_shared<Tamsel::IndexLibrary>();
        for (const std::string& swatch : swatches)
            settings.paletteIDLibrary->AddItem(std::make_shared<Tamsel::IndexLibrary::IndexItem>(swatch, 7));
    }

    static std::shared_ptr<Tamsel::PaletteLibrary> Palette(const std::vector<Colour>& colours)
    {
        auto palette = std::make_shared<Tamsel::PaletteLibrary>();
        // A swatch runs from dark at 0 to light at 1.
        for (const Colour& colour : colours)
            palette->AddItem(
                Tamsel::PaletteLibrary::Swatch::BuildSwatch({{colour.dark, 0}, {colour.light, 1}}, colour.swatch));
        return palette;
    }
    static std::shared_ptr<Tamsel::StyleLibrary> Style(const std::string& name, const std::vector<Colour>& colours)
    {
        auto style = std::make_shared<Tamsel::StyleLibrary>();
        style->SetName(name);
        style->paletteLibraries.push_back(Palette(colours));
        return style;
    }

    Tamsel::StyleSettings settings;
};
