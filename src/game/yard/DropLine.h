#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Dots from the dog that the finger carries down to what it will land on.
class DropLine final : public Component {
protected:
    void OnLateFrame(float seconds) override;
};

}  // namespace Scrumble
