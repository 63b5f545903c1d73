/*
 * Plays one particle system picked at random from a list, and nothing if the list is empty or the
 * entry picked is null.
 */
#include "game/cards/RandomJangleShine.h"

#include "engine/base/Random.h"
#include "engine/particles/ParticleSystem.h"

namespace Scrumble {

void RandomJangleShine::PlayRandomShine()
{
    if (ShineParticles.empty())
        return;
    const int index = engine::Sparkle::RandomInt(0, int(ShineParticles.size()));
    if (const Ref<engine::ParticleSystem>& shine = ShineParticles[std::size_t(index)])
        shine->Play();
}

}  // namespace Scrumble
