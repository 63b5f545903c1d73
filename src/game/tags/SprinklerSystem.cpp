#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs up to 4 are Zoomy.
class SprinklerSystem final : public DogTag {
    void OnTagStart() override
    {
        const auto isSmall = [](const ICardEntity& dog) { return dog.Size() <= 4; };
        // Without a jangle: nobody has come.
        for (const Ref<YardEntity>& dog : BornDogs().Where(isSmall))
            dog->AddTrait(Constants::Traits::Zoomy);
        GiveNewOnes(isSmall, {Constants::Traits::Zoomy});
    }
};

DEFINE_TAG(SprinklerSystem)

}  // namespace Scrumble::DogTags
