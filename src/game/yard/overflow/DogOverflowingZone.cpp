/*
 * Watches a trigger zone and ends the run when too many dogs rest in it for too long. Trigger
 * events keep the list of who is inside; each step counts the grounded ones and moves between
 * calm, grace and countdown. When the countdown has run out, a BeforeOverflow event is posted and
 * awaited, and the run ends only if the event is still valid afterwards. Each frame matches the
 * alarm sound to WarningActive, which the zone changes only once a flag has registered itself.
 */
#include "game/yard/overflow/DogOverflowingZone.h"

#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "audio/assets/SoundCue.h"
#include "engine/base/Log.h"
#include "engine/physics/Collider.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/run/GameManager.h"
#include "game/yard/YardEntity.h"
#include "game/yard/overflow/OverflowFlag.h"

namespace Scrumble {

namespace {

constexpr int kTicks = 5;

}  // namespace

/// Whatever ends the question, the zone begins anew.
struct DogOverflowingZone::Question {
    explicit Question(DogOverflowingZone& zone) : zone(&zone) { zone.awaitingGameOverTest_ = true; }
    Question(const Question&) = delete;
    ~Question()
    {
        // The zone may be gone by the time the awaited event ends.
        if (!zone)
            return;
        zone->awaitingGameOverTest_ = false;
        zone->BeginAnew();
    }
    Ref<DogOverflowingZone> zone;
};

bool DogOverflowingZone::OverflowDisabled()
{
    return overflowDisabled_ || Instance().IsPaused() || Instance().GameOver() || !GameManager::IsActive() ||
           GameEvents::AbortGameplayToken().IsCancelled();
}

void DogOverflowingZone::OnStart()
{
    if (scrollingLine)
        scrollingLine->SetActive(false);
    alarm_ = Sonwick::AudioEvent(overflowActivate.Get(), this);
}

// -- who is there

void DogOverflowingZone::OnTriggerEnter(engine::Collider& other)
{
    auto* entity = other.BodyObject().Get<YardEntity>();
    if (!entity || !other.Body())
        return;
    // A body with several colliders enters once for each of them. Two colliders count 1, then 2;
    // the first exit leaves 1 and the entry stays, the second leaves 0 and OnTriggerExit drops it.
    const auto found =
        std::find_if(inZone_.begin(), inZone_.end(), [&](const Entry& entry) { return entry.entity == entity; });
    if (found != inZone_.end())
        ++found->colliders;
    else
        inZone_.push_back({entity, 1});
    dogsInZone = int(inZone_.size());
}

void DogOverflowingZone::OnTriggerExit(engine::Collider& other)
{
    const auto* entity = other.BodyObject().Get<YardEntity>();
    // Entries whose entity no longer exists are dropped on the way, whoever is leaving.
    std::erase_if(inZone_,
                  [&](Entry& entry) { return !entry.entity || (entry.entity == entity && --entry.colliders <= 0); });
    dogsInZone = int(inZone_.size());
    if (inZone_.empty())
        SetWarningUIActive(false);
}

std::vector<Ref<YardEntity>> DogOverflowingZone::OverflowingDogs() const
{
    std::vector<Ref<YardEntity>> dogs;
    for (const Entry& entry : inZone_)
        if (entry.entity)
            dogs.push_back(entry.entity);
    return dogs;
}

int DogOverflowingZone::CountResting() const
{
    return int(std::count_if(inZone_.begin(), inZone_.end(),
                             [](const Entry& entry) { return entry.entity && entry.entity->IsGrounded(); }));
}

// -- the countdown

void DogOverflowingZone::OnStep(float seconds)
{
    if (Instance().GameOver())
        BeginAnew();  // who plays on after a win gets his whole time
    if (OverflowDisabled())
        return;
    if (CountResting() <= DogsAllowedInZone) {
        CalmDown(seconds);
    } else if (gracePeriodPassed_) {
        CountDown(seconds);
    } else if ((graceTimer_ += seconds) >= graceBeforeCountdown) {
        gracePeriodPassed_ = true;
        // The first tick comes at once, also when an earlier countdown has not wound down yet.
        remainingCache_ = std::min(int(allowedTime - gameOverTimer_) + 1, kTicks);
        SetWarningUIActive(true);
    }
}

void DogOverflowingZone::CalmDown(float seconds)
{
    if (WarningActive) {
        if (overflowDeactivate)
            Sonwick::AudioPlayHelper::Play(overflowDeactivate.Get(), Object().Position());
        if (overflowCountdownTick)
            overflowCountdownTick->Pitch = 4;
        SetWarningUIActive(false);
    }
    // The timers wind back at the speed they ran, instead of dropping to zero. After 2 seconds of
    // grace and 3 of countdown, one calm second leaves 1 and 2, so the next overflow gets 1 second
    // of grace and 3 of countdown.
    gracePeriodPassed_ = false;
    if (graceTimer_ > 0)
        graceTimer_ -= seconds;
    if (gameOverTimer_ > 0)
        gameOverTimer_ -= seconds;
}

void DogOverflowingZone::CountDown(float seconds)
{
    gameOverTimer_ += seconds;
    SetWarningUIActive(true);
    const float remaining = allowedTime - gameOverTimer_;
    // With 5 seconds allowed the cache starts at 5. Just below 5 left, int gives 4, so a tick of
    // pitch 5 sounds and the cache becomes 4. The next comes just below 4, the last just below 1
    // with pitch 1.
    if (remaining > 0 && int(remaining) < remainingCache_) {
        if (overflowCountdownTick) {
            overflowCountdownTick->Pitch = float(remainingCache_);
            Sonwick::AudioPlayHelper::Play(overflowCountdownTick.Get(), Object().Position(), this);
        }
        remainingCache_ = int(remaining);
    }
    // This is reached again in further steps while the answer is awaited; awaitingGameOverTest_
    // turns the repeated calls away.
    if (gameOverTimer_ > allowedTime)
        TestGameOver();
}

void DogOverflowingZone::BeginAnew()
{
    graceTimer_ = gameOverTimer_ = 0;
    gracePeriodPassed_ = false;
    remainingCache_ = kTicks;
    SetWarningUIActive(false);
}

Task<void> DogOverflowingZone::TestGameOver()
{
    if (awaitingGameOverTest_)
        co_return;
    // Lives until the coroutine ends, so the timers are reset after the game over is triggered,
    // and also when a listener calls it off.
    const Question question(*this);
    const auto event = std::make_shared<BeforeOverflow>();
    Log::Info("Awaiting BeforeOverflowEvent");
    co_await GameEvents::Post(event);
    Log::Info(std::string("BeforeOverflowEvent complete: result: ") + (event->overflowIsValid ? "True" : "False"));
    if (event->overflowIsValid)
        Instance().TriggerGameOver(GameOverCause::Overflow);
}

// -- the warning

void DogOverflowingZone::AddOverflowFlag(OverflowFlag& flag)
{
    warningFlag_ = &flag;
    SetWarningUIActive(false);
}

void DogOverflowingZone::SetWarningUIActive(bool value)
{
    // Without a flag neither the line nor WarningActive changes, though the timers run on.
    if (!warningFlag_)
        return;
    if (scrollingLine && scrollingLine->IsActiveSelf() != value)
        scrollingLine->SetActive(value);
    WarningActive = value;
    warningFlag_->UpdateFlag(value, allowedTime - gameOverTimer_);
}

/// The alarm rings with the warning, but not while something else is shown, nor once the run is over.
void DogOverflowingZone::OnFrame(float)
{
    const bool isDisabled = OverflowDisabled();
    const bool rings = WarningActive && !isDisabled;
    if (!alarm_.Initialized() || rings == alarm_.IsPlayingAndNotAllFadingOut())
        return;
    if (rings)
        alarm_.Play(Object().Position());
    else
        alarm_.Stop(isDisabled);
}

}  // namespace Scrumble
