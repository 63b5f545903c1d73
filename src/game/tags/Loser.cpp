/*
 * Picks two different dogs at random and registers them as a merge candidate halfway between their
 * positions.
 */
#include "game/tags/DogTag.h"
#include "game/yard/MergeManager.h"

namespace Scrumble::DogTags {

/// Missing a goal makes 2 random dogs merge, whatever their size.
class Loser final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPunished, &Loser::OnMissedGoal); }

    void OnMissedGoal()
    {
        const Selection<Ref<YardEntity>> dogs = BornDogs();
        // A lone dog would leave the second pick nothing to choose from.
        if (dogs.size() < 2)
            return;
        Jangle();
        const Ref<YardEntity> one = dogs.Random();
        const Ref<YardEntity> other = dogs.Where([&](const YardEntity& dog) { return &dog != one.Get(); }).Random();
        // For dogs at x 2 and x 6, the merge is registered at x 4.
        const Vector3 middle = (one->Object().Position() + other->Object().Position()) * 0.5f;
        MergeManager::Instance()->RegisterMergeCandidate(one.Get(), other.Get(), middle.XY());
    }
};

DEFINE_TAG(Loser)

}  // namespace Scrumble::DogTags
