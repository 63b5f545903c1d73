#include "game/tags/DogTag.h"

namespace Scrumble {

/// Drawing a Royal dog makes every dog in your hand Extra Good.
class DivineRight final : public DogTag {
    void OnTagStart() override { ListenToDraws(&DivineRight::OnDraw); }
    void OnDraw(Card& card) { BlessHand(this, &card); }

    /// What has begun goes on after the tag has left.
    static Task<> BlessHand(Ref<DivineRight> self, Ref<Card> drawn)
    {
        co_await GameEvents::GameplaySeconds(0.5);
        if (!drawn || !drawn->HasTrait(Constants::Traits::Royal))
            co_return;
        if (self)
            self->Jangle();
        for (const Ref<Card>& card : HandCards().Dogs().Without(Constants::Traits::ExtraGood))
            NonPlayerCardManager::Instance()->ModifyCardDataInHand(
                card.Get(), [](const CardDataPtr& record) { record->AddBehaviour(Constants::Traits::ExtraGood); }, 1);
    }
};

DEFINE_TAG(DivineRight)

}  // namespace Scrumble
