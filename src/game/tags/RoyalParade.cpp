#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Royal dog pays triple bones.
class RoyalParade final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &RoyalParade::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().With(Constants::Traits::Royal).empty())
            return;
        Jangle();
        PayPoints(2 * merge->Points);
    }
};

DEFINE_TAG(RoyalParade)

}  // namespace Scrumble::DogTags
