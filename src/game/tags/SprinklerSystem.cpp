#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs up to 4 are Zoomy.
class SprinklerSystem final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity& dog) { return dog.Size() <= 4; }, {Constants::Traits::Zoomy});
    }
};

DEFINE_TAG(SprinklerSystem)

}  // namespace Scrumble::DogTags
