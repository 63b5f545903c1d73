#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Sell this to get an Uncommon tag.
class BargainHunter final : public DogTag {
    void OnTagDestroy() override
    {
        if (IsBeingSold)
            GiveRandomTag([](const DogTag& tag) { return tag.Rarity() == Tamsel::Rarity::Uncommon; });
    }
};

DEFINE_TAG(BargainHunter)

}  // namespace Scrumble::DogTags
