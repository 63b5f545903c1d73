#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/rules/Discipline.h"

namespace Scrumble {

/// Until the next goal is met, missing one ends the run.
class StuckInside final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Lose"}; }

    void OnStart() override
    {
        ShowReminder();
        PlaySounds();
        Listen(GameEvents::OnPunished, &StuckInside::LoseTheGame);
        Listen(GameEvents::OnGoalCompleted, &StuckInside::PlayerWon);
    }
    void PlayerWon() { End(); }
    void LoseTheGame()
    {
        Scrumble::Instance().TriggerGameOver(GameOverCause::Overflow);
        End();
    }
};

DEFINE_CLASS(StuckInside)

}  // namespace Scrumble
