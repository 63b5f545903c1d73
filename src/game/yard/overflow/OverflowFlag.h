#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/tweens/Tween.h"
#include "game/Engine.h"

namespace engine {
class Text;
}

namespace Scrumble {

/// The flag that slides in when the yard is too full, with the seconds that are left.
class OverflowFlag final : public Component {
public:
    static constexpr float FlagAnimationTime = 0.2f;

    Ref<engine::Text> text;
    Ref<SceneObject> flagTransform;
    Ref<SceneObject> hiddenPosition, showPosition;

    void UpdateFlag(bool active, float time);
    const std::string& FlagText() const { return flagText_; }

protected:
    void OnStart() override;

private:
    engine::Tween move_;
    bool active_ = false;
    std::string flagText_;
};

}  // namespace Scrumble
