#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Tamsel {
class IInputTarget;
}

namespace Scrumble {

/// Shows a marker on whatever has the focus of a gamepad. A finger needs none.
class UIShowInputHighlight final : public Component {
public:
    Ref<Component> target;
    std::vector<Ref<Component>> targetList;  ///< instead of the one above
    Ref<SceneObject> highlighter;
    bool snapToTargetTransform = false;  ///< the marker goes where the focus is

    void UpdateHighlighter();

protected:
    void OnFrame(float) override { UpdateHighlighter(); }

private:
    Tamsel::IInputTarget* FindFocused() const;
};

}  // namespace Scrumble
