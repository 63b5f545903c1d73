#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Playing a Cool dog gives you a random Fostered dog.
class Strays final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnCardPlayed, &Strays::OnPlay); }

    void OnPlay(Ref<Card> card)
    {
        if (!IsDog(card.Get()) || !card->HasTrait(Constants::Traits::Cool))
            return;
        Jangle();
        const int size = Instance().RandomInt(1, 10);
        GiveCard(CardData::ForDog(size, {Constants::Traits::Fostered}));
    }
};

DEFINE_TAG(Strays)

}  // namespace Scrumble::DogTags
