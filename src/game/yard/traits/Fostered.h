#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {

/// The card leaves the run when it is played. In the yard it does nothing.
class Fostered final : public Trait {
public:
    std::string Keyword() const override { return "Fostered"; }
    std::string VFXKey() const override { return "Fostered"; }
    bool LoadVFXImage() const override { return false; }
    ValidationState Validate(std::span<const ITooltipItem* const>) const override { return ValidationState::Enabled; }

protected:
    const char* ColourKey() const override { return "global/l_lime"; }
};

}  // namespace Scrumble
