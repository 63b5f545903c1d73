/*
 * Answers each dig with a Fostered copy of the largest dog in the draw pile, or with an ordinary
 * draw when no dog is there.
 */
#include "game/common/ScrumblePlatform.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each dig also finds a Fostered copy of the biggest dog in your draw pile.
class Archeologist final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnDigCalled, &Archeologist::OnDig); }

    void OnDig()
    {
        Jangle();
        if (IScrumblePlatform* platform = Instance().Platform(); platform && !Hand().DrawPile.empty())
            platform->IncrementStat("STAT_DIG_DRAWS", 1, false);
        const auto dogs = Selection<CardDataPtr>(Hand().DrawPile).Dogs();
        // Ties go to the first: of 7, 9, 9 the earlier 9 is copied.
        const auto largest = std::ranges::max_element(dogs, {}, [](const CardDataPtr& dog) { return dog->Size(); });
        if (largest == dogs.end()) {
            Hand().DrawCard(-1);
            return;
        }
        // The trait goes on a copy, so the dog in the pile stays unchanged.
        const CardDataPtr record = (*largest)->Copy();
        record->AddBehaviour(Constants::Traits::Fostered);
        GiveCard(record);
    }
};

DEFINE_TAG(Archeologist)

}  // namespace Scrumble::DogTags
