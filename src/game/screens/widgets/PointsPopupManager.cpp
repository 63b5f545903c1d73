/*
 * Shows won points as particles and raises the shared score as they arrive. ShowPoints passes an
 * amount to the particle manager; CreateParticlesOfDenominations spawns one effect for a single
 * denomination and ties its callbacks to the score. A static reference keeps the manager in use
 * until ResetStatics clears it.
 */
#include "game/screens/widgets/PointsPopupManager.h"

#include "engine/objects/World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "game/common/Locator.h"
#include "game/common/SharedVariables.h"
#include "game/effects/ParticleManager.h"
#include "game/effects/ScrumbleParticle.h"
#include "game/run/GoalManager.h"
#include "game/run/Player.h"

namespace Scrumble {

PointsPopupManager::PointsPopupManager() : playerScore(SharedVariables::Int("score")) {}

void PointsPopupManager::ResetStatics()
{
    instance_ = nullptr;
    BlockBones = Switch();
}

void PointsPopupManager::OnCreate()
{
    // A newcomer destroys its own object while the first one's is still there; once that is
    // destroyed, the newcomer takes its place.
    if (instance_ && !instance_->Object().IsDestroyed())
        Object().Destroy();
    else
        instance_ = this;
}

void PointsPopupManager::ShowPoints(Vector3 position, int amount, float)
{
    const Player* player = Scrumble::Instance().Player();
    ParticleManager* particles = Scrumble::Instance().Particles();
    if (!BlockBones && particles && !(player && player->PedigreeMode))
        particles->SpawnPoints(amount, position);
}

void PointsPopupManager::CreateParticlesOfDenominations(Vector3 position, int pointParticlesNeeded, int denomination,
                                                        float)
{
    // Another denomination finds no prefab, and the call returns without adding to the score.
    Template* source = denomination == 10      ? popupPrefab.Get()
                       : denomination == 100   ? popupPrefab100.Get()
                       : denomination == 1000  ? popupPrefab1K.Get()
                       : denomination == 10000 ? popupPrefab10K.Get()
                                               : nullptr;
    ParticleManager* manager = Scrumble::Instance().Particles();
    if (!source || !manager || pointParticlesNeeded <= 0)
        return;
    position.z = Object().Position().z;
    // The callbacks capture this reference and not the component, which may be gone by the time
    // they run.
    Shared<int>& score = playerScore;  // lives as long as the process
    World::Current().Spawn(*source, &manager->Object(), [&](SceneObject& object) {
        object.SetPosition(position);
        if (auto* particles = object.Get<engine::ParticleSystem>()) {
            // One particle in each cycle, 0.05 seconds apart: 20 of them take about a second to
            // leave.
            particles->bursts = {{.count = 1, .cycles = pointParticlesNeeded, .interval = 0.05f}};
            particles->end = GoalManager::Collider();
        }
        if (auto* effect = object.Get<ScrumbleParticle>()) {
            effect->OnEnterTrigger = [&score, denomination](int count) { score += count * denomination; };
            // What got lost on the way counts too.
            effect->OnDestroyedWithHits = [&score, denomination, pointParticlesNeeded](int hits) {
                // With 8 particles of 100 and 6 hits, the trigger has added 600 and this adds the
                // other 200.
                if (hits < pointParticlesNeeded)
                    score += (pointParticlesNeeded - hits) * denomination;
            };
        }
    });
}

}  // namespace Scrumble
