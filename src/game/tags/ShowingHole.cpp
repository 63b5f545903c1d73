/*
 * Hands GiveEvery a size test and the trait to give when the tag starts.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 5s have Digs.
class ShowingHole final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity& dog) { return dog.Size() == 5; }, {Constants::Traits::Digs});
    }
};

DEFINE_TAG(ShowingHole)

}  // namespace Scrumble::DogTags
