#pragma once

#include "game/yard/traits/SizeTrait.h"

namespace Scrumble {

/// A large dog.
class Royal final : public SizeTrait {
public:
    std::string Keyword() const override { return "Royal"; }
    std::string VFXKey() const override { return "Crown"; }

protected:
    const char* ColourKey() const override { return "global/d_yellow"; }
    float Factor() const override { return 1.5f; }
    SizeTrait* Opposite() const override;
};

}  // namespace Scrumble
