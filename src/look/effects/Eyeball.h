#pragma once

#include "engine/objects/Component.h"
#include "foundation/references/SerInt.h"
#include "foundation/targeting/Targeting.h"

namespace Tamsel {

/// An eye whose pupil looks at something.
class Eyeball final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> pupil, eyeCenterPoint, targetTransform;
    SerInt<ITargetingBehaviour> targetingBehaviour;  ///< decides by itself what to look at
    float eyeRadius = 0;

private:
    void OnFrame(float seconds) override;
};

}  // namespace Tamsel
