/*
 * Takes the camera from the input manager, and gives null while there is none.
 */
#include "game/interface/PointerScheme.h"

#include "game/interface/InputManager.h"

namespace Scrumble {

engine::Camera* PointerScheme::Camera() const
{
    const InputManager* input = InputManager::Instance();
    return input ? input->InputCamera() : nullptr;
}

}  // namespace Scrumble
