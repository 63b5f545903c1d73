/*
 * Adds a payment equal to the merge's own points when a parent has an odd size.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merges of odd dogs pay double bones.
class OddTimes final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &OddTimes::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        // One odd parent is enough: 3 and 4 qualify, 2 and 4 don't.
        if (merge->Parents().Where([](const YardEntity& dog) { return dog.EntityData()->Size() % 2 == 1; }).empty())
            return;
        Jangle();
        PayPoints(merge->Points);
    }
};

DEFINE_TAG(OddTimes)

}  // namespace Scrumble::DogTags
