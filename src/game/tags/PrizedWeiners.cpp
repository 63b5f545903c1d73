#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// 4s are Showdogs.
class PrizedWeiners final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity& dog) { return dog.Size() == 4; }, {Constants::Traits::Showdog});
    }
};

DEFINE_TAG(PrizedWeiners)

}  // namespace Scrumble::DogTags
