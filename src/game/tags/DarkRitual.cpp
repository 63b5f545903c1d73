#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Five dogs of one size in the yard turn into a Timid, Royal, Crated Queen.
class DarkRitual final : public DogTag {
    void OnLateFrame(float) override
    {
        if (Instance().IsPaused())
            return;
        for (const Selection<Ref<YardEntity>>& dogs : Dogs().BySize()) {
            if (dogs.size() < 5)
                continue;
            Jangle();
            for (const Ref<YardEntity>& dog : dogs.First(5))
                YardEntity::DestroyYardEntity(dog.Get());
            Summon();
            return;
        }
    }

    /// At once, or a run that is left in between would have neither her nor the five.
    static void Summon()
    {
        YardEntity* queen = Spawning::SpawnEntity(CardData::ForDog(Constants::QUEEN_SIZE, {"Timid", "Royal", "Crated"}),
                                                  Instance().RandomTopPlayablePosition());
        queen->TurnRed();
    }
};

DEFINE_TAG(DarkRitual)

}  // namespace Scrumble::DogTags
