/*
 * Listens for played cards and pays a flat 50 bones when the card is a trainer; dogs and other
 * cards pay nothing.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Playing a trainer card pays 50 bones.
class ResponsibleOwner final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnCardPlayed, &ResponsibleOwner::OnPlay); }

    void OnPlay(Ref<Card> card)
    {
        if (!IsTrainer(card.Get()))
            return;
        Jangle();
        PayPoints(50);
    }
};

DEFINE_TAG(ResponsibleOwner)

}  // namespace Scrumble::DogTags
