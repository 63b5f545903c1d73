#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {
/// As long as a dog has fleas, its other traits are switched off.
class Fleas final : public Trait, public ITooltipPriority {
public:
    /// Switches the other traits off or on.
    static void CheckEntityForFleas(YardEntity* entity);

    int Priority() const override { return 10; }
    void OnTraitAdded() override;
    void UpdateTrait() override;

protected:
    void OnStart() override;
};

}  // namespace Scrumble
