/*
 * Counts the Showdogs among a merge's parents. One alone isn't enough; with two, the tag jangles
 * and asks the hand for the shuffle.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging two Showdogs shuffles your deck.
class ShowsOver final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &ShowsOver::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().With(Constants::Traits::Showdog).size() < 2)
            return;
        Jangle();
        Hand().AwaitDeckShuffle();
    }
};

DEFINE_TAG(ShowsOver)

}  // namespace Scrumble::DogTags
