#pragma once

#include "game/yard/traits/Trait.h"

namespace Scrumble {
/// Heavy, and hard to move.
class Sleepy final : public Trait {
public:
    float moveForce = 7;

    void FixedUpdateTrait() override;

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void SetHeavy(bool heavy);
};

}  // namespace Scrumble
