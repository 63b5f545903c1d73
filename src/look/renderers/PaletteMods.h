#pragma once

#include <string>

#include "foundation/modifiers/FloatMods.h"

namespace Tamsel {

struct PaletteMods {
    /// Turns the name of a swatch into its index.
    struct GetSwatchFromID final : ValueModType<int>::ICalculator {
        explicit GetSwatchFromID(std::string id = {}) : ID(std::move(id)) {}
        int CalculateValue(int current) override;

        std::string ID;
    };
};

}  // namespace Tamsel
