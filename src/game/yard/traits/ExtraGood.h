#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {

/// Merges of the dog pay more points.
class ExtraGood final : public Trait {
public:
    std::string Keyword() const override { return "Extra Good"; }
    std::string VFXKey() const override { return "Sparkles"; }
    bool LoadVFXImage() const override { return false; }

protected:
    const char* ColourKey() const override { return "global/l_yellow"; }
};

}  // namespace Scrumble
