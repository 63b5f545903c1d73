#pragma once

#include <memory>
#include <string>
#include <vector>

#include "foundation/StyleSettings.h"
#include "foundation/references/Library.h"
#include "look/palette/GradientField.h"

namespace Tamsel {

/// Colours under the names of their swatches.
class PaletteLibrary final : public Library<std::shared_ptr<GradientField>> {
public:
    struct Swatch final : ILibraryItem<std::shared_ptr<GradientField>>, IGradient {
        std::string key;
        std::shared_ptr<GradientField> value = std::make_shared<GradientField>();

        static std::shared_ptr<Swatch> BuildSwatch(std::vector<GradientField::ColorKey> colorKeys, std::string name);

        std::string Key() const override { return key; }
        std::shared_ptr<GradientField> Value() const override { return value; }
        engine::Color CalculateColor(float ratio, float variance = 1) const override { return value->Evaluate(ratio); }
        void Describe(engine::Fields& f);
    };

    using Library::Library;

    /// One for each key, in order. A key that is there twice gives its first gradient twice.
    std::vector<std::shared_ptr<GradientField>> Gradients() const;

    void Describe(engine::Fields& f) override;
};

}  // namespace Tamsel
