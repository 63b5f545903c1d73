#pragma once

#include <memory>

#include "engine/objects/Component.h"
#include "foundation/references/RefValue.h"

namespace Scrumble {

/// Lets a button or an animation send an event that is shared as an asset.
class InvokeSharedEvent final : public engine::Component {
public:
    std::shared_ptr<Tamsel::RefObjectEvent> Event;

    void InvokeEvent()
    {
        if (Event)
            Event->SendEvent();
    }
};

}  // namespace Scrumble
