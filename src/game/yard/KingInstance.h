#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace engine {
class Animator;
}

namespace Scrumble {

/// On the body of a King: whoever gets one into the yard has won, except on Hard.
class KingInstance final : public Component {
public:
    Ref<engine::Animator> kingMergeAnimator;

    static bool HigherDifficulty();

protected:
    void OnCreate() override;
    void OnStart() override { Win(); }

private:
    void Win();
};

}  // namespace Scrumble
