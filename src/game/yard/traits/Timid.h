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
    void RememberInYard(Memory& memory) override;

protected:
    void OnStart() override;

private:
    void LookAround(const YardEntity& self);
    void Flee(const YardEntity& self);

    bool isContinued_ = false;
    float scaredTimer_ = 0;
    Vector2 force_;
    Ref<YardEntity> nearestEntity_;
    int nearestID_ = 0;  ///< in a continued yard, until the other one is there as well
    bool whineSFXHasPlayed_ = false;
};

}  // namespace Scrumble
