#include "game/shops/DogWash.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The dog wash always offers Cut.
class SnipSnip final : public DogTag {
    void OnTagStart() override { Hold(DogWash::ForceSnip); }
};

DEFINE_TAG(SnipSnip)

}  // namespace Scrumble::DogTags
