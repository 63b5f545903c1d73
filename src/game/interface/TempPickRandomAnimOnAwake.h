#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

namespace Scrumble {

/// Plays one of several animations, another one each time.
class TempPickRandomAnimOnAwake : public engine::Component {
public:
    std::vector<std::string> animationStates;
    std::string randomState;

    void RandomiseAnim();

protected:
    void OnCreate() override { RandomiseAnim(); }
};

}  // namespace Scrumble
