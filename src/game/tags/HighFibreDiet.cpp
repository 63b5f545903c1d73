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
            EditInHand(*card, [](CardData& dog) { dog.Promote(10); });
        else if (const CardDataPtr record = AnyStinky(Deck()))
            PromoteInDeck(record, 10);
    }
    /// A 9 that is promoted already counts as a 10.
    template <class Pointer>
    static Pointer AnyStinky(const Selection<Pointer>& cards)
    {
        return Tamsel::ListExtensions::Random(cards.Where(Soon([](const CardData& dog) {
            return IsDog(&dog) && dog.Size() >= Constants::ACE_SIZE && dog.Size() <= 9 &&
                   dog.HasTrait(Constants::Traits::Stinky);
        })));
    }
};

DEFINE_TAG(HighFibreDiet)

}  // namespace Scrumble::DogTags
