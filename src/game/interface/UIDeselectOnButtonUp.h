#pragma once

#include "engine/interface/PointerEvent.h"
#include "engine/objects/Component.h"

namespace Scrumble {

/// Lets go of the selection together with the finger.
class UIDeselectOnButtonUp : public engine::Component, public engine::IPointerUp {
public:
    void OnPointerUp(engine::PointerEvent& event) override;
};

}  // namespace Scrumble
