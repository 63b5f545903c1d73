#include "game/tags/DogTag.h"
#include "game/yard/traits/Crated.h"

namespace Scrumble::DogTags {

/// Crated dogs are promoted when their crate opens.
class PassingGrade final : public DogTag {
    void OnTagStart() override
    {
        Listen(&PassingGrade::OnUncrated);
        Listen(GameEvents::OnMerge, &PassingGrade::OnMerge);
    }
    void OnUncrated(Crated::Event::OnUncrated& crate)
    {
        if (!IsDog(crate.YardEntity.Get()) || crate.YardEntity->isMerging)
            return;
        Jangle();
        if (crate.YardEntity->IsSpawning)
            PromoteAfterwards({crate.YardEntity});  // it has Fleas, and must land first
        else
            Promote(*crate.YardEntity);
    }
    /// Two crated ones merge only if another effect makes them.
    void OnMerge(const MergeEventPtr& merge)
    {
        const Dog* dog = merge->ResultingDog();
        if (merge->Parents().With(Constants::Traits::Crated).size() < 2 || !dog || dog->Size() == Constants::KING_SIZE)
            return;
        std::vector<std::string> traits = dog->TraitKeywords();
        std::erase(traits, Constants::Traits::Crated);
        if (YardEntity* promoted = merge->ReplaceResult(CardData::ForDog(dog->Size() + 1, traits), this))
            GameEvents::OnDogPromoted(dynamic_cast<Dog*>(promoted));
    }
};

DEFINE_TAG(PassingGrade)

}  // namespace Scrumble::DogTags
