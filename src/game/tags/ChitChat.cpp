#include "game/tags/DogTag.h"
#include "game/yard/traits/Barky.h"

namespace Scrumble::DogTags {

/// Barky dogs bark twice.
class ChitChat final : public DogTag {
    void OnTagStart() override { Hold(Barky::AdditionalBark); }
};

DEFINE_TAG(ChitChat)

}  // namespace Scrumble::DogTags
