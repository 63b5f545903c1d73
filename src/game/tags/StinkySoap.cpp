#include "game/shops/DogWash.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The dog wash pampers with bad traits.
class StinkySoap final : public DogTag {
    void OnTagStart() override { Hold(DogWash::StinkySoap); }
};

DEFINE_TAG(StinkySoap)

}  // namespace Scrumble::DogTags
