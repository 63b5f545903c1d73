#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace engine {
class ParticleSystem;
}

namespace Scrumble {

/// Lets particles move in steps, as if they were drawn by hand.
class ParticleUtility final : public Component {
public:
    explicit ParticleUtility(int fps = 12) : fps(fps) {}
    int fps;  ///< steps a second

private:
    void OnStart() override;
    void OnLateFrame(float seconds) override;

    Ref<engine::ParticleSystem> particle_;
    float sinceStep_ = 0;
};

}  // namespace Scrumble
