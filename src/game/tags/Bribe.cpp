#include "game/run/GameManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble {

/// Each new hand, a dog with a bad trait is discarded for 100 bones and $5.
class Bribe final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerHandDrawn, &Bribe::OnNewHand); }

    void OnNewHand()
    {
        const auto isBad = [](const Card& card) {
            return std::ranges::any_of(card.BehaviourKeywords(), Constants::Traits::IsBad);
        };
        const auto bad = HandCards().Where(isBad);
        if (bad.empty())
            return;
        // Paid from here, also if the tag is sold meanwhile.
        const Vector3 place = Object().Position();
        NonPlayerCardManager::Instance()->DiscardCardFromHand(
            bad[0].Get(), this, place - Vector3{1, 0, 0},
            [self = Ref(this), place](Card&) {
                GameManager::Instance()->GivePoints(100, place);
                GameManager::Instance()->GiveMoney(5, place, self.Get());
                if (self)
                    self->Jangle();
            },
            1.5f);
    }
};

DEFINE_TAG(Bribe)

}  // namespace Scrumble
