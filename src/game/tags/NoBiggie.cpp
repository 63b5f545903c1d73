#include "game/tags/DogTag.h"

namespace Scrumble {

/// Cool dogs stay Cool when they merge.
class NoBiggie final : public DogTag {
    void OnTagStart() override { Inherit(Constants::Traits::Cool); }
};

DEFINE_TAG(NoBiggie)

}  // namespace Scrumble
