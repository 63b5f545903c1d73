#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Dogs without traits become Timid and Extra Good.
class Cautious final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity& dog) { return dog.EntityData()->Behaviours().empty(); },
                  {Constants::Traits::Timid, Constants::Traits::ExtraGood});
    }
};

DEFINE_TAG(Cautious)

}  // namespace Scrumble::DogTags
