#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace engine {
class Text;
}

namespace Scrumble {

/// The rays around a new dog, and the points that it brought.
class MergeStar final : public Component {
public:
    // Set by the template.
    Ref<SceneObject> rays;    ///< drawn for a dog of one world unit
    Ref<SceneObject> number;  ///< is moved above the dog
    Ref<engine::Text> text;

    /// Around a dog of that size; no points are not shown.
    void Fit(float diameter, int points);

private:
    /// There, or above the numbers of other merges that would be covered.
    Vector3 FreePlace(Vector3 place) const;
};

}  // namespace Scrumble
