#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble::DogTags {

/// Dogs brought by Pack dogs land on a dog of their own size.
class Shepherd final : public DogTag {
    void OnTagStart() override { Hold(Pack::ShepherdActive); }
};

DEFINE_TAG(Shepherd)

}  // namespace Scrumble::DogTags
