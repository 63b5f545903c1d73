#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Showdogs stay Showdogs when they merge.
class PrizedLineage final : public DogTag {
    void OnTagStart() override { Inherit(Constants::Traits::Showdog); }
};

DEFINE_TAG(PrizedLineage)

}  // namespace Scrumble::DogTags
