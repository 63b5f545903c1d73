#pragma once

#include "engine/base/Time.h"
#include "engine/interface/Layout.h"
#include "engine/objects/SceneObject.h"
#include "game/Engine.h"

namespace Scrumble {

/// Fits its object to its content once more, one frame after it appeared: texts may have come in between.
class UIFitterUtility final : public Component {
public:
    void RefitNextFrame()
    {
        CallAfter(engine::Time::Delta(), [this] { RefitContent(); });
    }
    void RefitContent() { engine::Layout::Rebuild(Object()); }

protected:
    void OnEnable() override { RefitNextFrame(); }
};

}  // namespace Scrumble
