#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Digs dogs keep Digs when they merge.
class ThroughTheWorld final : public DogTag {
    void OnTagStart() override { Inherit(Constants::Traits::Digs); }
};

DEFINE_TAG(ThroughTheWorld)

}  // namespace Scrumble::DogTags
