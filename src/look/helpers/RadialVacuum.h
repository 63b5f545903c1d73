#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

namespace engine {
class CircleCollider;
class Rigidbody;
}  // namespace engine

namespace Tamsel {

/// Pulls bodies within its circle towards a point, the harder the nearer they are.
class RadialVacuum final : public engine::Component {
public:
    enum class VacuumSetting { Others = 0, Self = 1 };

    VacuumSetting VacuumTarget = VacuumSetting::Self;
    engine::Ref<engine::SceneObject> vacuumTransform;  ///< where to
    float vacuumPower = 10;
    std::vector<std::string> targetTags;  ///< of the objects that it pulls

private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
    engine::Rigidbody* BodyOf(engine::Collider& other) const;

    std::vector<engine::Ref<engine::Rigidbody>> others_;
    engine::Ref<engine::CircleCollider> collider_;
};

}  // namespace Tamsel
