/*
 * Simulates and draws short-lived particles, which either decorate or fly to a collider and pay on
 * arrival. Enabled systems stand in one shared list, which UpdateAll walks in two phases; paysOut
 * decides which of the two serves a system. Simulate first moves and removes what is there, then
 * lets EmitUpTo create what has come due, and reports arrivals last. Random values come from a
 * sequence kept in each system, so a paying run can repeat exactly. Draw changes no particle and
 * only blends between the last two positions.
 */
#include "engine/particles/ParticleSystem.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Shapes.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"

namespace engine {

namespace {

/// Those that are switched on. They come and go while the list is walked over.
std::vector<ParticleSystem*>& All()
{
    // Never deleted, so a system that is disabled during program exit still finds the list.
    static auto* systems = new std::vector<ParticleSystem*>;  // null once switched off
    return *systems;
}

}  // namespace

void ParticleSystem::AddTo(World& world)
{
    world.AddSystem(Phase::Payout, [] { UpdateAll(true); });
    world.AddSystem(Phase::Particles, [] { UpdateAll(false); });
}

void ParticleSystem::UpdateAll(bool payOuts)
{
    std::vector<ParticleSystem*>& all = All();
    std::erase(all, nullptr);
    // The count is fixed at the start, so systems enabled during the walk wait for the next pass.
    // Indexing survives the reallocation that their push_back may cause.
    for (std::size_t i = 0, count = all.size(); i < count; ++i) {
        ParticleSystem* system = all[i];
        if (!system || system->paysOut != payOuts || system->held)
            continue;
        try {
            // Paying systems keep to Time::Delta() even when marked as unscaled.
            system->Simulate(system->unscaled && !payOuts ? Time::UnscaledDelta() : Time::Delta());
        } catch (...) {
            Log::CurrentException("Particles", system->Object().Id());
        }
    }
}

void ParticleSystem::OnEnable()
{
    All().push_back(this);
    if (playsOnEnable)
        Play();
}

void ParticleSystem::OnDisable()
{
    // Leaves a gap instead of erasing, so the indices of a walk in progress do not shift. The next
    // UpdateAll closes the gap.
    std::replace(All().begin(), All().end(), this, static_cast<ParticleSystem*>(nullptr));
    emitting_ = false;
    particles_.clear();
}

void ParticleSystem::Play()
{
    emitting_ = true;
    seconds_ = due_ = 0;
    for (ParticleBurst& burst : bursts)
        burst.done = 0;
    // A run must pay out in the same order whenever it is repeated, however much else sparkles.
    random_ = paysOut ? 1 : unsigned(Sparkle::RandomInt(1, 1 << 30));
}

float ParticleSystem::Pick(Between range)
{
    random_ = random_ * 1664525u + 1013904223u;
    // The upper 24 bits fit a float exactly and give a share from 0 to just below 1. For a range
    // from 2 to 4, half of the span gives 3.
    return range.from + (range.to - range.from) * float(random_ >> 8) * 0x1p-24f;
}

void ParticleSystem::Emit(int count, float age)
{
    const Vector3 scale = Object().WorldScale();
    // Only the x scale counts. Particles in world space carry it in their speed and size, while
    // local ones get it from the object's matrix in Draw.
    const float unit = local ? 1 : std::abs(scale.x);
    for (; count > 0 && Count() < maximum; --count) {
        Particle particle;
        // The root spreads the starts evenly over the disc: a quarter of the area lies within half
        // the radius, and a pick of 0.25 gives 0.5. The order of the Pick calls is part of the
        // result, so moving one changes what a paying run does.
        const float turn = Pick({0, 2 * kPi}), distance = std::sqrt(Pick({0, 1})) * radius;
        const Vector3 start{std::cos(turn) * distance, std::sin(turn) * distance};
        const float heading = Pick(direction) * kRadians, pace = Pick(speed);
        const Vector3 way{std::cos(heading) * pace, std::sin(heading) * pace};
        particle.position = local ? start : Object().ToWorld(start);
        particle.velocity = local ? way : Object().Rotation() * way * unit;
        // The lower bound keeps the division by life in Draw away from zero.
        particle.life = std::max(Pick(life), 0.001f);
        if (end)
            particle.life = flightSeconds + 2 * Time::kStep;  // none is lost on its way
        particle.size = Pick(size) * unit;
        particle.angle = Pick(angle);
        particle.spin = Pick(spin);
        particle.color = color;
        if (!sprites.empty())
            particle.sprite = sprites[std::min(std::size_t(Pick({0, float(sprites.size())})), sprites.size() - 1)];
        particle.before = particle.position;
        Move(particle, age);
        particles_.push_back(std::move(particle));
    }
}

void ParticleSystem::EmitUpTo(float now)
{
    due_ += rate * (now - seconds_);
    // With rate 10 and a step from 0 to 0.25, 2.5 are due: two are born, aged 0.15 and 0.05, and
    // 0.5 is carried over. What Emit refuses at the maximum is dropped, not postponed. At rate 0
    // nothing comes due, so the division is not reached.
    for (; due_ >= 1; due_ -= 1)
        Emit(1, std::min((due_ - 1) / rate, now - seconds_));
    for (ParticleBurst& burst : bursts)
        for (; burst.done < burst.cycles; ++burst.done) {
            // With seconds 0.5, interval 0.2 and 3 cycles, the burst fires at 0.5, 0.7 and 0.9.
            // The small tolerance below keeps rounding from delaying one by a step.
            const float at = burst.seconds + float(burst.done) * burst.interval;
            if (at > now + 1e-5f)
                break;
            Emit(burst.count, std::clamp(now - at, 0.0f, now - seconds_));
        }
    seconds_ = now;
}

void ParticleSystem::Move(Particle& p, float seconds)
{
    const float unit = local ? 1 : std::abs(Object().WorldScale().x);
    p.velocity += Vector3(gravity * (unit * seconds));
    // Exponential decay makes two half steps slow a particle as much as one whole step.
    if (drag > 0)
        p.velocity = p.velocity * std::exp(-drag * seconds);
    Vector3 step = p.velocity * seconds;
    if (const Collider* target = end.Get(); target && flightSeconds > 0) {
        // The pull grows so that the last bit of the way is over in time, whatever the start and however it moves.
        const Rect bounds = target->Bounds();
        Vector3 goal = bounds.width > 0 ? Vector3(bounds.Center(), p.position.z) : target->Object().Position();
        if (local)
            goal = Object().ToLocal(goal);
        // Share of the way still left at an age. Without own speed and with a resting goal, a
        // flight of 1 second over 100 units has 87.5 left at 0.5 seconds, 48.8 at 0.8 and none at
        // 1. Scaling by after / before keeps to this curve even when the goal moves.
        const auto left = [&](float age) {
            const float share = Clamp01(age / flightSeconds);
            return 1 - share * share * share;
        };
        const float before = left(p.age), after = left(p.age + seconds);
        const Vector3 way = p.position + step * before - goal;
        p.position = before > 0 ? goal + way * (after / before) : goal;
    } else {
        p.position += step;
    }
    p.angle += p.spin * seconds;
    // Must come after the pull, which needs the age from before this step.
    p.age += seconds;
}

void ParticleSystem::Simulate(float seconds)
{
    if (seconds <= 0)
        return;
    steppedAt_ = Time::Now();
    int arrived = 0;
    const Collider* target = end.Get();
    std::erase_if(particles_, [&](Particle& p) {
        p.before = p.position;
        // Ended by hand.
        if (p.age >= p.life)
            return true;
        Move(p, seconds);
        // Reaching the collider early counts as arrival as well. If the target is gone, particles
        // fly on freely until their life ends and are not counted.
        if (target) {
            const Vector3 place = local ? Object().ToWorld(p.position) : p.position;
            if (p.age >= flightSeconds || target->Contains(place.XY())) {
                ++arrived;
                return true;
            }
        }
        return p.age >= p.life;
    });
    // Comes after the moving, since Emit has already moved the new ones by their age.
    if (emitting_) {
        const float now = seconds_ + seconds;
        // Emission is cut at the duration. With duration 1 and now 1.02, a loop begins again at 0
        // and the extra 0.02 is dropped.
        EmitUpTo(duration > 0 ? std::min(now, duration) : now);
        if (duration > 0 && now >= duration) {
            emitting_ = loops;
            seconds_ = 0;
            for (ParticleBurst& burst : bursts)
                burst.done = 0;
        }
    }
    // Raised once with the total, when the list is no longer being walked: a handler may disable
    // this system, which clears the particles.
    if (arrived > 0)
        onArrive(arrived);
}

void ParticleSystem::Draw(const ViewContext& context)
{
    if (particles_.empty())
        return;
    DrawState state = MakeState(context);
    if (!context.canvas)
        state.layer = sortingLayer;
    state.order = context.canvas ? state.order + sortingOrder : sortingOrder;
    const Matrix4 outer = local ? context.Place(Object()) : Matrix4();
    // Steps are rarer than pictures, so what moves with them is drawn between the last two.
    const float share = paysOut ? Clamp01(float(Time::Now() - steppedAt_) / Time::kStep) : 1;
    for (const Particle& p : particles_) {
        const float part = p.age / p.life, length = p.size * sizeOverLife.Evaluate(part);
        Color shown = p.color;
        if (!colorOverLife.ColorKeys().empty() || !colorOverLife.AlphaKeys().empty())
            shown = shown * colorOverLife.Evaluate(part);
        shown.a *= context.alpha;
        if (length <= 0 || shown.a <= 0)
            continue;
        const Matrix4 place =
            outer * Matrix4::Place(Lerp(p.before, p.position, share), Quaternion::Euler(0, 0, p.angle), {1, 1, 1});
        state.z = place.m[14];
        if (!p.sprite) {
            DrawDisc(*context.renderer, state, place, {}, length / 2, shown);
            continue;
        }
        // Fits the longer side to the length and keeps the proportions: a 64 by 32 sprite at
        // length 16 becomes 16 by 8. The 1 prevents a division by zero.
        const Vector2 full = p.sprite->full * (length / std::max({p.sprite->full.x, p.sprite->full.y, 1.0f}));
        DrawStretched(*context.renderer, state, *p.sprite, place, {-full.x / 2, -full.y / 2, full.x, full.y}, shown);
    }
}

}  // namespace engine
