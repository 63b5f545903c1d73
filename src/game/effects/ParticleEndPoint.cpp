/*
 * Registers itself with the particle manager as a named target and leaves it when destroyed. ID
 * and Collider are filled in before that, and a value that is already set is kept.
 */
#include "game/effects/ParticleEndPoint.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/common/Locator.h"
#include "game/effects/ParticleManager.h"

namespace Scrumble {

void ParticleEndPoint::OnStart()
{
    if (ID.empty())
        ID = Object().Name();
    if (!Collider)
        Collider = Object().Get<engine::Collider>();
    if (ParticleManager* manager = Instance().Particles())
        manager->AddEndPoint(*this);
}

void ParticleEndPoint::OnDestroy()
{
    if (ParticleManager* manager = Instance().Particles())
        manager->RemoveEndPoint(*this);
}

}  // namespace Scrumble
