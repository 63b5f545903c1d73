#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a dog with Fleas draws a card for every other dog with Fleas.
class StrengthInNumbers final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &StrengthInNumbers::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().With(Constants::Traits::Fleas).empty())
            return;
        const std::size_t others = BornDogs().With(Constants::Traits::Fleas).size();
        for (std::size_t i = 0; i < others; ++i)
            Hand().DrawCard(-1);
    }
};

DEFINE_TAG(StrengthInNumbers)

}  // namespace Scrumble::DogTags
