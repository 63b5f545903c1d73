#include "game/tags/DogTag.h"

namespace Scrumble {

/// Digs dogs keep Digs when they merge.
class ThroughTheWorld final : public DogTag {
    void OnTagStart() override { Inherit(Constants::Traits::Digs); }
};

DEFINE_TAG(ThroughTheWorld)

}  // namespace Scrumble
