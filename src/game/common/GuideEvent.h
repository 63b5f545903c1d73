#pragma once

#include <string>
#include <vector>

#include "engine/tasks/Task.h"
#include "foundation/Events.h"

namespace Scrumble {

/// A tip of the guide. It has none to give yet, so nobody waits for one.
class GuideEvent {
public:
    /// Ends once the tip was heard; at once, with EventAborted, if there is nothing to say.
    static engine::Task<Tamsel::ListenerResponse> TryPost(std::string id, std::vector<std::string> highlightedEntities)
    {
        co_return Tamsel::ListenerResponse::EventAborted;
    }
};

}  // namespace Scrumble
