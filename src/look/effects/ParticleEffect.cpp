/*
 * Gathers the particles found on an effect when it is created, and ends them together with it.
 */
#include "look/effects/ParticleEffect.h"

#include "engine/objects/SceneObject.h"
#include "engine/view/Visual.h"

namespace Tamsel {

void ParticleEffect::OnCreate()
{
    for (IParticle* particle : Object().GetAllInChildren<IParticle>())
        activeInstances_.emplace_back(engine::Ref<IParticle>(particle));
}

void ParticleEffect::OnFrame(float)
{
    // Without a container the effect drives its own update; with one, that is left to others.
    if (!container_)
        UpdateEffectInstance();
}

void ParticleEffect::Dispose()
{
    // Emptied first, so that the loop walks a list that nothing can change while particles are
    // disposed.
    const std::vector<SerInt<IParticle>> all = std::exchange(activeInstances_, {});
    // The effect is a particle in its own list, and disposing it here would call this method
    // again.
    for (const SerInt<IParticle>& particle : all)
        if (particle && particle.Value() != static_cast<IParticle*>(this))
            DisposableExtensions::ForceDispose(*particle);
}

std::vector<engine::Visual*> ParticleEffect::Renderers() const
{
    return Object().GetAllInChildren<engine::Visual>();
}

void CameraParticleEffect::SetCamera(SerInt<ICamera> camera)
{
    camera_ = std::move(camera);
    // Only a camera that is a component has an object to hang on; another one is just remembered.
    if (const auto* component = dynamic_cast<engine::Component*>(camera_.Value())) {
        Object().SetParent(&component->Object());
        Object().SetLocalPosition({});
    }
}

}  // namespace Tamsel
