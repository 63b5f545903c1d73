#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Two Queens in the yard win the run.
class CloseEnough final : public DogTag {
    void OnTagStart() override
    {
        Listen(&CloseEnough::OnSpawn);
        check_ = CountQueens() > 0;
    }
    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (!IsDog(spawn.Entity.Get()) || spawn.Entity->Size() != Constants::QUEEN_SIZE)
            return;
        Jangle();
        check_ = true;
        AnswerLater(ToCopy, [this] { Check(); });  // others may take her from the yard
    }

    void OnLateFrame(float) override { Check(); }
    void Check()
    {
        if (!check_ || Instance().IsPaused())
            return;
        check_ = false;
        if (!Instance().GameWon() && CountQueens() >= 2)
            Instance().TriggerGameOver(GameOverCause::Victory);
    }
    static std::size_t CountQueens() { return Dogs().Sized(Constants::QUEEN_SIZE).size(); }

    bool check_ = false;
};

DEFINE_TAG(CloseEnough)

}  // namespace Scrumble::DogTags
