#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Moves its object to a fixed place when it is told to.
class TweenMover final : public Component {
public:
    float xEndPos = 0, yEndPos = 0;  ///< from its parent
    float moveTime = 0;              ///< seconds
    engine::Event<> OnStartMove, OnComplete;

    void Play();
};

}  // namespace Scrumble
