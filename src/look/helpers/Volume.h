#pragma once

#include "engine/base/Math.h"
#include "engine/objects/Component.h"
#include "foundation/ILevelObject.h"

namespace engine {
class Collider;
}

namespace Tamsel {

/// A place within the outline of a collider, found by chance; its middle after so many misses.
engine::Vector2 RandomBoundsPoint(const engine::Collider& collider, int maxAttempts);

/// An area to draw places from.
class Volume final : public engine::Component, public ILevelObject {
public:
    engine::Ref<engine::Collider> bounds;  ///< when unset, the first one on its object or below

    engine::Vector3 GetPositionInVolume() const;
    void SetActive(std::optional<bool> active) override;
    void SetLevelLayer(int) override {}

private:
    void OnCreate() override;
};

}  // namespace Tamsel
