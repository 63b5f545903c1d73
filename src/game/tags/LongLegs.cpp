#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 10s and bigger are Zoomy, unless they were promoted.
class LongLegs final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity& dog) { return dog.Size() >= 10; }, {Constants::Traits::Zoomy});
    }
};

DEFINE_TAG(LongLegs)

}  // namespace Scrumble::DogTags
