#pragma once

#include "game/interface/PointerScheme.h"

namespace engine {
struct Touch;
}

namespace Scrumble {

/// The game in the hand of the player: one finger is the pointer, and the mouse stands in for it. The wheel
/// scrolls, Escape goes back.
class TouchInputModule : public PointerScheme {
public:
    void Process() override;
    engine::PointerEvent* PointerData() override { return &Record(); }
    bool AnyButtonDown() const override;
    bool ClickIsDown() const override { return AnyButtonDown(); }
    bool AnyButtonPressed() const override;
    void SetWorldPosition(Vector2, bool) override {}
    void SetScreenPosition(Vector2) override {}
    void ClearInput() override;
    void DropSelectedObject();

    void Activate() override;
    void Deactivate() override;

protected:
    std::int64_t finger_ = 0;

private:
    engine::PointerEvent& Record();
    const engine::Touch* PointingTouch() const;  ///< null while all fingers rest

    engine::PointerEvent parked_;  ///< until there is a first touch
};

}  // namespace Scrumble
