#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {

/// As long as a dog has fleas, its other traits are switched off.
class Fleas final : public Trait, public ITooltipPriority {
public:
    /// Switches the other traits off or on.
    static void CheckEntityForFleas(YardEntity* entity);

    std::string Keyword() const override { return "Fleas"; }
    std::string VFXKey() const override { return "Fleas"; }
    bool LoadVFXImage() const override { return false; }
    int Priority() const override { return 10; }
    ValidationState Validate(std::span<const ITooltipItem* const>) const override { return ValidationState::Enabled; }
    void OnTraitAdded() override;
    void UpdateTrait() override;

protected:
    const char* ColourKey() const override { return "global/d_purple"; }
    void OnStart() override;
};

}  // namespace Scrumble
