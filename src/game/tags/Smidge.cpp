#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Drawing a Miniature dog gives you a Fostered, Miniature 5.
class Smidge final : public DogTag {
    void OnTagStart() override { ListenToDraws(&Smidge::OnDraw); }

    void OnDraw(Card& card)
    {
        if (!card.HasTrait(Constants::Traits::Miniature))
            return;
        Jangle();
        GiveCard(CardData::ForDog(5, {Constants::Traits::Fostered, Constants::Traits::Miniature}));
    }
};

DEFINE_TAG(Smidge)

}  // namespace Scrumble::DogTags
