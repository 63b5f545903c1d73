#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Miniature dogs stay Miniature when they merge.
class ACentreForAnts final : public DogTag {
    void OnTagStart() override { Inherit(Constants::Traits::Miniature); }
};

DEFINE_TAG(ACentreForAnts)

}  // namespace Scrumble::DogTags
