#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Missing a goal promotes 3 dogs in the yard and makes them Stinky.
class DirtyShortcut final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPunished, &DirtyShortcut::OnMissedGoal); }

    void OnMissedGoal()
    {
        Jangle();
        for (const Ref<YardEntity>& dog : BornDogs().Sized(Constants::ACE_SIZE, Constants::QUEEN_SIZE).Random(3)) {
            dog->AddTrait(Constants::Traits::Stinky);
            Promote(*dog);
        }
    }
};

DEFINE_TAG(DirtyShortcut)

}  // namespace Scrumble::DogTags
