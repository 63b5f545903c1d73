/*
 * Switches a trainer card's drop zone to its alternate area when a drag event arrives.
 */
#include "game/cards/CardDropZone.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Drop trainer cards anywhere in the yard.
class Whistle final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDragEvent, &Whistle::OnDrag); }

    void OnDrag(Ref<Card> card)
    {
        // Other cards yield a null zone here and keep their area.
        if (CardDropZone* zone = IsTrainer(card.Get()) ? card->CardDropZone() : nullptr)
            zone->UseAlternatePlayableArea = true;
    }
};

DEFINE_TAG(Whistle)

}  // namespace Scrumble::DogTags
