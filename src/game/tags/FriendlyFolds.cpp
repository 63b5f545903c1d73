#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 3s are Friendly.
class FriendlyFolds final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity& dog) { return dog.Size() == 3; }, {Constants::Traits::Friendly}, true);
    }
};

DEFINE_TAG(FriendlyFolds)

}  // namespace Scrumble::DogTags
