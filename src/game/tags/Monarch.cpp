/*
 * Lets the arrival of one dog hand a trait to a random few of the others.
 */
#include "foundation/helpers/ListExtensions.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// When a Royal dog arrives, 5 other dogs become Miniature.
class Monarch final : public DogTag {
    void OnTagStart() override { Listen(&Monarch::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (!IsDog(spawn.Entity.Get()) || !spawn.Entity->HasTrait(Constants::Traits::Royal))
            return;
        Jangle();
        // Dogs that are Miniature already are left out, so they don't use up any of the five
        // places.
        Selection<Ref<YardEntity>> subjects = Dogs().Without(Constants::Traits::Miniature);
        std::erase(subjects, spawn.Entity);
        Tamsel::ListExtensions::Shuffle(subjects);
        // With fewer than five candidates, all of them change.
        for (const Ref<YardEntity>& dog : subjects.First(5))
            dog->AddTrait(Constants::Traits::Miniature);
    }
};

DEFINE_TAG(Monarch)

}  // namespace Scrumble::DogTags
