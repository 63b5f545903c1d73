#include "game/run/GameManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// If the last card in your hand is a Stinky dog, it is promoted twice. Works once.
class SilentButDeadly final : public DogTag {
    void OnStep(float) override
    {
        const auto cards = HandCards();
        // The first one of a new hand can lie there alone as well, while the deck is shuffled.
        if (done_ || GameManager::Instance()->InShop() || Hand().IsAwaitingNewHand() || cards.size() != 1 ||
            cards[0]->Size() > Constants::QUEEN_SIZE || !cards[0]->HasTrait(Constants::Traits::Stinky))
            return;
        done_ = true;
        // Promoted though the tag may be sold meanwhile.
        NonPlayerCardManager::Instance()->ModifyCardDataInHand(
            cards[0],
            [](CardData& dog) {
                dog.Promote();
                dog.Promote();
            },
            [self = Ref(this)] {
                if (self)
                    self->Jangle();
            });
        DestroyTag();
    }

    bool done_ = false;
};

DEFINE_TAG(SilentButDeadly)

}  // namespace Scrumble::DogTags
