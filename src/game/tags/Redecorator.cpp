#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The first Leash you play each hand comes back, Fostered.
class Redecorator final : public DogTag {
    void OnTagStart() override
    {
        Listen(GameEvents::OnPlayerHandDrawn, &Redecorator::OnNewHand);
        Listen(GameEvents::OnCardPlayed, &Redecorator::OnPlay);
    }
    void OnNewHand() { used_ = false; }
    void OnPlay(Ref<Card> card)
    {
        if (!card || std::ranges::count(card->BehaviourKeywords(), "Leish") == 0 || std::exchange(used_, true))
            return;
        Jangle();
        GiveTrainerCard("Leish", true);
    }

    bool used_ = false;  // in this hand
};

DEFINE_TAG(Redecorator)

}  // namespace Scrumble::DogTags
