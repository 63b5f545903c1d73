#pragma once

#include <string>

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Tells which size of dog is to be reached.
class RoundGoal final : public Component {
public:
    std::string currentLargestDogGoal = "currentGoal";  ///< name of the shared number

private:
    void OnStart() override;
    void UpdateTextMesh(int value);

    Ref<engine::Text> textMesh_;
};

}  // namespace Scrumble
