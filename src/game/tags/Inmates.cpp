#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Sell this to add 2 dogs between 7 and 10 to your deck, with 3 bad traits each.
class Inmates final : public DogTag {
    void OnTagDestroy() override
    {
        if (!IsBeingSold)
            return;
        Jangle();
        std::vector<std::string> badTraits = Constants::Traits::BadBehaviourKeys();
        std::erase(badTraits, Constants::Traits::Fostered);
        std::vector<CardDataPtr> inmates;
        for (int i = 0; i < 2; ++i) {
            const int size = Instance().RandomInt(7, 11);
            inmates.push_back(CardData::ForDog(size));
            for (int trait = 0; trait < 3; ++trait)
                inmates.back()->AddBehaviour(RandomNewTrait(*inmates.back(), badTraits));
        }
        GrantCards(inmates);
    }
};

DEFINE_TAG(Inmates)

}  // namespace Scrumble::DogTags
