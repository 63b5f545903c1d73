#pragma once

#include <string>
#include <vector>

#include "engine/physics/Space.h"

namespace Tamsel {

/// Pulls bodies towards a point while they are within its collider: the sister of `RadialVacuum` in three dimensions.
class AttractVolume final : public engine::Component {
public:
    enum class AttractSetting { Others = 0, Self = 1 };

    AttractSetting AttractTarget = AttractSetting::Others;  ///< `Self` pulls nothing
    engine::Ref<engine::SceneObject> attractTransform;      ///< where to
    float vacuumPower = 10;
    bool floored = false;          ///< pulls in x and y only
    bool powerFromTarget = false;  ///< weaker with the distance to the point, not to the middle of the collider
    bool constantPower = false;    ///< as strong everywhere
    std::vector<std::string> targetTags;

private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void Take(engine::SpaceCollider& other);
    void LetGo(engine::SpaceCollider& other);
    engine::SpaceBody* BodyOf(const engine::SpaceCollider& other) const;

    std::vector<engine::Ref<engine::SpaceBody>> others_;
    engine::Ref<engine::SpaceCollider> collider_;
};

}  // namespace Tamsel
