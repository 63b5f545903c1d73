#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Cool dogs gain a good trait when you draw them.
class Smooth final : public DogTag {
    void OnTagStart() override { ListenToDraws(&Smooth::OnDraw); }

    void OnDraw(Card& card)
    {
        if (!IsDog(&card) || !card.HasTrait(Constants::Traits::Cool))
            return;
        std::vector<std::string> missing;
        for (const std::string& trait : Constants::Traits::GoodBehaviourKeys())
            if (!card.HasTrait(trait))
                missing.push_back(trait);
        // The last of several is never chosen.
        if (missing.size() > 1)
            missing.pop_back();
        if (!missing.empty())
            card.Data()->AddBehaviour(Instance().RandomItem(missing));
        // Also who has them all shows himself.
        NonPlayerCardManager::Instance()->ModifyCardDataInHand(&card, [](CardData&) {});
    }
};

DEFINE_TAG(Smooth)

}  // namespace Scrumble::DogTags
