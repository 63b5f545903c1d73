#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Playing a trainer card draws a card.
class TheVeryBest final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnCardPlayed, &TheVeryBest::OnPlay); }

    void OnPlay(Ref<Card> card)
    {
        if (!IsTrainer(card.Get()))
            return;
        Jangle();
        Hand().DrawCard(-1);
    }
};

DEFINE_TAG(TheVeryBest)

}  // namespace Scrumble::DogTags
