/*
 * Chooses the clip that a dog shows. OnStart reads the clip names of the set and starts the idle
 * loop; from then on OnStep sorts the speed of the body into fast, jostling and resting, hard
 * contacts start the impact routine, and the idle loop fills the quiet times. They keep out of
 * each other's way through shared flags for fast movement, drop, impact and barking. PlayAnimation
 * is the common gate: without force it refuses while the dog barks or is sleepy.
 */
#include "game/yard/YardDogAnimator.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Rigidbody.h"
#include "foundation/helpers/LowerCase.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/yard/Dog.h"
#include "game/yard/traits/Crated.h"
#include "game/yard/traits/Sleepy.h"

namespace Scrumble {

using Tamsel::LowerCase;

namespace {

constexpr char kDrop[] = "ACTIVATE_Drop";
constexpr char kJostleOut[] = "JOSTLE_Out";
constexpr char kImpact[] = "IMPACT";
constexpr char kImpactOut[] = "IMPACT_Out";
constexpr char kAppear[] = "MERGE_Appear";
constexpr int kAppearLayer = 1;  // beside whatever else the dog does
constexpr float kLongestDrop = 4;
constexpr float kBarkSeconds = 1;

char Lower(char c)
{
    return c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c;
}

/// Sets are free in how they write their names.
bool Same(std::string_view a, std::string_view b)
{
    // The form with both ends also compares the lengths, so "IMPACT" doesn't match "IMPACT_Out".
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) { return Lower(x) == Lower(y); });
}

}  // namespace

void YardDogAnimator::OnCreate()
{
    animator_ = Object().Get<engine::Animator>();
}

void YardDogAnimator::OnStart()
{
    body_ = Object().Get<engine::Rigidbody>();
    dog_ = Object().Get<Dog>();
    GameEvents::AddListener(this, &YardDogAnimator::OnYardEntitySelect);
    ReadClips();
    if (Has(kDrop)) {
        PlayAnimation(kDrop);
        StartDropTimeout();
    }
    StartIdleRoutine();
}

// Called at the start and not when ChangeSizeAnimator swaps the set, so Has relies on the sets
// sharing their clip names. The names are kept as the set spells them, because they are what gets
// played.
void YardDogAnimator::ReadClips()
{
    clipNames_.clear();
    idleClips_.clear();
    if (!animator_ || !animator_->Clips())
        return;
    for (const engine::AnimationState& state : animator_->Clips()->states) {
        clipNames_.push_back(state.name);
        const std::string name = LowerCase(state.name);
        if (name.find("idle") != std::string::npos && name != "idle_still")
            idleClips_.push_back(state.name);
    }
}

bool YardDogAnimator::Has(std::string_view clip) const
{
    return std::any_of(clipNames_.begin(), clipNames_.end(), [&](const std::string& name) { return Same(name, clip); });
}

bool YardDogAnimator::IsPlaying(std::string_view state) const
{
    return animator_ && Same(animator_->CurrentState(), state);
}

bool YardDogAnimator::IsSleepy() const
{
    return dog_ && dog_->TryGetTrait<Sleepy>();
}

void YardDogAnimator::PlayAnimation(std::string_view name, bool force, float time)
{
    if (!animator_ || (!force && (isBarking_ || IsSleepy())))
        return;
    const std::string lowerCase = LowerCase(name);
    // A set that spells the clip all in lower case is asked for "idle_blink" instead of
    // "IDLE_Blink"; otherwise the name goes on as it was given.
    const bool written = std::find(clipNames_.begin(), clipNames_.end(), lowerCase) != clipNames_.end();
    animator_->Play(written ? std::string_view(lowerCase) : name, time);
}

void YardDogAnimator::ChangeSizeAnimator(float valueChange)
{
    if (!animator_)
        return;
    const auto is = [&](float factor) { return std::abs(valueChange - factor) < 1e-6f; };
    // A factor other than 0.75 or 1.5, such as the 1 of an unchanged dog, brings back the default
    // set.
    animator_->SetClips(is(0.75f) ? ThickerAC : is(1.5f) ? ThinnerAC : DefaultAC);
}

void YardDogAnimator::OnYardEntitySelect(InputEvents::OnYardEntitySelect& event)
{
    if (dog_ && event.entity == dog_)
        PlayAnimation(Animation_Idle_Panting);
}

void YardDogAnimator::OnStep(float)
{
    if (!animator_ || !body_ || Instance().IsPaused())
        return;
    if (IsSleepy()) {
        // Held at its end, where the eyes are shut.
        if (!IsPlaying(Animation_Idle_Blink))
            PlayAnimation(Animation_Idle_Blink, true, 1);
        animator_->Stop(1);
        animator_->speed = 0;
        return;
    }
    // The sleepy branch leaves the speed at 0. Without this a dog that loses the trait would stay
    // frozen.
    animator_->speed = 1;
    const float speed = body_->Velocity().Length();
    // With the default thresholds, a speed of 3 is fast, 0.5 is a jostle and 0.1 is rest. The flag
    // for fast movement outlives the step, since OnContactBegin needs to know how the dog moved
    // before it was stopped.
    if (speed > FastMovement) {
        wasMovingFast_ = true;
    } else if (speed > JostleSpeed) {
        wasMovingFast_ = false;
        if (!isInImpact_ && !isBarking_ && !dropActive_ && !IsPlaying(Animation_Jostle) && Has(Animation_Jostle)) {
            PlayAnimation(Animation_Jostle);
            playedJostleOut_ = false;
        }
    } else {
        // Ends the drop of a dog that went from fast to rest between two steps without a contact
        // hard enough for OnContactBegin.
        if (wasMovingFast_ && dropActive_)
            dropActive_ = false;
        // The flag lets the closing clip play once for each jostle; the next jostle arms it again.
        if (IsPlaying(Animation_Jostle) && !playedJostleOut_ && Has(kJostleOut)) {
            PlayAnimation(kJostleOut);
            playedJostleOut_ = true;
        }
        wasMovingFast_ = false;
    }
}

void YardDogAnimator::OnContactBegin(const engine::Contact& contact)
{
    if (!wasMovingFast_ || isInImpact_ || contact.relativeVelocity.Length() < ImpactSpeedThreshold)
        return;
    // Cleared before the clip is looked up, so that a hard landing also ends the drop in a set
    // that has no impact clip.
    dropActive_ = false;
    if (!Has(kImpact))
        return;
    AimSquash(contact.normal);
    PlayImpact();
}

/// A dog that lands on its side is flattened sideways.
void YardDogAnimator::AimSquash(Vector2 normal)
{
    SceneObject* squash = Object().FindChild("Pop/Squash");
    SceneObject* lean = squash ? squash->FindChild("Lean") : nullptr;
    if (!lean)
        return;
    // A normal straight up has 90 degrees and gives 0 for an upright dog; a normal to the right
    // gives -90. The dog's own angle is taken off because the result is a local one. Lean turns
    // back by the same amount, so the axis of the squash follows the contact while the picture
    // keeps its direction.
    const float angle = std::atan2(normal.y, normal.x) * engine::kDegrees - 90 - Object().Angle();
    squash->SetLocalAngle(angle);
    lean->SetLocalAngle(-angle);
}

void YardDogAnimator::CancelAllStates()
{
    StopIdleRoutine();
    impactRoutine_.Stop();
    // isBarking_ is left alone; BarkFor is what clears it.
    isInImpact_ = wasMovingFast_ = dropActive_ = false;
}

// -- landing

void YardDogAnimator::PlayImpact()
{
    // The idle loop is stopped here, which is why Impact starts it again on both of its ways out.
    StopIdleRoutine();
    impactRoutine_.Stop();
    impactRoutine_ = Run(&YardDogAnimator::Impact);
}

Task<void> YardDogAnimator::Impact()
{
    if (!Has(kImpact) || isBarking_ || IsSleepy() || !body_) {
        StartIdleRoutine();
        co_return;
    }
    isInImpact_ = true;
    if (!IsPlaying(kImpact))
        PlayAnimation(kImpact);
    for (float held = 0; held < MinImpactHold; held += engine::Time::Delta())
        co_await engine::NextFrame();
    // The calm has to last without a break: after 0.2 of the 0.25 seconds, one frame of movement
    // or spin above the thresholds sets the count back to 0.
    for (float still = 0; still < SettleDuration;) {
        co_await engine::NextFrame();
        const bool settled = body_->Velocity().Length() <= SettleSpeedThreshold &&
                             std::abs(body_->AngularVelocity()) <= SettleAngularThreshold;
        still = settled ? still + engine::Time::Delta() : 0;
    }
    PlayAnimation(kImpactOut);
    isInImpact_ = false;
    StartIdleRoutine();
}

void YardDogAnimator::StartDropTimeout()
{
    dropRoutine_.Stop();
    dropRoutine_ = Run(&YardDogAnimator::DropTimeout);
}

Task<void> YardDogAnimator::DropTimeout()
{
    // The clip may not be the current state yet when the routine starts, so it is awaited first.
    // After that, leaving it ends the routine, and a clip still playing after kLongestDrop is
    // replaced by force.
    while (!IsPlaying(kDrop))
        co_await engine::NextFrame();
    for (float seconds = 0; seconds < kLongestDrop; seconds += engine::Time::Delta()) {
        co_await engine::NextFrame();
        if (!IsPlaying(kDrop))
            co_return;
    }
    dropActive_ = false;
    PlayAnimation(Animation_Idle_Panting, true);
}

// -- barking, and coming out of a merge

void YardDogAnimator::Bark()
{
    if (isBarking_ || !Has(Animation_Bark))
        return;
    // Stops the impact and idle routines before the flag goes up, so neither of them resumes in
    // the middle of the bark. BarkFor starts the idle loop again.
    CancelAllStates();
    isBarking_ = true;
    Run(&YardDogAnimator::BarkFor);
}

Task<void> YardDogAnimator::BarkFor()
{
    // Forced, since isBarking_ is already set and would make PlayAnimation refuse.
    PlayAnimation(Animation_Bark, true);
    co_await engine::Seconds(kBarkSeconds);
    isBarking_ = false;
    StartIdleRoutine();
}

void YardDogAnimator::Appear()
{
    // Goes straight to the animator on a layer of its own, so neither barking nor sleepiness holds
    // it back.
    if (animator_)
        animator_->Play(kAppear, 0.0f, kAppearLayer);
}

// -- resting

void YardDogAnimator::StartIdleRoutine()
{
    StopIdleRoutine();
    idleRoutine_ = Run(&YardDogAnimator::Idle);
}

void YardDogAnimator::StopIdleRoutine()
{
    idleRoutine_.Stop();
}

Task<void> YardDogAnimator::Idle()
{
    using engine::Sparkle;
    while (true) {
        co_await engine::Seconds(Sparkle::RandomFloat(MinIdleTime, MaxIdleTime));
        // An unsuitable moment costs another wait but doesn't end the loop, so resting resumes by
        // itself once the flags clear.
        if (!animator_ || !dog_ || isBarking_ || wasMovingFast_ || dropActive_ || isInImpact_ || IsSleepy())
            continue;
        const bool busy = std::any_of(idleClips_.begin(), idleClips_.end(),
                                      [this](const std::string& clip) { return IsPlaying(clip); });
        if (busy)
            continue;
        if (dog_->TryGetTrait<Crated>()) {
            PlayAnimation(Animation_Idle_Blink);
        } else if (Sparkle::RandomInt(0, 5) == 0 && Has(Animation_Idle_Panting)) {
            PlayAnimation(Animation_Idle_Panting);
            co_await engine::Seconds(Sparkle::RandomFloat(MinPantTime, MaxPantTime));
        } else if (!idleClips_.empty()) {
            const int choice = Sparkle::RandomInt(0, int(idleClips_.size()));
            PlayAnimation(idleClips_[std::size_t(choice)]);
        }
    }
}

}  // namespace Scrumble
