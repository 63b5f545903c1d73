#pragma once

#include "game/Engine.h"

namespace engine {
class ParticleSystem;
}

namespace Scrumble {

class ParticleManager;

/// The effects of the yard as templates "effects/…".
void RegisterParticleLooks();
/// Gives the particle manager every effect that is asked for by its id: "points10" to "points10000", "coin", "merge",
/// "discard", "shuffle", "barky", "cloudpuff", "pack", "confetti".
void AddParticlePools(ParticleManager& particles);
/// Null if there is none.
Template* ParticleTemplate(std::string_view id);

// Sparks on the screen itself.
engine::ParticleSystem& AddProgressParticles(SceneObject& object);
engine::ParticleSystem& AddWinParticles(SceneObject& object);
engine::ParticleSystem& AddDroplets(SceneObject& object);

}  // namespace Scrumble
