#pragma once

#include <algorithm>
#include <limits>
#include <optional>

#include "engine/base/Math.h"
#include "engine/base/Time.h"

namespace engine {

/// Whoever presses again and again goes on for a moment when something else comes to lie below the finger or the
/// cursor. Those presses were meant for what was there, and may not choose, skip or close anything.
class StrayPresses {
public:
    /// What they are known by; times in seconds.
    struct Habit {
        double rhythm = 0;    ///< who presses again within this time goes on as before
        double reaction = 0;  ///< nobody has seen within this time what came, whenever he pressed last
        double longest = 0;   ///< until then, each of them begins the rhythm anew; who still presses then wants it
        float reach = std::numeric_limits<float>::infinity();  ///< in pixels: who presses farther away has looked
    };

    /// Something else has come just now.
    void Expect(const Habit& habit)
    {
        habit_ = habit;
        came_ = Time::Real();
        goesOn_ = pressed_;
    }
    /// The player looks around there: only the first moment still counts.
    void Forgive() { habit_.rhythm = 0; }

    /// Hears of every press, and tells whether it is a stray one. A button or a key is pressed at no place: it is meant
    /// for whatever is in front. A finger that taps twice comes down some millimetres beside its first tap.
    bool Take(std::optional<Vector2> place, bool isFinger = false)
    {
        constexpr float kBlur = 5;
        constexpr float kFar = std::numeric_limits<float>::infinity();
        const double now = Time::Real();
        const double earliest = now - Time::UnscaledDelta();  // it came in this frame, which may have been a long one
        const float way = !place ? 0 : place_ ? Distance(*place, *place_) : kFar;
        isStray_ = way <= habit_.reach * (isFinger ? kBlur : 1) &&
                   earliest < std::max(came_ + habit_.reaction, goesOn_ + habit_.rhythm);
        if (isStray_ && now < came_ + habit_.longest)
            goesOn_ = now;
        pressed_ = now;
        place_ = place;
        return isStray_;
    }
    bool LastWasStray() const { return isStray_; }

private:
    Habit habit_;
    double came_ = -1;
    double pressed_ = -1, goesOn_ = -1;  ///< the last press; the last one of those that count for the rhythm
    std::optional<Vector2> place_;       ///< of the last press
    bool isStray_ = false;
};

}  // namespace engine
