#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Tamsel {
class IInputTarget;
}

namespace Scrumble {

/// Shows an object while something has the focus of a gamepad, and can lay it over that.
class UIShowInputHighlight final : public Component {
public:
    Ref<Component> target;
    std::vector<Ref<Component>> targetList;  ///< with any in it, only these count
    Ref<SceneObject> highlighter;
    bool snapToTargetTransform = false;

    void UpdateHighlighter();

private:
    void OnFrame(float) override { UpdateHighlighter(); }
    const Tamsel::IInputTarget* FindFocused() const;
};

}  // namespace Scrumble
