#include "foundation/helpers/RectExtensions.h"
#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// Pack dogs bring in 2 dogs, of the smallest sizes in your deck if the draw pile has them.
class LittleBuddy final : public DogTag {
    void OnTagStart() override { Listen(&LittleBuddy::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        Pack* pack = IsDog(spawn.Entity.Get()) ? spawn.Entity->TryGetTrait<Pack>() : nullptr;
        const auto smallest = Deck().Sized(Constants::ACE_SIZE, Constants::KING_SIZE).SmallestFirst().First(2);
        if (!pack || !IsPlayedByHand(spawn) || smallest.empty())
            return;
        Jangle();
        pack->SearchFilter = std::to_string(smallest[0]->Size());
        if (smallest.size() < 2)
            return;
        const Vector2 above = spawn.Entity->Object().Position().XY() + Vector2{0, 1.5f};
        Pack::PlayPackCard(std::to_string(smallest[1]->Size()), pack,
                           Vector3(Tamsel::RectExtensions::ClosestEdgePoint(Instance().DropArea(), above)));
    }
};

DEFINE_TAG(LittleBuddy)

}  // namespace Scrumble::DogTags
