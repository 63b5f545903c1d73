#pragma once

#include "engine/objects/Component.h"
#include "foundation/input/IInputTarget.h"
#include "game/Engine.h"

namespace Scrumble {

/// The arrow that turns once when new stock comes.
class UISpinner final : public engine::Component, public Tamsel::IInputTarget {
public:
    void Spin();
    bool SetAsInputTarget() override;
};

}  // namespace Scrumble
