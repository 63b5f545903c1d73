#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Friendly dogs stay Friendly when they merge.
class EndlessJoy final : public DogTag {
    void OnTagStart() override { Inherit(Constants::Traits::Friendly); }
};

DEFINE_TAG(EndlessJoy)

}  // namespace Scrumble::DogTags
