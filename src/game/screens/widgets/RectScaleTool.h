#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Fits a rectangle of the interface to the screen the way the camera stands.
class RectScaleTool final : public Component {
public:
    Ref<SceneObject> targetRect;
    float referenceWidth = 1920, referenceHeight = 1080;

    /// Without a camera: all of a screen that is narrower than the reference, the middle of a wider one.
    void UpdateAspect();

protected:
    void OnEnable() override { Follow(); }
    void OnFrame(float) override { Follow(); }

private:
    void Follow();
};

}  // namespace Scrumble
