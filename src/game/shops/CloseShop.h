#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// The button that ends a visit: the panel fades out, and then the shop closes.
class CloseShop final : public engine::Component {
public:
    Ref<SceneObject> fadingOut;  ///< with a canvas group; none: it closes at once

    void _CloseShop();
    void CallForUnload();
};

}  // namespace Scrumble
