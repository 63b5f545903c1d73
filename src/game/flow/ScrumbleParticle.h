#pragma once

#include <functional>
#include <string>

#include "engine/objects/Component.h"
#include "foundation/ISerializableInterface.h"
#include "game/Engine.h"

namespace Scrumble {

class IParticleFollowTarget;

/// One effect of particles, to be used again and again.
class ScrumbleParticle final : public Component {
public:
    std::string id;      ///< of its pool
    float lifetime = 4;  ///< seconds it lives after it was taken or played
    bool killWhenNotEmitting = false;
    bool followPosition = true, followRotation = true;
    Ref<Tamsel::IEventOrigin> origin;
    Ref<IParticleFollowTarget> followTarget;

    /// Particles have reached their goal; how many.
    std::function<void(int count)> OnEnterTrigger;
    /// Called once when it ends, with all that reached their goal.
    std::function<void(int totalHits)> OnDestroyedWithHits;

    void Play();
    void Stop();
    void StopAndRelease();
};

}  // namespace Scrumble
