#pragma once

#include "engine/events/Event.h"
#include "foundation/Events.h"
#include "game/effects/IParticleFollowTarget.h"
#include "game/yard/traits/Trait.h"

namespace Scrumble {
class Card;

/// Turns back into a card when it has been buried for too long, and is played again from above.
class Zoomy final : public Trait, public Tamsel::IEventOrigin, public IParticleFollowTarget {
public:
    /// With the card that the dog has become.
    static inline Event<Card*> OnZoom;
    /// Whoever listens acts instead of the usual, each of them.
    static inline Event<Zoomy&> OverrideZoomAction;

    float buriedThreshold = 3;

    /// Not while a shop is open.
    void TryZoom();
    void StandardZoom();

    void OnTraitAdded() override;
    void FixedUpdateTrait() override;
    Vector3 ParticleFollowPosition() const override;
    Quaternion ParticleFollowRotation() const override { return {0, 0, 0, 0}; }

protected:
    void OnStart() override;

private:
    void RememberPlace();

    float buriedTime_ = 0;
    bool isZooming_ = false;
    Vector3 playPosition_;
};

}  // namespace Scrumble
