#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Sell this to get a random Rare tag.
class LuxuryShopper final : public DogTag {
    void OnTagDestroy() override
    {
        if (IsBeingSold)
            GiveRandomTag([](const DogTag& tag) { return tag.Rarity() == Tamsel::Rarity::Rare; });
    }
};

DEFINE_TAG(LuxuryShopper)

}  // namespace Scrumble::DogTags
