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
        ShuffleAfterwards();
    }
    /// Tags that fetch dogs at a shuffle find the new one as the others make it.
    Task<> ShuffleAfterwards()
    {
        co_await engine::EndOfFrame();
        Hand().AwaitDeckShuffle();
    }
};

DEFINE_TAG(ShowsOver)

}  // namespace Scrumble::DogTags
