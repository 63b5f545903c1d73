#pragma once

#include "game/yard/traits/SizeTrait.h"

namespace Scrumble {
/// A large dog.
class Royal final : public SizeTrait {
protected:
    float Factor() const override { return 1.5f; }
    SizeTrait* Opposite() const override;
};

}  // namespace Scrumble
