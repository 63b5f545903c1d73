#pragma once

#include <algorithm>

#include "engine/view/Screen.h"
#include "game/interface/ScrumbleCamera.h"

namespace Scrumble {

/// Shows more above and below on a narrow screen, so that the sides stay in the picture.
class OrthoScaler final : public Component {
public:
    Ref<ScrumbleCamera> targetCamera;
    float referenceOrthoSize = 5.53f;
    float referenceAspect = 16.0f / 9;

protected:
    void OnFrame(float) override
    {
        if (targetCamera)
            targetCamera->SetOrthoSize(referenceOrthoSize * std::max(1.0f, referenceAspect / engine::Screen::Aspect()));
    }
};

}  // namespace Scrumble
