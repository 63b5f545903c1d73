#include "game/shops/CardShop.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// New dogs at the pet shop are Cool.
class Slick final : public DogTag {
    void OnTagStart() override { Hold(CardShop::ApplyCoolToDogs); }
};

DEFINE_TAG(Slick)

}  // namespace Scrumble::DogTags
