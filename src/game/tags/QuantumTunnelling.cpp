#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Zoomy dogs stay Zoomy when they merge.
class QuantumTunnelling final : public DogTag {
    void OnTagStart() override { Inherit(Constants::Traits::Zoomy); }
};

DEFINE_TAG(QuantumTunnelling)

}  // namespace Scrumble::DogTags
