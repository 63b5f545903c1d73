#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// Pack dogs bring in 3 copies of the smallest dog in the yard, with Fleas.
class LittleLitter final : public DogTag {
    void OnTagStart() override { Listen(Pack::OnPack, &LittleLitter::OnPack); }

    void OnPack(Pack& pack) { Listen(pack.OverridePackAction, &LittleLitter::BringPuppies); }
    void BringPuppies(Pack&)
    {
        const auto dogs = Dogs().Sized(Constants::ACE_SIZE, Constants::KING_SIZE).SmallestFirst();
        if (dogs.empty())
            return;
        Jangle();
        ThrowThree(*dogs.front()->EntityData());
    }
};

DEFINE_TAG(LittleLitter)

}  // namespace Scrumble::DogTags
