#pragma once

#include <vector>

#include "engine/objects/Component.h"

namespace Tamsel {

/// Swings objects around their own place, as wind does with trees.
class SimpleSway final : public engine::Component {
public:
    bool AffectAllChildren = true;  ///< its direct children, as they are when it is created, instead of those named
    std::vector<engine::Ref<engine::SceneObject>> swayingObjects;
    float swayAmount = 3;  ///< degrees to each side
    float speed = 0.6f;    ///< radians in a second
    bool randomOffsetPerObject = true;
    std::vector<float> offsets;  ///< how far each is ahead, in radians
    float timeElapsed = 0;

private:
    void OnCreate() override;
    void OnFrame(float seconds) override;
};

}  // namespace Tamsel
