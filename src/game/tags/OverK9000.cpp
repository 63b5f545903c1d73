/*
 * Waits for a merge with a 9 among its parents, then picks a random deck record from Ace to Queen
 * and raises it by one of two routes, depending on whether that very record is in the hand.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a 9 promotes a random dog in your deck.
class OverK9000 final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &OverK9000::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().Sized(9).empty())
            return;
        PromoteAny();
        Jangle();
    }
    /// Makes Kings, too.
    static void PromoteAny()
    {
        const CardDataPtr record = Deck().Dogs().Sized(Constants::ACE_SIZE, Constants::QUEEN_SIZE).Random();
        if (!record)
            return;
        // Compares the record itself, not its size: another card of the same size in the hand
        // doesn't count.
        const auto isSame = [&](const Card& card) { return card.Data() == record; };
        if (HandCards().Where(isSame).empty())
            PromoteInDeck(record, Constants::KING_SIZE);
        else
            record->Promote();
    }
};

DEFINE_TAG(OverK9000)

}  // namespace Scrumble::DogTags
