#pragma once

#include <algorithm>

#include "engine/base/Time.h"

namespace Scrumble {

/// Whoever plays card after card goes on pressing for a moment when something else comes to the front. Those presses
/// were meant for a card, and may not choose, skip or close anything.
class StrayPresses {
public:
    /// Something has come to the front. If the player didn't ask for it, whoever goes on in the same rhythm hasn't
    /// looked yet: each press begins the wait anew, but not for ever.
    void Expect(bool unasked)
    {
        isUnasked_ = unasked;
        came_ = engine::Time::Real();
        until_ = came_ + kReaction;
        if (unasked)
            until_ = std::max(until_, pressed_ + kRhythm);
    }
    /// Any press, whether it counts or not.
    void Note()
    {
        pressed_ = engine::Time::Real();
        if (IgnoreCancel() && pressed_ < came_ + kLongest)
            until_ = pressed_ + kRhythm;
    }
    /// The player looks around there: only the first moment still counts.
    void Forgive() { isUnasked_ = false; }
    void Forget() { until_ = 0; }

    bool IgnoreConfirm() const { return engine::Time::Real() < until_; }
    /// The way back only waits where something would be lost by it.
    bool IgnoreCancel() const { return isUnasked_ && IgnoreConfirm(); }

private:
    static constexpr double kReaction = 0.8;  ///< a bit more than it takes to pick up and drop the next card
    static constexpr double kRhythm = 1.2;    ///< who presses again within this time goes on as before
    static constexpr double kLongest = 3;     ///< who still presses then wants it

    double came_ = 0, until_ = 0, pressed_ = -kRhythm;
    bool isUnasked_ = false;
};

}  // namespace Scrumble
