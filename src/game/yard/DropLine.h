#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Dots from the dog that the finger carries to where it would land if it were let go now, thrown as it is.
class DropLine final : public Component {
protected:
    void OnLateFrame(float seconds) override;

private:
    std::vector<Vector2> WayOf(Vector2 dog, float radius) const;

    Vector2 push_;  // a finger never moves evenly; the eye wants a line that does
    bool isShown_ = false;
};

}  // namespace Scrumble
