/*
 * Plays tweens and sequences of tweens from a pool of reused records. A record is taken, joins the
 * running order and gets its elapsed time from UpdateMotions, which hands it to AdvanceTo; that
 * waits out the delay, reads the start value, applies the value for this time and makes the calls.
 * A sequence goes the same way, but its Apply plays the children through PlayTo, which leads back
 * into AdvanceTo. Ending only clears `alive`; records go back to the pool after the loop of
 * UpdateMotions.
 */
#include "engine/tweens/Motion.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/base/Log.h"

namespace engine::detail {

namespace {

constexpr double kEndless = std::numeric_limits<double>::infinity();
constexpr double kTolerance = 1e-6;  // sums of frame times miss the end by less than this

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
    // The shift leaves 24 bits, which a float holds exactly: 0 gives -1, 16777215 gives just under
    // 1.
    return float((h ^ h >> 16) >> 8) * 0x1p-23f - 1;
}

void AdvanceTo(Motion& m, double time);

// `all` owns the records and keeps their addresses fixed while it grows; the other two only borrow
// them.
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
    // The serial outlives the reset and grows, which tells the record's next use from this one.
    motion.serial = serial;
    Motions().free.push_back(&motion);
}

/// A call may replace itself or end its tween.
void Call(std::function<void()>& which)
{
    if (!which)
        return;
    // Moved out first, since a call that replaces itself would otherwise destroy the function that
    // is running. It goes back below if nothing took its place, even after an exception.
    std::function<void()> call = std::exchange(which, nullptr);
    try {
        call();
    } catch (...) {
        Log::CurrentException("Call of a tween");
    }
    if (!which)
        which = std::move(call);
}

// Goes depth first and makes no `onEnd` calls; children only have their completion cancelled.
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

TweenValue ValueAt(const Motion& m, float time)
{
    const float share = Evaluate(m.ease, time);
    switch (m.shape) {
        // From 10 with `to` 5, half way gives 12.5 if relative and 7.5 if not.
        case Shape::Straight:
            // Exactly the end value at the end, whatever the rounding.
            return m.relative ? m.from + m.to * share : share == 1 ? m.to : m.from * (1.0 - share) + m.to * share;
        // Half sine waves that shrink, every second one turned round and scaled by the elasticity.
        // With 4 swings and elasticity 0.5, share 0.375 is the middle of wave 1: 0.75 * -0.5 =
        // -0.375 of `to`.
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
            // At share 1 the place equals `swings`; the limit keeps the last stretch, whose far
            // corner is 0, so the shake ends at home.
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
            return share == 1 ? ToTweenValue(m.path.Points().back()) : ToTweenValue(m.path.Evaluate(share));
    }
    return m.to;
}

void Begin(Motion& m)
{
    m.begun = true;
    // Read when the delay is over, not when the tween is made. Rewind leaves `begun` set, so later
    // rounds start from this same value.
    if (m.get)
        m.from = m.get();
    if (m.shape == Shape::Path) {
        std::vector<Vector3> points = m.points;
        points.insert(points.begin(), FromTweenValue<Vector3>(m.from));
        m.path = Spline(std::move(points));
    }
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
            // The place left is excluded and the one reached included, so a call doesn't repeat in
            // the next step. From 0.9 to 1.2 one at 1.2 is made; from 1.2 onwards it isn't.
            if (forwards ? last < item.at && item.at <= time : time <= item.at && item.at < last)
                Call(item.call);
            continue;
        }
        Motion& child = *item.tween;
        // Backwards, a child is played if the step touches its span, even when it was done. With a
        // child at 2 of length 1, a step from 3.5 to 2.4 takes it to 0.4; a step to before 2 takes
        // it to 0, its start.
        if (forwards ? item.at <= time && !child.done : last > item.at && time < item.at + child.Length()) {
            child.done = false;
            AdvanceTo(child, std::max(time - item.at, 0.0));
        }
    }
}

void Apply(Motion& m, double time)
{
    const int loops = std::abs(m.loops);
    // With 3 loops of 2 seconds, time 2.5 is cycle 1, phase 0.5, or place 1.5 when going back and
    // forth. Time 6 would open a fourth round, so it becomes the end of cycle 2. Negative loops
    // have no last round.
    int cycle = m.seconds > 0 ? int(std::min((time + kTolerance) / m.seconds, 1e9)) : loops;
    double phase = m.seconds > 0 ? std::clamp(time - cycle * m.seconds, 0.0, m.seconds) : 0;
    if (m.loops >= 0 && cycle >= loops) {
        cycle = loops - 1;
        phase = m.seconds;
    }
    const auto place = [&](int c, double p) { return m.backAndForth && c % 2 ? m.seconds - p : p; };
    if (!m.isSequence) {
        // Without a length only the direction counts: a round going back yields 0 - 1, which
        // selects the start value.
        m.set(ValueAt(m, m.seconds > 0 ? float(place(cycle, phase) / m.seconds) : place(cycle, 1) > 0 ? 1.0f : 0.0f));
        return;
    }
    // Rounds that a long frame jumped over are played to their ends, so their calls aren't lost.
    // Rewind clears `cycle` and `started`; both are set again, or `onStart` would be called each
    // round.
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
    // While this is set, Complete only leaves a note, which is acted on after `onUpdate`;
    // otherwise a tween's own call could enter AdvanceTo again. The destructor clears it even when
    // a setter throws.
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
    // Checked again after each call, since the call may have ended the tween or destroyed its
    // target.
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

}  // namespace

// -- life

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
    // Time counts from here, not from the clock's zero.
    m.clock = m.Clock();
    return m;
}

void ApplyIfInstant(Motion& m)
{
    if (m.seconds > 0)
        return;
    // Sets `begun`, so AdvanceTo won't read the start again after the end value is in place: a
    // relative 10 + 5 would turn into 20.
    Begin(m);
    m.set(ValueAt(m, 1));
}

void Rewind(Motion& m)
{
    if (m.isSequence) {
        // Last child first, so when several move the same value, the start of the earliest is what
        // remains.
        for (auto item = m.items.rbegin(); item != m.items.rend(); ++item)
            if (item->tween)
                Rewind(*item->tween);
        // Before 0, so that calls placed at 0 are made again.
        m.position = -1;
        m.cycle = 0;
    } else if (m.begun && m.target) {
        m.set(m.from);
    }
    m.started = m.done = false;
}

void End(Motion& motion, bool completed)
{
    if (!motion.alive)
        return;
    // Cleared before any call, so ending it again from `onEnd` does nothing.
    motion.alive = false;
    std::optional<Completion<void>> finished = motion.finished;
    if (completed)
        Call(motion.onEnd);
    CancelChildren(motion);
    if (finished)
        completed ? finished->Set() : finished->Cancel();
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
    // A sequence in its third round has cycle 2 and gets 3 loops, so the current round becomes its
    // last.
    AdvanceTo(m, m.Length());
}

void UpdateMotions()
{
    Pool& pool = Motions();
    // Those that begin meanwhile have their turn in the next frame.
    for (std::size_t i = 0, count = pool.order.size(); i < count; ++i) {
        Motion& m = *pool.order[i];
        if (!m.alive || m.inSequence)
            continue;
        const double now = m.Clock();
        // A clock that runs backwards adds nothing.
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
    // Children leave the order too, but their records stay taken until Free reaches them through
    // their sequence.
    std::erase_if(pool.order, [&](Motion* m) {
        if (!m->inSequence && !m->alive)
            ended.push_back(m);
        return m->inSequence || !m->alive;
    });
    // Freeing may destroy captures that start new tweens; by now nothing walks the order that they
    // join.
    for (Motion* m : ended)
        Free(*m);
}

void StopWhere(bool complete, const std::function<bool(const Motion&)>& matches)
{
    Pool& pool = Motions();
    // The count is fixed first, so tweens started by the calls made here are spared.
    for (std::size_t i = 0, count = pool.order.size(); i < count; ++i)
        if (Motion& m = *pool.order[i]; m.alive && !m.inSequence && matches(m))
            complete ? Complete(m) : End(m, false);
}

int CountMotions()
{
    const std::vector<Motion*>& order = Motions().order;
    // Ended tweens stay in the order until the next update, so its size would be too large.
    return int(std::count_if(order.begin(), order.end(), [](const Motion* m) { return m->alive && !m->inSequence; }));
}

}  // namespace engine::detail
