/*
 * Watches score and hand count during a match and turns them into rewards and punishments. Its
 * listeners are added when the game has started, since the player's values are settled by then.
 * Enough points lead to TriggerReward, which starts both counts afresh; a new hand that is asked
 * for when none is left waits in BeforeNewHand while the player is punished. The goal and the
 * number of hands belong to Player, while the counters are shared variables that other code
 * changes too.
 */
#include "game/run/GoalManager.h"

#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/common/SharedVariables.h"
#include "game/common/ShopType.h"
#include "game/effects/ParticleManager.h"
#include "game/run/GameManager.h"
#include "game/yard/MergeManager.h"

namespace Scrumble {

namespace {

Ref<GoalManager> instance;

Player* ThePlayer()
{
    return Scrumble::Instance().Player();
}

}  // namespace

GoalManager::GoalManager()
    : HandsPlayed(SharedVariables::Int("handsPlayed")),
      PlayerPoints(SharedVariables::Int("score")),
      CurrentPointsTarget(SharedVariables::Int("currentPointsTarget")),
      HandsRemaining(SharedVariables::Int("handsRemaining")),
      TotalHandsPlayed(SharedVariables::Int("goalTotalHands"))
{
}

GoalManager* GoalManager::Instance()
{
    return instance.Get();
}

void GoalManager::ResetStatics()
{
    instance = nullptr;
    AbdicateEffectActive = false;
}

engine::Collider* GoalManager::Collider()
{
    return instance ? instance->collider.Get() : nullptr;
}

int GoalManager::CurrentGoal()
{
    return ThePlayer()->CurrentGoal();
}

int GoalManager::HandsPerGoal()
{
    return ThePlayer()->HandsPerGoal;
}

void GoalManager::SetHandsPerGoal(int hands)
{
    ThePlayer()->HandsPerGoal = hands;
    // A new limit leaves HandsPlayed as it is, so no listener would refresh the display.
    if (instance)
        instance->ShowHandsLeft();
}

bool GoalManager::PedigreeMode()
{
    return ThePlayer()->PedigreeMode;
}

void GoalManager::OnStart()
{
    instance = this;
    // One event object serves all goals, which is why TriggerReward has to clear the callback of
    // the last one.
    rewardEvent_ = std::make_shared<RewardEvent>();
    GameEvents::AddListener(this, &GoalManager::OnGameStarted);
}

void GoalManager::OnDestroy()
{
    // A newer manager may have registered itself by now, and its entry must survive the end of
    // this one.
    if (instance == this)
        instance = nullptr;
}

ListenerResponse GoalManager::OnGameStarted(Tamsel::Game::Event::GameStarted&)
{
    Listen(PlayerPoints, &GoalManager::CheckPoints);
    Listen(HandsPlayed, &GoalManager::CountHands);
    GameEvents::AddListener(this, &GoalManager::BeforeNewHand);
    // A continued run may have brought its values before anyone listened, so both are judged once
    // by hand.
    CheckPoints(PlayerPoints);
    CountHands(HandsPlayed);
    return ListenerResponse::Continue;
}

void GoalManager::OnFrame(float)
{
    // Others move the goal too: a finished one, endless mode.
    CurrentPointsTarget = CurrentGoal();
}

void GoalManager::CheckPoints(int points)
{
    if (!PedigreeMode() && points >= CurrentGoal())
        TriggerReward();
}

void GoalManager::CountHands(int hands)
{
    if (PedigreeMode())
        return;
    TotalHandsPlayed += 1;
    ShowHandsLeft();
    CurrentPointsTarget = CurrentGoal();
}

void GoalManager::ShowHandsLeft()
{
    // With 5 hands per goal, 2 played leave 3, and 6 played leave 0 instead of -1. The inner max
    // keeps the upper bound from falling below 0, which std::clamp doesn't allow.
    HandsRemaining = std::clamp(HandsPerGoal() - HandsPlayed, 0, std::max(HandsPerGoal(), 0));
}

void GoalManager::TriggerReward()
{
    // Read once at the start, since a listener of OnGoalCompleted may move the goal on while the
    // event still has to tell the one that was met.
    const int goal = CurrentGoal();
    rewardEvent_->currentGoal = goal;
    rewardEvent_->_rewardCallback = nullptr;
    Tamsel::Attempt("OnGoalCompleted", [&] { GameEvents::OnGoalCompleted.Invoke(goal); });
    if (pointsGoalSuccessSFX)
        Sonwick::AudioPlayHelper::Play(pointsGoalSuccessSFX.Get(), Object().Position());
    // Listeners get their chance to store a callback here, so this has to come before GetReward
    // looks for one.
    GameEvents::Post(rewardEvent_);
    Tamsel::Attempt("the reward of a goal", [&] { rewardEvent_->GetReward(); });
    ResetHandsGoals();
    // Points beyond the goal aren't carried over: 130 points for a goal of 100 leave 0, not 30.
    // The assignment comes last, so that listeners of the reward still find the score that earned
    // it.
    PlayerPoints = 0;
}

void GoalManager::RewardEvent::GetReward()
{
    if (_rewardCallback)
        _rewardCallback();
    else
        ShowDogWash();
}

void GoalManager::RewardEvent::ShowDogWash()
{
    if (instance && instance->HandsIndicator)
        PlayDogWash(instance->HandsIndicator->Position(), instance.Get());
}

void GoalManager::PlayDogWash(Vector3 from, IEventOrigin* origin)
{
    NonPlayerCardManager* cards = NonPlayerCardManager::Instance();
    if (!cards || !Constants::GetComponent("OpenDogWash"))
        return;
    // The card is made on the spot with the ID -1 and isn't looked up in the catalogue; its
    // keyword "OpenDogWash" needs the component that was checked above.
    const auto record = std::make_shared<CardData>(-1, "trainer_dog_wash", "DogWash",
                                                   std::vector<std::string>{"Dog Wash", "OpenDogWash"});
    if (Card* card = cards->PlayCard(record, from, cards->CenterFocusPosition(), origin))
        card->OverrideSorting(true, "Shop", -1);
}

void GoalManager::ResetHandsGoals()
{
    Scrumble::Instance().LogFrom(*this,
                                 std::string("GoalManager - Resetting Hands? ") + (PedigreeMode() ? "False" : "True"));
    if (!PedigreeMode())
        HandsPlayed = 0;
}

Task<ListenerResponse> GoalManager::BeforeNewHand(std::shared_ptr<CardEvents::BeforeNewHand> event)
{
    // Asked anew after the wait, because points that land meanwhile can trigger the reward, which
    // sets HandsPlayed back to 0.
    const auto handsAreLeft = [this] { return PedigreeMode() || HandsPlayed < HandsPerGoal(); };
    if (handsAreLeft())
        co_return ListenerResponse::Continue;
    // What is still on its way may meet the goal after all.
    while (ParticleManager::ActiveParticlesCount() > 0)
        co_await GameEvents::GameplayYield();
    if (handsAreLeft())
        co_return ListenerResponse::Continue;

    // The hand count is set to 0 below, so the event is told not to add this hand to it.
    event->incrementHandCount = false;
    co_await TriggerPunishment();
    ResetHandsGoals();
    co_return ListenerResponse::Continue;
}

void GoalManager::EndPunishment()
{
    // GameManager::ReturnFromShop calls this when the discipline shop closes, before the next shop
    // opens.
    ThePlayer()->DisciplineIsDue = false;
    // At once, or a run that is left in this moment would be punished again.
    if (instance)
        instance->ResetHandsGoals();
}

Task<void> GoalManager::TriggerPunishment()
{
    Tamsel::Attempt("OnPunished", [] { GameEvents::OnPunished.Raise(); });
    // The missed goal has been announced even so; what Abdicate spares the player is the sound and
    // the shop.
    if (AbdicateEffectActive) {
        ResetHandsGoals();
        co_return;
    }
    if (pointsGoalFailSFX)
        Sonwick::AudioPlayHelper::Play(pointsGoalFailSFX.Get(), Object().Position());
    co_await LetPlayerChoose();
}

Task<void> GoalManager::LetPlayerChoose()
{
    // Set before the first wait, because the flag is saved with the run: if the player leaves now,
    // StartMatchInstance asks for the choice again.
    ThePlayer()->DisciplineIsDue = true;
    // Tags promote or merge dogs because of a missed goal. A King among them wins the run.
    do
        co_await GameEvents::GameplayYield();
    while (MergeManager::Instance()->HasPending());  // a fast screen shows several frames in a step
    const Ref<Shop> shop = co_await GameManager::Instance()->LoadShop(ShopType::Discipline);
    // A discipline that waits in shopLoadStack opens later, and the flag has to last until then.
    // If it is neither open nor waiting, no closing shop would ever clear the flag, so it is
    // cleared here.
    if (!shop && std::ranges::count(GameManager::Instance()->shopLoadStack, ShopType::Discipline) == 0)
        ThePlayer()->DisciplineIsDue = false;
    // Holds back the new hand until the shop is closed or another one has taken its place.
    while (shop && GameEvents::ActiveShop.Current() == shop)
        co_await GameEvents::GameplayYield();
}

}  // namespace Scrumble
