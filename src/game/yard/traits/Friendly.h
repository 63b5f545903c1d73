#pragma once

#include "game/yard/traits/Trait.h"

namespace Sonwick {
class AudioAsset;
}

namespace Scrumble {
/// Is drawn to dogs of its own size.
class Friendly final : public Trait {
public:
    static constexpr float kUsualJump = 8;

    float moveForce = 12;
    float jumpForce = kUsualJump;
    float jumpCooldown = 5;

    void FixedUpdateTrait() override;

protected:
    void OnStart() override;

private:
    double lastJumpTime_ = 0;
    Ref<Sonwick::AudioAsset> friendlyTriggerSFX_;
    bool soundWasTriggered_ = false;
};

}  // namespace Scrumble
