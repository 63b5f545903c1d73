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
    Vector2 point;             ///< the first point of contact
    Vector2 normal;            ///< away from the other one
    Vector2 relativeVelocity;  ///< of the other one seen from here, before the collision changed it

    /// What was met: the object of the other collider's body, or of the collider if it has none.
    SceneObject& Object() const;
    Rigidbody* Body() const;  ///< null for scenery
};

}  // namespace engine
