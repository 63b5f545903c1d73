#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Follows its parent upright, always at the same distance.
class IgnoreParentRotation final : public Component {
public:
    Vector3 worldOffset;  ///< zero: where it stands at first

protected:
    void OnStart() override;
    void OnLateFrame(float seconds) override;
};

}  // namespace Scrumble
