#include "game/tags/DogTag.h"

namespace Scrumble {

/// Showdogs stay Showdogs when they merge.
class PrizedLineage final : public DogTag {
    void OnTagStart() override { Inherit(Constants::Traits::Showdog); }
};

DEFINE_TAG(PrizedLineage)

}  // namespace Scrumble
