#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/rules/Discipline.h"
#include "game/run/GoalManager.h"

namespace Scrumble {

/// Until the next goal is met, missing one ends the run.
class StuckInside final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Lose"}; }

    void OnStart() override
    {
        ShowReminder();
        PlaySounds();
        Listen(GameEvents::OnPunished, &StuckInside::OnMissedGoal);
        Listen(GameEvents::OnGoalCompleted, &StuckInside::PlayerWon);
    }
    void PlayerWon() { End(); }
    void OnMissedGoal() { Run(&StuckInside::LoseTheGame); }
    Task<> LoseTheGame()
    {
        co_await GoalManager::AfterMissedGoal();
        Scrumble::Instance().TriggerGameOver(GameOverCause::Overflow);
        End();
    }
};

DEFINE_CLASS(StuckInside)

}  // namespace Scrumble
