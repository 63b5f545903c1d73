#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Extra Good dogs stay Extra Good when they merge.
class ExtraExtraGood final : public DogTag {
    void OnTagStart() override { Inherit(Constants::Traits::ExtraGood); }
};

DEFINE_TAG(ExtraExtraGood)

}  // namespace Scrumble::DogTags
