#pragma once

#include <cmath>
#include <functional>
#include <limits>
#include <optional>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/base/Time.h"
#include "engine/tweens/Tween.h"

/// What runs behind the handles of `Tween.h`.
namespace engine::detail {

enum class Shape { Straight, Punch, Shake, Path };

/// A running tween or sequence. They are kept and used again, so that handles can ask whether they still mean them.
struct Motion {
    struct Item {
        double at = 0;
        Motion* tween = nullptr;  ///< or else a call
        std::function<void()> call;
    };

    unsigned serial = 1;
    bool alive = false;
    bool inSequence = false;
    bool begun = false;    ///< has its start value
    bool started = false;  ///< had its start call
    bool done = false;     ///< in a sequence: is at its end
    bool busy = false;
    bool completeAsked = false;

    Ref<Tracked> target;
    int id = 0;
    double seconds = 0, delay = 0;
    double elapsed = 0, clock = 0;
    int loops = 1;
    bool backAndForth = false;
    bool unscaled = false;
    Ease ease = Ease::OutQuad;

    Shape shape = Shape::Straight;
    std::function<TweenValue()> get;  ///< none: `from` was given
    std::function<void(const TweenValue&)> set;
    TweenValue from, to;
    bool relative = false;  ///< `to` counts from the start value
    int swings = 0;
    float elasticity = 1;
    unsigned seed = 0;
    std::vector<Vector3> points;
    Spline path;

    std::vector<Item> items;  ///< of a sequence, in order of time
    bool isSequence = false;
    double lastStart = 0;  ///< of what was appended last
    double position = -1;  ///< on the line of time; -1 before the calls at its very start
    int cycle = 0;

    std::function<void()> onStart, onUpdate, onEnd;
    std::optional<Completion<void>> finished;

    double Length() const
    {
        return loops < 0 && seconds > 0 ? std::numeric_limits<double>::infinity() : delay + seconds * std::abs(loops);
    }
    double Clock() const { return unscaled ? Time::Real() : Time::Now(); }
};

/// A new one, which runs from now on.
Motion& Take(Tracked& target, float seconds);
/// One of 0 s shows its end value at once.
void ApplyIfInstant(Motion& motion);
/// Back to before its start, as if it had never run.
void Rewind(Motion& motion);
void End(Motion& motion, bool completed);
/// Plays it to its end at once.
void Complete(Motion& motion);
void StopWhere(bool complete, const std::function<bool(const Motion&)>& matches);
/// Moves all of them on by a frame.
void UpdateMotions();
/// Those in a sequence count as one with it.
int CountMotions();

}  // namespace engine::detail
