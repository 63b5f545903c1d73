#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a 4 makes a random dog Friendly.
class Sniffers final : public DogTag {
    void OnTagStart() override { SpreadByMerging(4, Constants::Traits::Friendly); }
};

DEFINE_TAG(Sniffers)

}  // namespace Scrumble::DogTags
