#include "game/shops/DogWash.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The dog wash always offers Miniature.
class Teeny final : public DogTag {
    void OnTagStart() override { Hold(DogWash::ForceMiniaturePamper); }
};

DEFINE_TAG(Teeny)

}  // namespace Scrumble::DogTags
