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
        if (const Ref<Card> card = AnyStinky(HandCards()))
            EditInHand(*card, [](CardData& record) { record.SetSize(record.Size() + 1); });
        else if (const CardDataPtr record = AnyStinky(Deck()))
            PromoteInDeck(record);
    }
    template <class Pointer>
    static Pointer AnyStinky(const Selection<Pointer>& cards)
    {
        return Tamsel::ListExtensions::Random(
            cards.Dogs().Sized(Constants::ACE_SIZE, 9).With(Constants::Traits::Stinky));
    }
};

DEFINE_TAG(HighFibreDiet)

}  // namespace Scrumble::DogTags
