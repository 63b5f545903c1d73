#pragma once

#include "engine/interface/Selectable.h"
#include "game/cards/Holder.h"

namespace Scrumble {

/// Links the cards of a holder for a gamepad. A vertical holder begins at the bottom.
class HolderNavigationOverride final : public engine::Component, public IHolderBehaviour {
public:
    /// Where one gets to past the first and the last card; none: whatever lies in that direction.
    Ref<engine::Selectable> explicitLeftTarget, explicitRightTarget, explicitUpTarget, explicitDownTarget;

    void UpdateBehaviour(Holder& holder) override;

private:
    engine::Selectable* Find(const Holder& holder, int index, engine::MoveDirection direction) const;
};

}  // namespace Scrumble
