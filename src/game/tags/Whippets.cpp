#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 10s have every good trait.
class Whippets final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity& dog) { return dog.Size() == 10; }, Constants::Traits::GoodBehaviourKeys());
    }
};

DEFINE_TAG(Whippets)

}  // namespace Scrumble::DogTags
