#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// A second Queen in the yard wins the run. One that was promoted only counts when the next one comes.
class CloseEnough final : public DogTag {
    void OnTagStart() override
    {
        Listen(&CloseEnough::OnSpawn);
        Listen(GameEvents::OnMerge, &CloseEnough::OnMerge);
        check_ = CountQueens() > 0;
    }
    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (!spawn.Promotion)
            Greet(spawn.Entity.Get());
    }
    void OnMerge(const MergeEventPtr& merge) { Greet(merge->ResultingDog()); }
    void Greet(const YardEntity* dog)
    {
        if (!IsDog(dog) || dog->Size() != Constants::QUEEN_SIZE)
            return;
        Jangle();
        check_ = true;
    }

    void OnLateFrame(float) override
    {
        if (!check_ || Instance().IsPaused())
            return;
        check_ = false;
        if (!Instance().GameWon() && CountQueens() >= 2)
            Instance().TriggerGameOver(GameOverCause::Victory);
    }
    static std::size_t CountQueens() { return DogsInSight().Sized(Constants::QUEEN_SIZE).size(); }

    bool check_ = false;
};

DEFINE_TAG(CloseEnough)

}  // namespace Scrumble::DogTags
