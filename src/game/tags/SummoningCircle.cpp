#include "game/tags/DogTag.h"
#include "game/yard/MergeManager.h"

namespace Scrumble::DogTags {

/// Each new hand, 3 dogs of one size merge into a bigger one.
class SummoningCircle final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerHandDrawn, &SummoningCircle::OnNewHand); }

    void OnNewHand()
    {
        for (const Selection<Ref<YardEntity>>& same : Dogs().Sized(Constants::ACE_SIZE, Constants::KING_SIZE).BySize())
            if (same.size() >= 3)
                Merge(same.First(3));
    }
    /// One of the three gives its traits and its place to the others.
    void Merge(Selection<Ref<YardEntity>> dogs)
    {
        Jangle();
        const Ref<YardEntity> sacrifice = dogs.Random();
        std::erase(dogs, sacrifice);
        for (const std::string& trait : sacrifice->TraitKeywords())
            dogs[0]->AddTrait(trait);
        const Vector2 place = sacrifice->Object().Position().XY();
        YardEntity::DestroyYardEntity(sacrifice.Get());
        MergeManager::Instance()->RegisterMergeCandidate(dogs[0].Get(), dogs[1].Get(), place);
    }
};

DEFINE_TAG(SummoningCircle)

}  // namespace Scrumble::DogTags
