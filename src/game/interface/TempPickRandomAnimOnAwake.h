#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

namespace Scrumble {

/// Plays one of several animations, another one each time.
class TempPickRandomAnimOnAwake : public engine::Component {
public:
    TempPickRandomAnimOnAwake() = default;
    explicit TempPickRandomAnimOnAwake(std::vector<std::string> states) : animationStates(std::move(states)) {}

    std::vector<std::string> animationStates;
    std::string randomState;

    void RandomiseAnim();

protected:
    void OnCreate() override { RandomiseAnim(); }
};

}  // namespace Scrumble
