#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// The dashes of the line run while the yard is too full. The calm line of the garden makes room for them.
class RunningLine final : public Component {
public:
    float speed = 1.2f;

protected:
    void OnEnable() override;
    void OnFrame(float seconds) override;
    void OnDisable() override;

private:
    Ref<SceneObject> calmLine_;
};

}  // namespace Scrumble
