#pragma once

#include "engine/objects/SceneObject.h"
#include "engine/view/LineRenderer.h"
#include "game/Engine.h"

namespace Scrumble {

/// Lets the line of its object end where another one does.
class LineMatchLine final : public Component {
public:
    Ref<engine::LineRenderer> MatchLine;

protected:
    void OnFrame(float) override
    {
        auto* line = Object().Get<engine::LineRenderer>();
        if (line && MatchLine && !line->points.empty() && !MatchLine->points.empty())
            line->points.back() = MatchLine->points.back();
    }
};

}  // namespace Scrumble
