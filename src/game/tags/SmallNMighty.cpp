#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merges of 5s and smaller pay double bones.
class SmallNMighty final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &SmallNMighty::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().Sized(Constants::ACE_SIZE, 5).empty())
            return;
        Jangle();
        PayPoints(merge->Points);
    }
};

DEFINE_TAG(SmallNMighty)

}  // namespace Scrumble::DogTags
