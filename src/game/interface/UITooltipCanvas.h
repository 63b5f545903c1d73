#pragma once

#include "engine/objects/Component.h"

namespace Scrumble {

/// Explains what the pointer is over.
class UITooltipCanvas : public engine::Component {
public:
    virtual void Clear() {}
    virtual void SetCanvasState(bool enabled) { SetEnabled(enabled); }
};

}  // namespace Scrumble
