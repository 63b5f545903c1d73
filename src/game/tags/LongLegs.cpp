#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 10s and bigger are Zoomy, unless they were promoted.
class LongLegs final : public DogTag {
    void OnTagStart() override
    {
        const auto isLarge = [](const ICardEntity& dog) { return dog.Size() >= Constants::TEN_SIZE; };
        // Without a jangle: nobody has come.
        for (const Ref<YardEntity>& dog : Dogs().Where(isLarge))
            dog->AddTrait(Constants::Traits::Zoomy);
        GiveNewOnes(isLarge, {Constants::Traits::Zoomy});
    }
};

DEFINE_TAG(LongLegs)

}  // namespace Scrumble::DogTags
