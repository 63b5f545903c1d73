#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a 3 makes a random dog Zoomy.
class HotPotato final : public DogTag {
    void OnTagStart() override { SpreadByMerging(3, Constants::Traits::Zoomy); }
};

DEFINE_TAG(HotPotato)

}  // namespace Scrumble::DogTags
