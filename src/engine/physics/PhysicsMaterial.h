#pragma once

namespace engine {

/// How a surface rubs and bounces. Of two that meet, friction is their geometric mean, and the bouncier one decides.
struct PhysicsMaterial {
    float friction = 0.4f;
    float bounciness = 0;

    bool operator==(const PhysicsMaterial&) const = default;
};

}  // namespace engine
