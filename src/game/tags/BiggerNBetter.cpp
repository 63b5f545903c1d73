#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merges of 5s and bigger pay double bones.
class BiggerNBetter final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &BiggerNBetter::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().Sized(5, Constants::KING_SIZE).empty())
            return;
        Jangle();
        PayPoints(merge->Points);
    }
};

DEFINE_TAG(BiggerNBetter)

}  // namespace Scrumble::DogTags
