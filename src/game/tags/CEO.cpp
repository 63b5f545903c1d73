/*
 * Replaces a dog that was just promoted with one a size bigger, while a King stays as it is.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs promoted in the yard go up one more.
class CEO final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnDogPromoted, &CEO::PracticeRuthlessCapitalism); }

    void PracticeRuthlessCapitalism(Ref<Dog> dog)
    {
        Jangle();
        if (!dog || dog->IsDestroyed() || dog->Size() == Constants::KING_SIZE)
            return;
        // Size, traits and place are read before the dog is destroyed; a 6 returns as a 7.
        const CardDataPtr record = CardData::ForDog(dog->Size() + 1, dog->TraitKeywords());
        const Vector3 place = dog->Object().Position();
        YardEntity::DestroyYardEntity(dog.Get());
        dog->successor = Spawning::SpawnEntity(record, place);
    }
};

DEFINE_TAG(CEO)

}  // namespace Scrumble::DogTags
