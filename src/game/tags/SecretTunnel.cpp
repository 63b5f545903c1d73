#include "game/catalogue/CardEvents.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Cards that would be discarded unplayed fall into the yard.
class SecretTunnel final : public DogTag {
    void OnTagStart() override { Listen(&SecretTunnel::OnDiscard); }
    void OnDiscard(CardEvents::DiscardCard& discard)
    {
        auto* card = dynamic_cast<Card*>(discard.card.Get());
        // What the hand itself discards was played, or found no room.
        if (!card || dynamic_cast<PlayerCardsHand*>(discard.origin.Get()))
            return;
        discard.aborted = true;
        NonPlayerCardManager& mover = *NonPlayerCardManager::Instance();
        mover.PlayCard(card->Data(), card->Object().Position(), mover.CenterFocusPosition(), this);
        Hand().RemoveEntity(*card);
    }
};

DEFINE_TAG(SecretTunnel)

}  // namespace Scrumble::DogTags
