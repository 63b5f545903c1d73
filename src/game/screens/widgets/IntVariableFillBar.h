#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/view/LineRenderer.h"
#include "game/Engine.h"

namespace Scrumble {

/// Shows one shared number as a part of another one: a line that grows.
class IntVariableFillBar final : public Component {
public:
    std::string CurrentValue, TargetValue;  ///< names of the shared numbers
    float fillMax = 1;                      ///< length of the full line
    Ref<engine::LineRenderer> FillLine;

private:
    void OnStart() override;
    void UpdateFillLevel();
};

}  // namespace Scrumble
