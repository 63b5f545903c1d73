#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "engine/devices/Devices.h"
#include "engine/devices/InputActions.h"
#include "game/Engine.h"

namespace Scrumble {

/// A mouse that a gamepad moves. It glides, and never leaves the screen. The button that confirms is its left one.
class DigiCursorInput final : public engine::PointerSource {
public:
    DigiCursorInput(const engine::Devices& devices, engine::InputActions& actions);

    static constexpr float kGlide = 4;  ///< times the speed of the sticks

    float moveSpeed = 1000;  ///< canvas units per second
    float sensitivity = 1;
    bool scrollsWithLeftStick = false;

    /// No push takes the cursor further from a place.
    struct Leash {
        Vector2 place;
        float length;  ///< pixels

        Vector2 Hold(Vector2 position) const;
    };
    std::optional<Leash> leash;

    Vector2 Position() const { return touch_.position; }
    void JumpTo(Vector2 position);
    void GlideTo(Vector2 position);
    void Arrive() { JumpTo(intended_.value_or(touch_.position)); }
    /// One frame: `move` is how far the sticks are pushed. Without `presses` it only hovers.
    void Update(Vector2 move, bool presses);

    engine::InputAction& Action(std::string_view name) const;

    std::span<const engine::Touch> Touches() const override { return {&touch_, 1}; }
    Vector2 MousePosition() const override { return touch_.position; }
    Vector2 Wheel() const override;

private:
    engine::InputActions& actions_;
    engine::Touch touch_;
    std::optional<Vector2> intended_;
};

}  // namespace Scrumble
