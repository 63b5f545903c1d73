#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Aces, 2s and 3s are Miniature.
class Puppies final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity& dog) { return dog.Size() <= 3; }, {Constants::Traits::Miniature});
    }
};

DEFINE_TAG(Puppies)

}  // namespace Scrumble::DogTags
