#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/interface/IRaycaster.h"

namespace Scrumble {

/// Gives the canvas on its object the main camera, and puts its touches under a lock.
class FindUICamera : public Component, public IRaycaster {
public:
    FindUICamera() = default;
    explicit FindUICamera(std::string lock) : raycastLayer(std::move(lock)) {}

    std::string raycastLayer = "gameplay";
    std::string RaycasterID() const override { return raycastLayer; }

protected:
    void OnCreate() override;
};

}  // namespace Scrumble
