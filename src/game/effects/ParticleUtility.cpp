/*
 * Holds the particle system of its object and advances it by a fixed step once more than that time
 * has passed, 1/12 of a second by default.
 */
#include "game/effects/ParticleUtility.h"

#include "engine/objects/SceneObject.h"
#include "engine/particles/ParticleSystem.h"

namespace Scrumble {

void ParticleUtility::OnStart()
{
    particle_ = Object().Get<engine::ParticleSystem>();
    if (particle_)
        particle_->held = true;
}

void ParticleUtility::OnLateFrame(float seconds)
{
    const float step = 1 / float(fps);
    sinceStep_ += seconds;
    if (!particle_ || sinceStep_ <= step)
        return;
    sinceStep_ = 0;
    particle_->Simulate(step);
}

}  // namespace Scrumble
