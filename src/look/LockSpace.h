#pragma once

#include "engine/base/Math.h"

namespace engine {
class SceneObject;
}

namespace Tamsel {

enum class LockSpace { Local = 0, World = 1, OffsetFromParent = 2, Fixed = 3 };

/// Places an object at an offset, seen from its parent or from the world; `Fixed` leaves it where it is.
void ModifyInSpace(engine::SceneObject& object, LockSpace space, engine::Vector3 offset);

}  // namespace Tamsel
