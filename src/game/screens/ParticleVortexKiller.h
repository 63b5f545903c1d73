#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/particles/ParticleSystem.h"
#include "game/Engine.h"

namespace Scrumble {

class PlayerMoney;

/// Swallows the particles that come near, and lets the money counter tick for each of them.
class ParticleVortexKiller final : public Component {
public:
    float killRadius = 0.5f;
    std::string particleTag = "KillableParticle";  ///< label of the objects whose particles it watches
    float updateInterval = 1;                      ///< seconds between two looks for new ones

    void RefreshParticleSystems();

private:
    void OnStart() override;
    void OnFrame(float seconds) override;

    std::vector<Ref<engine::ParticleSystem>> trackedSystems_;
    float timeSinceLastUpdate_ = 0;
    Ref<PlayerMoney> playerMoney_;
};

}  // namespace Scrumble
