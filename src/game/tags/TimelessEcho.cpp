#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Barky dogs stay Barky when they merge.
class TimelessEcho final : public DogTag {
    void OnTagStart() override { Inherit(Constants::Traits::Barky); }
};

DEFINE_TAG(TimelessEcho)

}  // namespace Scrumble::DogTags
