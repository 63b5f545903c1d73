#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Drawing a Royal dog makes every dog in your hand Extra Good.
class DivineRight final : public DogTag {
    void OnTagStart() override { ListenToDraws(&DivineRight::OnDraw); }
    void OnDraw(Card& card) { BlessHand(this, &card); }

    /// What has begun goes on after the tag has left.
    static Task<> BlessHand(Ref<DivineRight> self, Ref<Card> drawn)
    {
        co_await GameEvents::GameplayYield();  // the others of the hand are drawn in the same frame
        if (!drawn || !drawn->HasTrait(Constants::Traits::Royal))
            co_return;
        std::vector<PromisePtr> promises;
        for (const Ref<Card>& card : Unblessed())
            promises.push_back(Promise::ToChange(card->Data(), &Bless));
        co_await GameEvents::GameplaySeconds(0.5);
        if (self)
            self->Jangle();
        for (const Ref<Card>& card : Unblessed())
            NonPlayerCardManager::Instance()->ModifyCardDataInHand(card, &Bless);
    }
    static Selection<Ref<Card>> Unblessed() { return HandCards().Dogs().Without(Constants::Traits::ExtraGood); }
    static void Bless(CardData& record) { record.AddBehaviour(Constants::Traits::ExtraGood); }
};

DEFINE_TAG(DivineRight)

}  // namespace Scrumble::DogTags
