#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Fostered cards come back to your deck when played, as new ones.
class ForeverHome final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnFosteredCardRemoved, &ForeverHome::TakeBack); }

    void TakeBack(Ref<Card> card)
    {
        if (!card || !card->Data()->HasTrait(Constants::Traits::Fostered))
            return;
        Jangle();
        Hand().AddCardToDiscard(card->Data()->Copy(), nullptr);
    }
};

DEFINE_TAG(ForeverHome)

}  // namespace Scrumble::DogTags
