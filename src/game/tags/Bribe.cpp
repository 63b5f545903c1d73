#include "game/run/GameManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each new hand, a card with a bad trait is discarded for 100 bones and $5.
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
        constexpr int kPoints = 100, kMoney = 5;
        const Vector3 place = Object().Position();
        const Player& player = *Instance().Player();
        NonPlayerCardManager::Instance()->DiscardCardFromHand(
            bad[0].Get(), this, place - Vector3{1, 0, 0},
            [self = Ref(this), place,
             promise = Promise::ToPay(player.PaysPoints() ? kPoints : 0, player.PaysMoney() ? kMoney : 0)](Card&) {
                promise->Keep();
                GameManager::Instance()->GivePoints(kPoints, place);
                GameManager::Instance()->GiveMoney(kMoney, place, self.Get());
                if (self)
                    self->Jangle();
            },
            1.5f);
    }
};

DEFINE_TAG(Bribe)

}  // namespace Scrumble::DogTags
