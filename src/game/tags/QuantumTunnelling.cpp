#include "game/tags/DogTag.h"

namespace Scrumble {

/// Zoomy dogs stay Zoomy when they merge.
class QuantumTunnelling final : public DogTag {
    void OnTagStart() override { Inherit(Constants::Traits::Zoomy); }
};

DEFINE_TAG(QuantumTunnelling)

}  // namespace Scrumble
