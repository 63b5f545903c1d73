/*
 * Pays a flat $1 for a merge with an Ace among its parents.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Ace merges pay $1 more.
class Pennies final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &Pennies::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        // Two Aces in one merge still pay $1, not $2.
        if (merge->Parents().Sized(Constants::ACE_SIZE).empty())
            return;
        Jangle();
        PayMoney(1);
    }
};

DEFINE_TAG(Pennies)

}  // namespace Scrumble::DogTags
