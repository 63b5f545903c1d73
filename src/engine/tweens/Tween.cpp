#include "engine/tweens/Tween.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <memory>
#include <optional>

#include "engine/base/Curve.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"

namespace engine {

using detail::Motion;
using detail::TweenValue;

namespace {

constexpr double kEndless = std::numeric_limits<double>::infinity();
constexpr double kTolerance = 1e-6;  // sums of frame times miss the end by less than this

enum class Shape { Straight, Punch, Shake, Path };

TweenValue operator+(const TweenValue& a, const TweenValue& b)
{
    return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w};
}
TweenValue operator*(const TweenValue& a, double s)
{
    return {a.x * s, a.y * s, a.z * s, a.w * s};
}

/// The same number from -1 to 1 for the same arguments.
float Jitter(unsigned seed, unsigned index)
{
    unsigned h = seed + index * 0x9e3779b9u;
    h = (h ^ h >> 16) * 0x85ebca6bu;
    h = (h ^ h >> 13) * 0xc2b2ae35u;
    return float((h ^ h >> 16) >> 8) * 0x1p-23f - 1;
}

}  // namespace

namespace detail {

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

    double Length() const { return loops < 0 && seconds > 0 ? kEndless : delay + seconds * std::abs(loops); }
    double Clock() const { return unscaled ? Time::Real() : Time::Now(); }
};

}  // namespace detail

namespace {

struct Pool {
    std::vector<std::unique_ptr<Motion>> all;
    std::vector<Motion*> free;
    std::vector<Motion*> order;  // those that run, oldest first, and some that have just ended
};

Pool& Motions()
{
    static Pool* pool = new Pool;  // handles may outlive every static
    return *pool;
}

void Free(Motion& motion)
{
    for (Motion::Item& item : motion.items)
        if (item.tween)
            Free(*item.tween);
    const unsigned serial = motion.serial + 1;
    // What the calls had captured may do anything when it goes, so the record must be in order before.
    const Motion old = std::exchange(motion, Motion{});
    motion.serial = serial;
    Motions().free.push_back(&motion);
}

/// A call may replace itself or end its tween.
void Call(std::function<void()>& which)
{
    if (!which)
        return;
    std::function<void()> call = std::exchange(which, nullptr);
    try {
        call();
    } catch (...) {
        Log::CurrentException("Call of a tween");
    }
    if (!which)
        which = std::move(call);
}

void CancelChildren(Motion& motion)
{
    for (std::size_t i = 0; i < motion.items.size(); ++i)
        if (Motion* child = motion.items[i].tween; child && child->alive) {
            child->alive = false;
            CancelChildren(*child);
            if (child->finished)
                child->finished->Cancel();
        }
}

void End(Motion& motion, bool completed)
{
    if (!motion.alive)
        return;
    motion.alive = false;
    std::optional<Completion<void>> finished = motion.finished;
    if (completed)
        Call(motion.onEnd);
    CancelChildren(motion);
    if (finished)
        completed ? finished->Set() : finished->Cancel();
}

TweenValue ValueAt(const Motion& m, float time)
{
    const float share = Evaluate(m.ease, time);
    switch (m.shape) {
        case Shape::Straight:
            // Exactly the end value at the end, whatever the rounding.
            return m.relative ? m.from + m.to * share : share == 1 ? m.to : m.from * (1.0 - share) + m.to * share;
        case Shape::Punch: {
            const float swing = std::min(share * float(m.swings), float(m.swings));
            const float index = std::floor(swing);
            float strength = std::sin((swing - index) * kPi) * (1 - index / float(m.swings));
            if (int(index) % 2)
                strength *= -m.elasticity;
            return share >= 1 ? m.from : m.from + m.to * strength;
        }
        case Shape::Shake: {
            // From one random place to the next on the other side, ever closer to home.
            const float place = share * float(m.swings);
            const int index = std::min(int(place), m.swings - 1);
            const float part = place - float(index), smooth = part * part * (3 - 2 * part);
            const auto corner = [&](int i, unsigned axis) {
                if (i == 0 || i >= m.swings)
                    return 0.0;
                const float side = i % 2 ? 1.0f : -1.0f;
                const float turn = Jitter(m.seed, axis) < 0 ? -1.0f : 1.0f;
                const float reach = 0.65f + 0.35f * Jitter(m.seed, unsigned(i) * 3 + axis + 3);
                return double(side * turn * reach * (1 - float(i) / float(m.swings)));
            };
            const auto offset = [&](unsigned axis) {
                return corner(index, axis) * (1 - smooth) + corner(index + 1, axis) * smooth;
            };
            return m.from + TweenValue{m.to.x * offset(0), m.to.y * offset(1), m.to.z * offset(2)};
        }
        case Shape::Path:
            return share == 1 ? detail::ToTweenValue(m.path.Points().back())
                              : detail::ToTweenValue(m.path.Evaluate(share));
    }
    return m.to;
}

void Begin(Motion& m)
{
    m.begun = true;
    if (m.get)
        m.from = m.get();
    if (m.shape == Shape::Path) {
        std::vector<Vector3> points = m.points;
        points.insert(points.begin(), detail::FromTweenValue<Vector3>(m.from));
        m.path = Spline(std::move(points));
    }
}

void AdvanceTo(Motion& m, double time);

/// Back to before its start, as if it had never run.
void Rewind(Motion& m)
{
    if (m.isSequence) {
        for (auto item = m.items.rbegin(); item != m.items.rend(); ++item)
            if (item->tween)
                Rewind(*item->tween);
        m.position = -1;
        m.cycle = 0;
    } else if (m.begun && m.target) {
        m.set(m.from);
    }
    m.started = m.done = false;
}

/// Plays the line of time of a sequence up to a place, forwards or backwards.
void PlayTo(Motion& m, double time)
{
    const double last = m.position;
    const bool forwards = time >= last;
    m.position = time;
    const std::size_t count = m.items.size();
    for (std::size_t n = 0; n < count && m.alive; ++n) {
        Motion::Item& item = m.items[forwards ? n : count - 1 - n];
        if (!item.tween) {
            if (forwards ? last < item.at && item.at <= time : time <= item.at && item.at < last)
                Call(item.call);
            continue;
        }
        Motion& child = *item.tween;
        if (forwards ? item.at <= time && !child.done : last > item.at && time < item.at + child.Length()) {
            child.done = false;
            AdvanceTo(child, std::max(time - item.at, 0.0));
        }
    }
}

void Apply(Motion& m, double time)
{
    const int loops = std::abs(m.loops);
    int cycle = m.seconds > 0 ? int(std::min((time + kTolerance) / m.seconds, 1e9)) : loops;
    double phase = m.seconds > 0 ? std::clamp(time - cycle * m.seconds, 0.0, m.seconds) : 0;
    if (m.loops >= 0 && cycle >= loops) {
        cycle = loops - 1;
        phase = m.seconds;
    }
    const auto place = [&](int c, double p) { return m.backAndForth && c % 2 ? m.seconds - p : p; };
    if (!m.isSequence) {
        m.set(ValueAt(m, m.seconds > 0 ? float(place(cycle, phase) / m.seconds) : place(cycle, 1) > 0 ? 1.0f : 0.0f));
        return;
    }
    while (m.cycle < cycle && m.alive) {
        PlayTo(m, place(m.cycle, m.seconds));
        const int next = m.cycle + 1;
        if (!m.backAndForth)
            Rewind(m);
        m.cycle = next;
        m.started = true;
    }
    if (m.alive)
        PlayTo(m, place(cycle, phase));
}

/// `time` counts from the start of the delay.
void AdvanceTo(Motion& m, double time)
{
    const double end = m.Length();
    if (!m.alive)
        return;
    if (!m.target) {
        End(m, false);
        return;
    }
    if (time + kTolerance < m.delay) {
        if (m.begun)
            Apply(m, 0);  // on the way back
        return;
    }
    struct Busy {
        Motion& m;
        explicit Busy(Motion& motion) : m(motion) { m.busy = true; }
        ~Busy() { m.busy = false; }
    };
    std::optional<Busy> busy(m);
    if (!m.begun)
        Begin(m);
    if (!m.started) {
        m.started = true;
        Call(m.onStart);
    }
    bool ended = time + kTolerance >= end;
    if (m.alive && m.target)
        Apply(m, (ended ? end : time) - m.delay);
    if (m.alive && m.target)
        Call(m.onUpdate);
    if (m.completeAsked && m.alive && !ended) {
        ended = true;
        Apply(m, end < kEndless ? end - m.delay : m.seconds);
    }
    busy.reset();
    if (!ended || !m.alive)
        return;
    if (!m.inSequence) {
        End(m, bool(m.target));
        return;
    }
    // It may be played once more, when the sequence comes round.
    m.done = true;
    Call(m.onEnd);
    if (m.finished)
        m.finished->Set();
}

void Complete(Motion& m)
{
    if (m.busy) {
        m.completeAsked = true;
        return;
    }
    const double end = m.Length();
    if (end < kEndless) {
        AdvanceTo(m, end);
        return;
    }
    // One without an end stops at the end of a round.
    m.loops = m.isSequence ? m.cycle + 1 : 1;
    AdvanceTo(m, m.Length());
}

void Update()
{
    Pool& pool = Motions();
    // Those that begin meanwhile have their turn in the next frame.
    for (std::size_t i = 0, count = pool.order.size(); i < count; ++i) {
        Motion& m = *pool.order[i];
        if (!m.alive || m.inSequence)
            continue;
        const double now = m.Clock();
        m.elapsed += std::max(now - m.clock, 0.0);
        m.clock = now;
        try {
            if (m.target)
                AdvanceTo(m, m.elapsed);
            else
                End(m, false);
        } catch (...) {
            Log::CurrentException("Tween");
            End(m, false);
        }
    }
    // Those in a sequence go with it, which makes them look like others: all are told apart before any is freed.
    std::vector<Motion*> ended;
    std::erase_if(pool.order, [&](Motion* m) {
        if (!m->inSequence && !m->alive)
            ended.push_back(m);
        return m->inSequence || !m->alive;
    });
    for (Motion* m : ended)
        Free(*m);
}

void StopWhere(bool complete, const auto& matches)
{
    Pool& pool = Motions();
    for (std::size_t i = 0, count = pool.order.size(); i < count; ++i)
        if (Motion& m = *pool.order[i]; m.alive && !m.inSequence && matches(m))
            complete ? Complete(m) : End(m, false);
}

}  // namespace

Tween::Tween(Motion* motion) : motion_(motion), serial_(motion->serial) {}

Motion* Tween::Living() const
{
    return motion_ && motion_->serial == serial_ && motion_->alive ? motion_ : nullptr;
}

namespace {

Motion& Take(Tracked& target, float seconds)
{
    Pool& pool = Motions();
    if (pool.free.empty()) {
        pool.all.push_back(std::make_unique<Motion>());
        pool.free.push_back(pool.all.back().get());
    }
    Motion& m = *pool.free.back();
    pool.free.pop_back();
    pool.order.push_back(&m);
    m.alive = true;
    m.target = &target;
    m.seconds = std::max(seconds, 0.0f);
    m.clock = m.Clock();
    return m;
}

void ApplyIfInstant(Motion& m)
{
    if (m.seconds > 0)
        return;
    Begin(m);
    m.set(ValueAt(m, 1));
}

}  // namespace

Tween Tween::Start(Tracked& target, float seconds, std::function<void(const TweenValue&)> set, TweenValue from,
                   TweenValue to)
{
    Motion& m = Take(target, seconds);
    const Tween tween(&m);
    m.set = std::move(set);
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
template <float Vector3::* axis>
Access ToAxis(SceneObject& object, Space space)
{
    return {[o = &object, space] { return TweenValue{Place(*o, space).*axis}; },
            [o = &object, space](const TweenValue& v) {
                Vector3 place = Place(*o, space);
                place.*axis = float(v.x);
                SetPlace(*o, space, place);
            }};
}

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

Motion& Blow(SceneObject& object, Access access, Vector3 strength, float seconds, int vibrato, Shape shape)
{
    Motion& m = Take(object, seconds);
    m.get = std::move(access.get);
    m.set = std::move(access.set);
    m.to = detail::ToTweenValue(strength);
    m.shape = shape;
    m.ease = Ease::Linear;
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
Tween Tween::AnchoredMove(SceneObject& object, Vector2 to, float seconds)
{
    return Tween(&Change(object, ToPlace(object, Space::Anchored), detail::ToTweenValue(to), seconds));
}
Tween Tween::MoveX(SceneObject& object, float to, float seconds)
{
    return Tween(&Change(object, ToAxis<&Vector3::x>(object, Space::World), detail::ToTweenValue(to), seconds));
}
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
Tween Tween::AnchoredMoveX(SceneObject& object, float to, float seconds)
{
    return Tween(&Change(object, ToAxis<&Vector3::x>(object, Space::Anchored), detail::ToTweenValue(to), seconds));
}
Tween Tween::AnchoredMoveY(SceneObject& object, float to, float seconds)
{
    return Tween(&Change(object, ToAxis<&Vector3::y>(object, Space::Anchored), detail::ToTweenValue(to), seconds));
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
Tween Tween::ShakeScale(SceneObject& object, Vector3 strength, float seconds, int vibrato)
{
    return Tween(&Shake(object, ToScale(object), strength, seconds, vibrato));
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
        m->begun = false;
    }
    return *this;
}

Tween& Tween::SetLoops(int count, bool backAndForth)
{
    if (Motion* m = Living()) {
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
void Tween::StopAll(int id, bool complete)
{
    StopWhere(complete, [id](const Motion& m) { return m.id == id; });
}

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
    world.AddSystem(Phase::Tweens, Update);
    world.onClosed.Add([] {
        StopWhere(false, [](const Motion&) { return true; });
        Update();
    });
}

int Tween::CountRunning()
{
    const std::vector<Motion*>& order = Motions().order;
    return int(std::count_if(order.begin(), order.end(), [](const Motion* m) { return m->alive && !m->inSequence; }));
}

// ------------------------------------------------------------------------------------------------------- sequences

Sequence::Sequence(Tracked& target) : Tween(&Take(target, 0))
{
    motion_->isSequence = true;
}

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
        if (!child || child->inSequence || child == m)
            return *this;
        if (child->loops < 0)
            child->loops = 1;  // or nothing after it would ever come
        // One of 0 s was applied at once, but its turn comes later.
        Rewind(*child);
        child->begun = false;
        child->inSequence = true;
        item.tween = child;
        end += child->Length();
        m->lastStart = item.at;
    }
    m->seconds = std::max(m->seconds, end);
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
    if (Motion* m = Living())
        m->seconds += std::max(seconds, 0.0f);
    return *this;
}
Sequence& Sequence::AppendCall(std::function<void()> call)
{
    return Add(motion_->seconds, nullptr, std::move(call));
}
Sequence& Sequence::InsertCall(float atSeconds, std::function<void()> call)
{
    return Add(atSeconds, nullptr, std::move(call));
}

}  // namespace engine
