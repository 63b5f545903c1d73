#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Ends a body that has left the world of the yard, on whatever side.
class EntityThresholdTracker final : public Component {
public:
    static constexpr Vector2 Max{30, 30};
    static constexpr Vector2 Min{-30, -30};

protected:
    void OnFrame(float seconds) override;
};

}  // namespace Scrumble
