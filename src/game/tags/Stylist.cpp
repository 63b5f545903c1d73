#include "game/shops/DogWash.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// All tools of the dog wash may be used.
class Stylist final : public DogTag {
    void OnTagStart() override { Hold(DogWash::AllowAllChoices); }
};

DEFINE_TAG(Stylist)

}  // namespace Scrumble::DogTags
