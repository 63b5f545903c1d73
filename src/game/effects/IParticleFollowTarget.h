#pragma once

#include "game/Engine.h"

namespace Scrumble {

/// Something that particles can follow.
class IParticleFollowTarget {
public:
    virtual ~IParticleFollowTarget() = default;
    virtual Vector3 ParticleFollowPosition() const = 0;
    virtual Quaternion ParticleFollowRotation() const = 0;
};

}  // namespace Scrumble
