#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each card you draw pays $1 for every Rock in the yard.
class NuggetsOfGold final : public DogTag {
    void OnTagStart() override { ListenToDraws(&NuggetsOfGold::OnDraw); }

    void OnDraw(Card&)
    {
        const int rocks = int(Rocks().size());
        if (rocks == 0)
            return;
        Jangle();
        PayMoney(rocks);
    }
};

DEFINE_TAG(NuggetsOfGold)

}  // namespace Scrumble::DogTags
