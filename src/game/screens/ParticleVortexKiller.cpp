/*
 * Ends particles that come within a radius of its object and ticks the money display once for
 * each. The tagged particle systems are searched for at intervals and kept in a list, which every
 * frame then goes through.
 */
#include "game/screens/ParticleVortexKiller.h"

#include "engine/objects/World.h"
#include "game/screens/widgets/PlayerMoney.h"

namespace Scrumble {

void ParticleVortexKiller::OnStart()
{
    playerMoney_ = World::Current().Find<PlayerMoney>();
    RefreshParticleSystems();
}

void ParticleVortexKiller::RefreshParticleSystems()
{
    trackedSystems_.clear();
    for (SceneObject* object : World::Current().FindWithTag(particleTag))
        if (auto* particles = object->Get<engine::ParticleSystem>())
            trackedSystems_.emplace_back(particles);
}

void ParticleVortexKiller::OnFrame(float seconds)
{
    timeSinceLastUpdate_ += seconds;
    if (timeSinceLastUpdate_ >= updateInterval) {
        RefreshParticleSystems();
        timeSinceLastUpdate_ = 0;
    }
    const Vector3 sink = Object().Position();
    for (const Ref<engine::ParticleSystem>& particles : trackedSystems_) {
        // A system may be gone since the last search.
        if (!particles)
            continue;
        for (engine::Particle& particle : particles->Living()) {
            // Already ended, perhaps by this sink, so it mustn't count twice.
            if (particle.age >= particle.life)
                continue;
            // Local particles are stored relative to their system, but the distance is measured in
            // the world.
            const Vector3 place = particles->local ? particles->Object().ToWorld(particle.position) : particle.position;
            if ((place - sink).Length() > killRadius)
                continue;
            particle.life = particle.age;
            if (playerMoney_)
                playerMoney_->TickDisplayUp();
        }
    }
}

}  // namespace Scrumble
