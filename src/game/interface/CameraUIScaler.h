#pragma once

#include "game/interface/ScrumbleCamera.h"

namespace Scrumble {

/// Keeps an interface rectangle fitted to the screen as the camera is.
class CameraUIScaler : public Component {
public:
    Ref<SceneObject> targetTransform;
    std::shared_ptr<ScrumbleCamera::IScrumbleCameraState> scalingState;
    bool getSettingsFromScrumbleCamera = false;
    Ref<ScrumbleCamera> scrumbleCam;
    std::string stateIDToMatch;
    Event<> OnStateValid, OnStateInvalid;  ///< each frame, when an id is to be matched

    void UpdateState();

protected:
    void OnStart() override { UpdateState(); }
    void OnFrame(float) override { UpdateState(); }
};

}  // namespace Scrumble
