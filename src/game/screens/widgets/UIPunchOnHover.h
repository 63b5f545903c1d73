#pragma once

#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Grows, lifts and wobbles its object while the pointer is over it.
class UIPunchOnHover final : public Component, public engine::IPointerEnter, public engine::IPointerExit {
public:
    float sizeIncrease = 1.1f;
    float seconds = 0.1f;
    float liftHeight = 0.1f;
    Ref<engine::Image> shadow;  ///< falls as far as the object rises

    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;

protected:
    void OnStart() override;

private:
    Vector3 ownScale_{1, 1, 1}, ownPosition_;
};

}  // namespace Scrumble
