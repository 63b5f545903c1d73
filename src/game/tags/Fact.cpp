#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Every dog is Extra Good.
class Fact final : public DogTag {
    void OnTagStart() override
    {
        GiveEvery([](const ICardEntity&) { return true; }, {Constants::Traits::ExtraGood}, true);
    }
};

DEFINE_TAG(Fact)

}  // namespace Scrumble::DogTags
