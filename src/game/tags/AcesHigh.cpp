#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Ace merges pay ten times the bones.
class AcesHigh final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &AcesHigh::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().Sized(Constants::ACE_SIZE).empty())
            return;
        Jangle();
        PayPoints(merge->Points * 9);
    }
};

DEFINE_TAG(AcesHigh)

}  // namespace Scrumble::DogTags
