#pragma once

#include "game/yard/traits/SizeTrait.h"

namespace Scrumble {
/// A small dog.
class Miniature final : public SizeTrait {
protected:
    float Factor() const override { return 0.75f; }
    SizeTrait* Opposite() const override;
};

}  // namespace Scrumble
