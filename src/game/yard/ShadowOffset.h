#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Keeps a shadow on the same side of its dog, however the dog turns.
class ShadowOffset final : public Component {
public:
    Vector2 worldOffset;

protected:
    void OnStart() override;
    void OnLateFrame(float seconds) override;

private:
    Vector3 startPosition_;
};

}  // namespace Scrumble
