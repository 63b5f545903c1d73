#include "foundation/helpers/RectExtensions.h"
#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// Pack dogs that you play bring in 2 dogs, of the smallest sizes in your deck if the draw pile has them.
class LittleBuddy final : public DogTag {
    void OnTagStart() override { Listen(&LittleBuddy::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        const YardEntity& dog = *spawn.Entity;
        Pack* pack = IsPlayedByHand(spawn) && IsDog(&dog) ? dog.TryGetTrait<Pack>() : nullptr;
        if (!pack)
            return;
        const auto smallest = Deck().Sized(Constants::ACE_SIZE, Constants::KING_SIZE).SmallestFirst().First(2);
        if (smallest.empty())
            return;
        Jangle();
        pack->SearchFilter = std::to_string(smallest[0]->Size());
        if (smallest.size() < 2)
            return;
        const Vector2 above = dog.Object().Position().XY() + Vector2{0, 1.5f};
        Pack::PlayPackCard(std::to_string(smallest[1]->Size()), this,
                           Vector3(Tamsel::RectExtensions::ClosestEdgePoint(Instance().DropArea(), above)));
    }
};

DEFINE_TAG(LittleBuddy)

}  // namespace Scrumble::DogTags
