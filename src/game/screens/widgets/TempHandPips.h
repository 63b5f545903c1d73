#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// One object for each hand that is left.
class TempHandPips final : public Component {
public:
    std::vector<Ref<SceneObject>> HandPips;

private:
    void OnFrame(float seconds) override;
};

}  // namespace Scrumble
