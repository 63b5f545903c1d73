/*
 * Looks in each late frame for one dog of every size from 1 to 5 and trades the five for a card.
 * The search is complete before a dog is destroyed, so a row with a gap costs nothing.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// An Ace, 2, 3, 4 and 5 in the yard become a Fostered 9 with 3 or 4 good traits.
class StraightDog final : public DogTag {
    void OnLateFrame(float) override
    {
        if (Instance().IsPaused())
            return;
        Selection<Ref<YardEntity>> straight;
        for (int size = 1; size <= 5; ++size) {
            const auto dogs = Dogs().Sized(size);
            if (dogs.empty())
                return;
            straight.push_back(dogs[0]);
        }
        Jangle();
        for (const Ref<YardEntity>& dog : straight)
            YardEntity::DestroyYardEntity(dog.Get());
        GiveNine();
    }
    void GiveNine()
    {
        const CardDataPtr nine = CardData::ForDog(9, {Constants::Traits::Fostered});
        const int traits = Instance().RandomInt(3, 5);
        // Each trait goes onto the record before the next is picked, so the next pick is made with
        // it already there.
        for (int i = 0; i < traits; ++i)
            nine->AddBehaviour(RandomNewTrait(*nine, Constants::Traits::GoodBehaviourKeys()));
        GiveCard(nine);
    }
};

DEFINE_TAG(StraightDog)

}  // namespace Scrumble::DogTags
