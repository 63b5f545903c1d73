#pragma once

#include <concepts>
#include <functional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/objects/Tracked.h"
#include "engine/tasks/Task.h"
#include "engine/tweens/Ease.h"

namespace engine {

class SceneObject;
class World;

namespace detail {

struct Motion;

/// Anything that can be between two values.
struct TweenValue {
    double x = 0, y = 0, z = 0, w = 0;
};
template <class T>
requires std::is_arithmetic_v<T> TweenValue ToTweenValue(T v)
{
    return {double(v)};
}
inline TweenValue ToTweenValue(Vector2 v)
{
    return {v.x, v.y};
}
inline TweenValue ToTweenValue(Vector3 v)
{
    return {v.x, v.y, v.z};
}
inline TweenValue ToTweenValue(Color v)
{
    return {v.r, v.g, v.b, v.a};
}
template <class T>
T FromTweenValue(const TweenValue& v)
{
    if constexpr (std::is_integral_v<T>)
        return T(v.x < 0 ? v.x - 0.5 : v.x + 0.5);
    else if constexpr (std::is_floating_point_v<T>)
        return T(v.x);
    else if constexpr (std::is_same_v<T, Vector2>)
        return {float(v.x), float(v.y)};
    else if constexpr (std::is_same_v<T, Vector3>)
        return {float(v.x), float(v.y), float(v.z)};
    else
        return {float(v.x), float(v.y), float(v.z), float(v.w)};
}

}  // namespace detail

/// A change that takes time. This is a handle of it: cheap to copy, and it may be kept for longer than the change
/// lasts.
///
///     Tween::Scale(card, 1.2f, 0.15f).SetEase(Ease::OutBack).OnEnd([this] { ready_ = true; });
///     const Tween slide = Tween::Move(card, place, 0.3f);
///     co_await slide.Finished();
///
/// It starts from the value that it finds when its turn comes; only one of 0 s applies its value at once. It ends
/// without its end call when its target is gone, so calls may use the target, but nothing else that can go away.
class Tween {
public:
    Tween() = default;

    // -- Places. Rotations count in degrees and go as far as told: by -360 is a full turn.

    static Tween Move(SceneObject& object, Vector3 to, float seconds);
    static Tween LocalMove(SceneObject& object, Vector3 to, float seconds);
    /// Of an interface element; needs its rectangle.
    static Tween AnchoredMove(SceneObject& object, Vector2 to, float seconds);
    static Tween MoveX(SceneObject& object, float to, float seconds);
    static Tween MoveY(SceneObject& object, float to, float seconds);
    static Tween LocalMoveX(SceneObject& object, float to, float seconds);
    static Tween LocalMoveY(SceneObject& object, float to, float seconds);
    /// From where it is through all these points, smoothly and at an even pace.
    static Tween MoveAlong(SceneObject& object, std::vector<Vector3> points, float seconds);
    static Tween LocalMoveAlong(SceneObject& object, std::vector<Vector3> points, float seconds);
    /// Around z; the start counts as an angle from -180 to 180, so a card tilted by -5 gets upright the short way.
    static Tween Rotate(SceneObject& object, float toDegrees, float seconds);
    static Tween Rotate(SceneObject& object, Vector3 toDegrees, float seconds);
    static Tween RotateBy(SceneObject& object, float degrees, float seconds);
    static Tween RotateBy(SceneObject& object, Vector3 degrees, float seconds);
    static Tween Scale(SceneObject& object, Vector3 to, float seconds);
    static Tween Scale(SceneObject& object, float to, float seconds);

    // -- Blows, after which the object is back at its own place. Stop a running one with completion before the next.

    /// `vibrato` is the number of swings in a second, `elasticity` how far it swings back (0 to 1).
    static Tween PunchPosition(SceneObject& object, Vector3 punch, float seconds, int vibrato = 10,
                               float elasticity = 1);
    static Tween PunchRotation(SceneObject& object, Vector3 degrees, float seconds, int vibrato = 10,
                               float elasticity = 1);
    static Tween PunchScale(SceneObject& object, Vector3 punch, float seconds, int vibrato = 10, float elasticity = 1);
    static Tween ShakePosition(SceneObject& object, Vector3 strength, float seconds, int vibrato = 10);
    static Tween ShakeRotation(SceneObject& object, Vector3 degrees, float seconds, int vibrato = 10);

    // -- Anything else

    /// Numbers, vectors and colours: `set` is called with each value on the way, for as long as the target lives.
    template <class T, class Set>
    requires std::invocable<Set, T>
    static Tween Value(Tracked& target, T from, std::type_identity_t<T> to, float seconds, Set set)
    {
        return Start(
            target, seconds, [set](const detail::TweenValue& v) mutable { set(detail::FromTweenValue<T>(v)); },
            detail::ToTweenValue(from), detail::ToTweenValue(to));
    }

    // -- Settings, right after the start. Usually a tween runs once, on game time, with `Ease::OutQuad`.

    Tween& SetEase(Ease ease);
    Tween& SetDelay(float seconds);
    /// -1 goes on for ever. With `backAndForth` every second run goes backwards.
    Tween& SetLoops(int count, bool backAndForth = false);
    /// A number to stop a whole group by.
    Tween& SetId(int id);
    /// Runs on the player's clock, also while the game is paused.
    Tween& SetUnscaled(bool unscaled = true);
    /// A tween has one call of each kind.
    Tween& OnStart(std::function<void()> call);
    Tween& OnUpdate(std::function<void()> call);
    Tween& OnEnd(std::function<void()> call);

    // -- Life

    bool IsRunning() const;
    /// Ends it where it is, without its end call; or `complete`: at its end, with it.
    void Stop(bool complete = false) const;
    static void StopAll(const Tracked& target, bool complete = false);
    static void StopAll(int id, bool complete = false);
    /// Throws `Cancelled` if it is stopped without completion, or if its target goes.
    Task<void> Finished() const;

    /// Lets the tweens run in this world, and ends those that are left with it.
    static void AddTo(World& world);
    static int CountRunning();

protected:
    friend class Sequence;
    explicit Tween(detail::Motion* motion);
    static Tween Start(Tracked& target, float seconds, std::function<void(const detail::TweenValue&)> set,
                       detail::TweenValue from, detail::TweenValue to);
    detail::Motion* Living() const;

    detail::Motion* motion_ = nullptr;
    unsigned serial_ = 0;
};

/// Several tweens, pauses and calls on one line of time. It is a tween itself, and ends with its target.
///
///     Sequence flip(card);
///     flip.Append(Tween::Rotate(card, {0, 90, 0}, 0.1f)).AppendCall([this] { ShowFace(); });
///     flip.Append(Tween::Rotate(card, {0, 0, 0}, 0.1f));
class Sequence : public Tween {
public:
    explicit Sequence(Tracked& target);

    /// After everything so far.
    Sequence& Append(Tween tween);
    /// Together with what was appended last.
    Sequence& Join(Tween tween);
    Sequence& Insert(float atSeconds, Tween tween);
    Sequence& AppendPause(float seconds);
    Sequence& AppendCall(std::function<void()> call);
    Sequence& InsertCall(float atSeconds, std::function<void()> call);

private:
    Sequence& Add(double at, Tween* tween, std::function<void()> call);
};

}  // namespace engine
