/*
 * Widens the playable area of a dragged dog's drop zone, and counts dogs about to spawn until the
 * tag uses itself up.
 */
#include "game/cards/CardDropZone.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Drop dogs anywhere in the yard, until 10 more have dropped in.
class PerfectlyTrained final : public DogTag {
    void OnTagStart() override
    {
        Listen(GameEvents::OnPlayerDragEvent, &PerfectlyTrained::OnDrag);
        Listen(&PerfectlyTrained::BeforeSpawn);
    }
    void OnDrag(Ref<Card> card)
    {
        if (CardDropZone* zone = IsDog(card.Get()) ? card->CardDropZone() : nullptr)
            zone->UseAlternatePlayableArea = true;
    }
    void BeforeSpawn(Spawning::PreSpawnEvent& spawn)
    {
        if (!IsDog(spawn.CardData.get()))
            return;
        Jangle();
        // Counts whatever brought the dog, dragged or not. The tenth takes the count from 1 to 0
        // and ends the tag.
        if (--dogs_ <= 0)
            DestroyTag();
    }

    int dogs_ = 10;
};

DEFINE_TAG(PerfectlyTrained)

}  // namespace Scrumble::DogTags
