#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/common/SharedVariables.h"

namespace Scrumble {

/// Sets the numbers of a run to what they are before its deck has a say.
class ResetVariablesOnStart final : public Component {
private:
    void OnStart() override
    {
        SharedVariables::Int("money") = 10;
        SharedVariables::Int("currentGoal") = 3;
        SharedVariables::Int("handsPlayed") = 0;
        SharedVariables::Int("shopTier") = 5;
        SharedVariables::Int("reRollCost") = 2;
    }
};

}  // namespace Scrumble
