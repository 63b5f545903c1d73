/*
 * Refits a rectangle at the start and on each frame with a scaling state, which can come from the
 * scrumble camera, and tells whether that state has the wanted id.
 */
#include "game/interface/CameraUIScaler.h"

#include "engine/objects/World.h"

namespace Scrumble {

void CameraUIScaler::UpdateState()
{
    if (getSettingsFromScrumbleCamera) {
        if (!scrumbleCam)
            scrumbleCam = engine::World::Current().Find<ScrumbleCamera>();
        // The state taken last stays in use while no camera is found.
        if (scrumbleCam)
            scalingState = scrumbleCam->ActiveState();
    }
    if (!scalingState)
        return;
    scalingState->ApplyTo(targetTransform ? targetTransform->Rect() : nullptr);
    if (!stateIDToMatch.empty())
        scalingState->StateID() == stateIDToMatch ? OnStateValid() : OnStateInvalid();
}

}  // namespace Scrumble
