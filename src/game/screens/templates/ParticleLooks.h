#pragma once

namespace Scrumble {

class ParticleManager;

/// Gives the particle manager every effect that is asked for by its id: "points10" to "points10000", "coin", "merge",
/// "discard", "shuffle", "barky", "pack", "confetti".
void AddParticlePools(ParticleManager& particles);

}  // namespace Scrumble
