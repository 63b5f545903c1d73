#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// One in 3 Cool dogs is promoted when you draw it.
class TooCoolForSchool final : public DogTag {
    void OnTagStart() override { ListenToDraws(&TooCoolForSchool::OnDraw); }

    void OnDraw(Card& card)
    {
        if (!card.HasTrait(Constants::Traits::Cool) || Instance().RandomInt(0, 3) != 0 || !IsDog(&card))
            return;
        EditInHand(
            card, [](CardData& dog) { dog.Promote(); }, [this] { Jangle(); });
    }
};

DEFINE_TAG(TooCoolForSchool)

}  // namespace Scrumble::DogTags
