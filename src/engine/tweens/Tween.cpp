/*
 * Starts tweens and sequences, and gives out handles to change, await or stop them. A factory
 * takes a Motion for the target and fills in how to read and write the value and where it should
 * end; the Motion is then moved on by UpdateMotions, which AddTo makes a system of the world.
 * Handles hold a pointer and a serial, and settings go through Living(), so they do nothing once
 * the Motion has ended or been used again. A Sequence is a Motion too, whose items are other
 * Motions and calls sorted by time, and it has to be filled before it starts.
 */
#include "engine/tweens/Tween.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/tweens/Motion.h"

namespace engine {

using detail::ApplyIfInstant;
using detail::Complete;
using detail::End;
using detail::Motion;
using detail::Rewind;
using detail::Shape;
using detail::StopWhere;
using detail::Take;
using detail::TweenValue;

// Remembers the serial as it is now, so the handle means this use of the Motion and no later one.
Tween::Tween(Motion* motion) : motion_(motion), serial_(motion->serial) {}

// Motions are used again, so the pointer alone proves nothing: a handle that kept serial 3 gets
// null from a Motion that now has serial 4. A default handle gets null as well.
Motion* Tween::Living() const
{
    return motion_ && motion_->serial == serial_ && motion_->alive ? motion_ : nullptr;
}

Tween Tween::Start(Tracked& target, float seconds, std::function<void(const TweenValue&)> set, TweenValue from,
                   TweenValue to)
{
    Motion& m = Take(target, seconds);
    // Made before ApplyIfInstant, which for 0 s shows the end value through the caller's `set`, so
    // the serial is the one that Take gave.
    const Tween tween(&m);
    m.set = std::move(set);
    // `get` stays empty here, which marks the start value as given instead of read from the
    // object.
    m.from = from;
    m.to = to;
    ApplyIfInstant(m);
    return tween;
}

// ---------------------------------------------------------------------------------------------------------- places

namespace {

enum class Space { World, Local, Anchored };

Vector3 Place(const SceneObject& object, Space space)
{
    if (space == Space::World)
        return object.Position();
    // Without a rectangle, Anchored means the local position. SetPlace falls back in the same way,
    // so what is read and what is written stay the same quantity.
    return space == Space::Anchored && object.Rect() ? object.Rect()->AnchoredPosition() : object.LocalPosition();
}

void SetPlace(SceneObject& object, Space space, Vector3 place)
{
    if (space == Space::World)
        object.SetPosition(place);
    else if (space == Space::Anchored && object.Rect())
        object.Rect()->SetAnchoredPosition(place.XY());
    else
        object.SetLocalPosition(place);
}

/// Counted from -180 to 180.
Vector3 LocalAngles(const SceneObject& object)
{
    // An angle of 350 becomes -10, so a turn to 0 covers 10 degrees and not 350.
    const Vector3 angles = object.LocalRotation().EulerAngles();
    return {DeltaAngle(0, angles.x), DeltaAngle(0, angles.y), DeltaAngle(0, angles.z)};
}

struct Access {
    std::function<TweenValue()> get;
    std::function<void(const TweenValue&)> set;
};

// The objects below are the targets, so the functions aren't called once they have gone.

Access ToPlace(SceneObject& object, Space space)
{
    return {[o = &object, space] { return detail::ToTweenValue(Place(*o, space)); },
            [o = &object, space](const TweenValue& v) { SetPlace(*o, space, detail::FromTweenValue<Vector3>(v)); }};
}

/// One axis of a place: the others stay free for other tweens.
template <float Vector3::*axis>
Access ToAxis(SceneObject& object, Space space)
{
    return {[o = &object, space] { return TweenValue{Place(*o, space).*axis}; },
            [o = &object, space](const TweenValue& v) {
                // The place is read anew for each value. A MoveX thus keeps the y that a MoveY has
                // written in the meantime; a place remembered from the start would undo it.
                Vector3 place = Place(*o, space);
                place.*axis = float(v.x);
                SetPlace(*o, space, place);
            }};
}

// The three angles are tweened as plain numbers and made into a rotation only when written. That
// lets a turn by -360 go all the way round, where two equal rotations would have nothing between
// them.
Access ToRotation(SceneObject& object)
{
    return {[o = &object] { return detail::ToTweenValue(LocalAngles(*o)); },
            [o = &object](const TweenValue& v) {
                o->SetLocalRotation(Quaternion::Euler(detail::FromTweenValue<Vector3>(v)));
            }};
}

Access ToScale(SceneObject& object)
{
    return {[o = &object] { return detail::ToTweenValue(o->LocalScale()); },
            [o = &object](const TweenValue& v) { o->SetLocalScale(detail::FromTweenValue<Vector3>(v)); }};
}

// Shared by the tweens that head for an end value. `get` is only stored, so the start value can be
// read when the tween's turn comes. ApplyIfInstant has to come last, as it needs the setter, `to`
// and `relative` for a tween of 0 s.
Motion& Change(SceneObject& object, Access access, TweenValue to, float seconds, bool relative = false)
{
    Motion& m = Take(object, seconds);
    m.get = std::move(access.get);
    m.set = std::move(access.set);
    m.to = to;
    m.relative = relative;
    ApplyIfInstant(m);
    return m;
}

// Shared by punches and shakes. Here `to` holds the strength of the blow and not a destination,
// and there is no ApplyIfInstant, since a blow leaves the object at its own place anyway.
Motion& Blow(SceneObject& object, Access access, Vector3 strength, float seconds, int vibrato, Shape shape)
{
    Motion& m = Take(object, seconds);
    m.get = std::move(access.get);
    m.set = std::move(access.set);
    m.to = detail::ToTweenValue(strength);
    m.shape = shape;
    m.ease = Ease::Linear;
    // Swings in a second become swings in all: 10 for 0.5 s gives 5, while 10 for 0.1 s gives 1,
    // which is raised to 2.
    m.swings = std::max(2, int(std::lround(float(vibrato) * seconds)));
    return m;
}

Motion& Punch(SceneObject& object, Access access, Vector3 strength, float seconds, int vibrato, float elasticity)
{
    Motion& m = Blow(object, std::move(access), strength, seconds, vibrato, Shape::Punch);
    m.elasticity = Clamp01(elasticity);
    return m;
}

Motion& Shake(SceneObject& object, Access access, Vector3 strength, float seconds, int vibrato)
{
    Motion& m = Blow(object, std::move(access), strength, seconds, vibrato, Shape::Shake);
    // Kept in the Motion, so one shake has one seed for its whole run, while another shake draws
    // its own.
    m.seed = unsigned(Sparkle::RandomInt(0, 1 << 30));
    return m;
}

Motion& Along(SceneObject& object, Space space, std::vector<Vector3> points, float seconds)
{
    Motion& m = Take(object, seconds);
    Access access = ToPlace(object, space);
    m.get = std::move(access.get);
    m.set = std::move(access.set);
    m.points = std::move(points);
    // Has to be set before ApplyIfInstant: a Motion is Straight by default and would head for
    // `to`, which isn't filled in here.
    m.shape = Shape::Path;
    ApplyIfInstant(m);
    return m;
}

}  // namespace

Tween Tween::Move(SceneObject& object, Vector3 to, float seconds)
{
    return Tween(&Change(object, ToPlace(object, Space::World), detail::ToTweenValue(to), seconds));
}
Tween Tween::LocalMove(SceneObject& object, Vector3 to, float seconds)
{
    return Tween(&Change(object, ToPlace(object, Space::Local), detail::ToTweenValue(to), seconds));
}
// The end value has no z, but a rectangle takes only x and y from SetPlace.
Tween Tween::AnchoredMove(SceneObject& object, Vector2 to, float seconds)
{
    return Tween(&Change(object, ToPlace(object, Space::Anchored), detail::ToTweenValue(to), seconds));
}
Tween Tween::MoveX(SceneObject& object, float to, float seconds)
{
    return Tween(&Change(object, ToAxis<&Vector3::x>(object, Space::World), detail::ToTweenValue(to), seconds));
}
// The height travels in the x of the TweenValue: ToAxis carries its single number there, whichever
// axis it writes.
Tween Tween::MoveY(SceneObject& object, float to, float seconds)
{
    return Tween(&Change(object, ToAxis<&Vector3::y>(object, Space::World), detail::ToTweenValue(to), seconds));
}
Tween Tween::LocalMoveX(SceneObject& object, float to, float seconds)
{
    return Tween(&Change(object, ToAxis<&Vector3::x>(object, Space::Local), detail::ToTweenValue(to), seconds));
}
Tween Tween::LocalMoveY(SceneObject& object, float to, float seconds)
{
    return Tween(&Change(object, ToAxis<&Vector3::y>(object, Space::Local), detail::ToTweenValue(to), seconds));
}
Tween Tween::MoveAlong(SceneObject& object, std::vector<Vector3> points, float seconds)
{
    return Tween(&Along(object, Space::World, std::move(points), seconds));
}
Tween Tween::LocalMoveAlong(SceneObject& object, std::vector<Vector3> points, float seconds)
{
    return Tween(&Along(object, Space::Local, std::move(points), seconds));
}
Tween Tween::Rotate(SceneObject& object, float toDegrees, float seconds)
{
    return Rotate(object, Vector3(0, 0, toDegrees), seconds);
}
Tween Tween::RotateBy(SceneObject& object, float degrees, float seconds)
{
    return RotateBy(object, Vector3(0, 0, degrees), seconds);
}
Tween Tween::Rotate(SceneObject& object, Vector3 toDegrees, float seconds)
{
    return Tween(&Change(object, ToRotation(object), detail::ToTweenValue(toDegrees), seconds));
}
// The last argument makes `to` count from the start value: by 90 from a tilt of 10 ends at 100.
Tween Tween::RotateBy(SceneObject& object, Vector3 degrees, float seconds)
{
    return Tween(&Change(object, ToRotation(object), detail::ToTweenValue(degrees), seconds, true));
}
Tween Tween::Scale(SceneObject& object, Vector3 to, float seconds)
{
    return Tween(&Change(object, ToScale(object), detail::ToTweenValue(to), seconds));
}
Tween Tween::Scale(SceneObject& object, float to, float seconds)
{
    return Scale(object, Vector3(to, to, to), seconds);
}
// Works on the local position, so the object still follows a parent that moves during the blow.
Tween Tween::PunchPosition(SceneObject& object, Vector3 punch, float seconds, int vibrato, float elasticity)
{
    return Tween(&Punch(object, ToPlace(object, Space::Local), punch, seconds, vibrato, elasticity));
}
Tween Tween::ShakePosition(SceneObject& object, Vector3 strength, float seconds, int vibrato)
{
    return Tween(&Shake(object, ToPlace(object, Space::Local), strength, seconds, vibrato));
}
Tween Tween::PunchRotation(SceneObject& object, Vector3 punch, float seconds, int vibrato, float elasticity)
{
    return Tween(&Punch(object, ToRotation(object), punch, seconds, vibrato, elasticity));
}
Tween Tween::ShakeRotation(SceneObject& object, Vector3 strength, float seconds, int vibrato)
{
    return Tween(&Shake(object, ToRotation(object), strength, seconds, vibrato));
}
Tween Tween::PunchScale(SceneObject& object, Vector3 punch, float seconds, int vibrato, float elasticity)
{
    return Tween(&Punch(object, ToScale(object), punch, seconds, vibrato, elasticity));
}

// -------------------------------------------------------------------------------------------------------- settings

Tween& Tween::SetEase(Ease ease)
{
    if (Motion* m = Living())
        m->ease = ease;
    return *this;
}

Tween& Tween::SetDelay(float seconds)
{
    Motion* m = Living();
    if (!m)
        return *this;
    m->delay = std::max(seconds, 0.0f);
    if (m->begun && !m->started) {
        // One of 0 s was applied at once, but is to wait after all.
        Rewind(*m);
        // Without this it would keep the start value it took at once, and miss what changes during
        // the delay.
        m->begun = false;
    }
    return *this;
}

Tween& Tween::SetLoops(int count, bool backAndForth)
{
    if (Motion* m = Living()) {
        // Any negative count becomes -1, for ever, and 0 becomes 1, so a tween runs at least once.
        m->loops = count < 0 ? -1 : std::max(count, 1);
        m->backAndForth = backAndForth;
    }
    return *this;
}

Tween& Tween::SetId(int id)
{
    if (Motion* m = Living())
        m->id = id;
    return *this;
}

Tween& Tween::SetUnscaled(bool unscaled)
{
    if (Motion* m = Living()) {
        m->unscaled = unscaled;
        // The old reading came from the other clock, and the gap between the two must not count as
        // time passed. `unscaled` is set first because Clock() chooses by it.
        m->clock = m->Clock();
    }
    return *this;
}

Tween& Tween::OnStart(std::function<void()> call)
{
    if (Motion* m = Living())
        m->onStart = std::move(call);
    return *this;
}
Tween& Tween::OnUpdate(std::function<void()> call)
{
    if (Motion* m = Living())
        m->onUpdate = std::move(call);
    return *this;
}
Tween& Tween::OnEnd(std::function<void()> call)
{
    if (Motion* m = Living())
        m->onEnd = std::move(call);
    return *this;
}

// ------------------------------------------------------------------------------------------------------------ life

bool Tween::IsRunning() const
{
    // A tween in a sequence can be at its end and still alive, as the sequence may need it again;
    // it doesn't count as running then.
    const Motion* m = Living();
    return m && !m->done;
}

void Tween::Stop(bool complete) const
{
    if (Motion* m = Living())
        complete ? Complete(*m) : End(*m, false);
}
void Tween::StopAll(const Tracked& target, bool complete)
{
    const int id = target.Id();
    StopWhere(complete, [id](const Motion& m) { return m.target.Id() == id; });
}
// 0 is the default id, so stopping 0 also matches tweens that were given none.
void Tween::StopAll(int id, bool complete)
{
    StopWhere(complete, [id](const Motion& m) { return m.id == id; });
}

// A tween that is already over gives an empty task. Otherwise the first caller creates the
// completion, and later ones get their task from the same one.
Task<void> Tween::Finished() const
{
    Motion* m = Living();
    if (!m || m->done)
        return {};
    if (!m->finished)
        m->finished.emplace();
    return m->finished->GetTask();
}

void Tween::AddTo(World& world)
{
    world.AddSystem(Phase::Tweens, detail::UpdateMotions);
    // The test accepts every Motion, whatever its target, so nothing outlives the closing. They
    // end without their end calls, and UpdateMotions runs once more after that.
    world.onClosed.Add([] {
        StopWhere(false, [](const Motion&) { return true; });
        detail::UpdateMotions();
    });
}

int Tween::CountRunning()
{
    return detail::CountMotions();
}

// ------------------------------------------------------------------------------------------------------- sequences

Sequence::Sequence(Tracked& target) : Tween(&Take(target, 0))
{
    // Taken with 0 s, as Add and AppendPause make it longer. ApplyIfInstant isn't called, since
    // there is nothing to show yet.
    motion_->isSequence = true;
}

// Puts a tween or a call on the line of time. A tween of 0.5 s appended first lies at 0; one of
// 0.8 s joined to it also lies at 0 and makes the length 0.8, where the next Append begins.
Sequence& Sequence::Add(double at, Tween* tween, std::function<void()> call)
{
    Motion* m = Living();
    if (!m || m->started) {
        Log::Warning("A sequence that already runs takes nothing more");
        return *this;
    }
    Motion::Item item{std::max(at, 0.0), nullptr, std::move(call)};
    double end = item.at;
    if (tween) {
        Motion* child = tween->Living();
        // A tween that is over, or belongs to a sequence already, is left out silently. So is the
        // sequence itself, which would otherwise contain itself.
        if (!child || child->inSequence || child == m)
            return *this;
        if (child->loops < 0)
            child->loops = 1;  // or nothing after it would ever come
        // One of 0 s was applied at once, but its turn comes later.
        Rewind(*child);
        // Its start value is read when its turn comes, so a second move begins where the first one
        // ended.
        child->begun = false;
        child->inSequence = true;
        item.tween = child;
        // Length counts the delay once and every loop: 0.2 s of delay and two runs of 0.5 s take
        // 1.2 s.
        end += child->Length();
        // Calls don't get here, so a Join after an AppendCall still goes with the last tween.
        m->lastStart = item.at;
    }
    // An item in the middle must not shorten the line.
    m->seconds = std::max(m->seconds, end);
    // Finds the place behind all items of the same time, so those keep the order in which they
    // were added.
    const auto after = std::upper_bound(m->items.begin(), m->items.end(), item.at,
                                        [](double time, const Motion::Item& other) { return time < other.at; });
    m->items.insert(after, std::move(item));
    return *this;
}

Sequence& Sequence::Append(Tween tween)
{
    return Add(motion_->seconds, &tween, {});
}
Sequence& Sequence::Join(Tween tween)
{
    return Add(motion_->lastStart, &tween, {});
}
Sequence& Sequence::Insert(float atSeconds, Tween tween)
{
    return Add(atSeconds, &tween, {});
}
Sequence& Sequence::AppendPause(float seconds)
{
    // A pause is no item, only more length.
    if (Motion* m = Living())
        m->seconds += std::max(seconds, 0.0f);
    return *this;
}
// A call takes no time, so a tween appended next has the same time but stands behind it in the
// items.
Sequence& Sequence::AppendCall(std::function<void()> call)
{
    return Add(motion_->seconds, nullptr, std::move(call));
}
// Past the end it makes the line longer: a call at 2 s in a sequence of 1 s stretches it to 2 s.
Sequence& Sequence::InsertCall(float atSeconds, std::function<void()> call)
{
    return Add(atSeconds, nullptr, std::move(call));
}

}  // namespace engine
