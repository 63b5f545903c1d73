#pragma once

#include "engine/objects/Component.h"

namespace Scrumble {

/// Where the hand lies. It waits below the screen while its place is used to buy or sell.
class HandPlace final : public engine::Component {
    void OnFrame(float seconds) override;

    bool isAway_ = false;
};

}  // namespace Scrumble
