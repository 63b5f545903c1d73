#pragma once

#include <optional>
#include <vector>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Shows a marker on what has the focus of a gamepad. A finger needs none.
class UIShowInputHighlight final : public Component {
public:
    // Without any target it marks every button and slider, as long as no cursor points at them.
    Ref<Component> target;
    std::vector<Ref<Component>> targetList;  ///< instead of the one above
    Ref<SceneObject> highlighter;
    bool snapToTargetTransform = false;  ///< the marker goes where the focus is

    void UpdateHighlighter();

protected:
    void OnFrame(float) override { UpdateHighlighter(); }

private:
    std::optional<Vector3> FindFocus() const;
};

}  // namespace Scrumble
