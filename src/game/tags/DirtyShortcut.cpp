#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Missing a goal promotes 3 dogs in the yard and makes them Stinky.
class DirtyShortcut final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPunished, &DirtyShortcut::OnMissedGoal); }

    void OnMissedGoal()
    {
        Jangle();
        Selection<Ref<YardEntity>> dogs = Dogs().Sized(Constants::ACE_SIZE, Constants::QUEEN_SIZE);
        for (int i = 0; i < 3 && !dogs.empty(); ++i) {
            const Ref<YardEntity> dog = dogs.Random();
            std::erase(dogs, dog);
            dog->AddTrait(Constants::Traits::Stinky);
            Promote(*dog);
        }
    }
};

DEFINE_TAG(DirtyShortcut)

}  // namespace Scrumble::DogTags
