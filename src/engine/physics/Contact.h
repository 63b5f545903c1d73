#pragma once

#include "engine/base/Math.h"

namespace engine {

class Collider;
class Rigidbody;
class SceneObject;

/// Two solid colliders that touch, as one of them sees it. Good for the length of the call.
struct Contact {
    Collider& self;
    Collider& other;
    SceneObject& object;       ///< that of the other one's body, or its own if it has none
    Rigidbody* body;           ///< of the other one; null for scenery
    Vector2 point;             ///< the first point of contact
    Vector2 normal;            ///< away from the other one
    Vector2 relativeVelocity;  ///< of the other one seen from here, before the collision changed it
};

}  // namespace engine
