#pragma once

#include <array>

#include "engine/interface/Selectable.h"
#include "game/Engine.h"

namespace Scrumble {

/// For an element whose neighbours are set by hand: finds those that were left out.
class FillEmptyNavigation final : public Component {
public:
    bool updateOnEnable = true;

    /// With `force` also in place of those set by hand.
    void UpdateNavigation(bool force = false);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    Ref<engine::Selectable> selectable_;
    std::array<Ref<engine::Selectable>, 4> initialNavigation_;
};

}  // namespace Scrumble
