#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Sell this to get a random Legendary tag.
class AntiquesRoadshow final : public DogTag {
    void OnTagDestroy() override
    {
        if (IsBeingSold)
            GiveRandomTag([](const DogTag& tag) { return tag.Rarity() == Tamsel::Rarity::Legendary; });
    }
};

DEFINE_TAG(AntiquesRoadshow)

}  // namespace Scrumble::DogTags
