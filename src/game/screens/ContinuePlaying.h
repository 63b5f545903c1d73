#pragma once

#include "engine/objects/Component.h"
#include "game/common/Locator.h"

namespace Scrumble {

/// For a button: a run that is won goes on for ever.
class ContinuePlaying final : public engine::Component {
public:
    void ContinuePlayingGame() { Instance().ActivateEndlessMode(); }
};

}  // namespace Scrumble
