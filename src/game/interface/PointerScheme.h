#pragma once

#include "engine/interface/EventSystem.h"
#include "foundation/input/IInputScheme.h"
#include "game/Engine.h"

namespace Scrumble {

/// What all ways of driving the pointer share: one of these modules is switched on at a time.
class PointerScheme : public engine::PointerModule, public virtual Tamsel::IInputScheme {
public:
    engine::Camera* Camera() const override;
    void DisableScheme() override { SetEnabled(false); }
    void EnableScheme() override { SetEnabled(true); }
};

}  // namespace Scrumble
