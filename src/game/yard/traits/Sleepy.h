#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {

/// Heavy, and hard to move.
class Sleepy final : public Trait {
public:
    float moveForce = 7;

    std::string Keyword() const override { return "Sleepy"; }
    std::string VFXKey() const override { return "Sleepy"; }
    bool LoadVFXImage() const override { return false; }
    void FixedUpdateTrait() override;

protected:
    const char* ColourKey() const override { return "global/l_blue"; }
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void SetHeavy(bool heavy);
};

}  // namespace Scrumble
