/*
 * When sold, picks replacements for the other tags, removes those tags, then gives the picks.
 */
#include "game/cards/TagHand.h"
#include "game/run/Player.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Sell this to swap every other tag for one of higher rarity.
class YardSale final : public DogTag {
    void OnTagDestroy() override
    {
        // Ending in another way swaps nothing.
        if (!IsBeingSold)
            return;
        const std::vector<Ref<Card>> others = Instance().Player()->tagHolder->Staying();
        std::vector<const DogTag*> better;
        for (const Ref<Card>& other : others) {
            // Index 1 looks for 2; index 3 stays at 3.
            const int level = std::min(other->Data()->Rarity().ToIndex() + 1, 3);
            const DogTag* tag = RandomTag([&](const DogTag& candidate) {
                // Compared by address, so no tag is picked twice.
                return candidate.Rarity() == Tamsel::Rarity::ByIndex(level) &&
                       std::ranges::find(better, &candidate) == better.end();
            });
            if (tag)
                better.push_back(tag);
        }
        // Tags for which no replacement was found go too.
        for (const Ref<Card>& other : others)
            Instance().Player()->tagHolder->RemoveTagFromDeck(other->Data());
        for (const DogTag* tag : better)
            GiveTag(*tag);
    }
};

DEFINE_TAG(YardSale)

}  // namespace Scrumble::DogTags
