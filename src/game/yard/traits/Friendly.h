#pragma once

#include "game/yard/traits/Trait.h"

namespace Sonwick {
class AudioAsset;
}

namespace Scrumble {

/// Is drawn to dogs of its own size.
class Friendly final : public Trait {
public:
    float moveForce = 12;
    float jumpForce = 8;
    float jumpCooldown = 5;

    std::string Keyword() const override { return "Friendly"; }
    std::string VFXKey() const override { return "Friendly"; }
    bool LoadVFXImage() const override { return false; }
    void FixedUpdateTrait() override;

protected:
    const char* ColourKey() const override { return "global/d_red"; }
    void OnStart() override;

private:
    double lastJumpTime_ = 0;
    Ref<Sonwick::AudioAsset> friendlyTriggerSFX_;
    bool soundWasTriggered_ = false;
};

}  // namespace Scrumble
