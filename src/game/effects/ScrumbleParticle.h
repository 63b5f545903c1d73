#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/objects/Component.h"
#include "foundation/ISerializableInterface.h"
#include "game/Engine.h"

namespace engine {
class ParticleSystem;
struct ParticleBurst;
}  // namespace engine

namespace Scrumble {

class IParticleFollowTarget;

/// One effect of particles, to be used again and again. It goes back to its pool when its time is over.
class ScrumbleParticle final : public Component {
public:
    // -- set by the template
    float lifetime = 4;                ///< seconds after it was taken or played
    bool killWhenNotEmitting = false;  ///< over as soon as no particle is left
    bool followPosition = true, followRotation = true;
    bool useGlobalScale = true;          ///< shown at half its size
    bool addAsExistingInstance = false;  ///< it stands in a scene, and joins the pool of its id

    std::string id;  ///< of its pool
    Ref<Tamsel::IEventOrigin> origin;
    Ref<IParticleFollowTarget> followTarget;

    /// Some particles have reached their goal.
    std::function<void(int count)> OnEnterTrigger;
    /// Called once when the effect is over, with the number of all that reached their goal.
    std::function<void(int totalHits)> OnDestroyedWithHits;

    engine::ParticleSystem* ParticleSystem() const { return particles_.Get(); }
    void SetBurst(const engine::ParticleBurst& burst);
    void SetSorting(std::string_view sortingLayerName, int sortingOrder);

    void Play();
    void Stop();
    void StopAndRelease();

    // What its pool tells it.
    void OnGet(std::string poolId);
    void OnRelease();

private:
    void OnCreate() override;
    void OnFrame(float seconds) override;
    void OnStep(float seconds) override;
    void OnDestroy() override;
    void OnArrive(int count);
    void Settle();
    void Release();

    Ref<engine::ParticleSystem> particles_;
    float activeLifetime_ = 0;
    bool limited_ = true;
    float gracePeriod_ = 0.2f;  // before its first particle is there
    int totalHitCount_ = 0;
};

}  // namespace Scrumble
