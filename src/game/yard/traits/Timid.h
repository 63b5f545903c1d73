#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {
/// Trembles, and runs from dogs of its own size.
class Timid final : public Trait {
public:
    static constexpr float BaseDetectionRadius = 10;

    float moveForce = 250;
    float detectionRadius = BaseDetectionRadius;
    float shakeForce = 3;
    float scaredDuration = 5;
    float recoveryTime = 2;

    Vector2 Force() const { return force_; }  ///< with which it fled last

    void FixedUpdateTrait() override;

protected:
    void OnStart() override;

private:
    void LookAround(const YardEntity& self);
    void Flee(const YardEntity& self);

    float scaredTimer_ = 0;
    Vector2 force_;
    Ref<YardEntity> nearestEntity_;
    bool whineSFXHasPlayed_ = false;
};

}  // namespace Scrumble
