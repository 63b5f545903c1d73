#pragma once

#include "game/yard/traits/SizeTrait.h"

namespace Scrumble {

/// A small dog.
class Miniature final : public SizeTrait {
public:
    std::string Keyword() const override { return "Miniature"; }
    std::string VFXKey() const override { return "Miniature"; }

protected:
    const char* ColourKey() const override { return "global/l_red"; }
    float Factor() const override { return 0.75f; }
    SizeTrait* Opposite() const override;
};

}  // namespace Scrumble
