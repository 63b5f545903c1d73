#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace engine {
class ParticleSystem;
}

namespace Scrumble {

/// A card that jangles also shines, each time in one of several ways.
class RandomJangleShine final : public engine::Component {
public:
    std::vector<Ref<engine::ParticleSystem>> ShineParticles;
    void PlayRandomShine();
};

}  // namespace Scrumble
