#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Sell this to turn every 2 to 9 in the yard into an Ace.
class Acepocalypse final : public DogTag {
    void OnTagDestroy() override
    {
        if (!IsBeingSold)
            return;
        Jangle();
        for (const Ref<YardEntity>& dog : Dogs().Sized(2, 9))
            Spawning::ChangeEntity(dog.Get(), CardData::ForDog(Constants::ACE_SIZE, dog->TraitKeywords()), this);
    }
};

DEFINE_TAG(Acepocalypse)

}  // namespace Scrumble::DogTags
