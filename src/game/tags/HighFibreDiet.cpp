/*
 * Answers a merge that has a Stinky parent by promoting one random record. Cards in hand go first,
 * and the rest of the deck gets its turn only if no hand card qualifies.
 */
#include "foundation/helpers/ListExtensions.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Stinky dog promotes a Stinky dog up to 9 in your hand or deck.
class HighFibreDiet final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &HighFibreDiet::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().With(Constants::Traits::Stinky).empty())
            return;
        const auto stinky = Deck().Dogs().Sized(Constants::ACE_SIZE, 9).With(Constants::Traits::Stinky);
        // Matches a card by its record being one of those in stinky, so the size and trait limits
        // above hold for the hand as well.
        const auto isStinky = [&](const Card& card) {
            return std::ranges::any_of(stinky, [&](const CardDataPtr& dog) { return dog == card.Data(); });
        };
        if (const Ref<Card> card = Tamsel::ListExtensions::Random(HandCards().Where(isStinky)))
            EditInHand(*card, [](CardData& dog) { dog.Promote(10); });
        else if (const CardDataPtr record = Tamsel::ListExtensions::Random(stinky))
            PromoteInDeck(record, 10);
    }
};

DEFINE_TAG(HighFibreDiet)

}  // namespace Scrumble::DogTags
