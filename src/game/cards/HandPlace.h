#pragma once

#include "engine/objects/Component.h"

namespace Scrumble {

/// Where the hand lies. It waits below the screen while its place is used to buy or sell.
class HandPlace final : public engine::Component {
public:
    /// For what a shop shows there instead, and which only makes room where a tag is sold.
    static engine::SceneObject& AddToShop(engine::SceneObject& frame);

private:
    void OnFrame(float seconds) override;

    bool isOfShop_ = false, isAway_ = false;
};

}  // namespace Scrumble
