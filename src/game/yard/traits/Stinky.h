#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {

/// Merges of the dog pay nothing, unless it has fleas too.
class Stinky final : public Trait {
public:
    std::string Keyword() const override { return "Stinky"; }
    std::string VFXKey() const override { return "Stinky"; }

protected:
    const char* ColourKey() const override { return "global/trait/stinky"; }
};

}  // namespace Scrumble
