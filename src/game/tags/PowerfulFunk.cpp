#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Stinky dog gives you a Fostered Cheese.
class PowerfulFunk final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &PowerfulFunk::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (!merge->Parents().With(Constants::Traits::Stinky).empty() && GiveTrainerCard("Cheese", true))
            Jangle();
    }
};

DEFINE_TAG(PowerfulFunk)

}  // namespace Scrumble::DogTags
