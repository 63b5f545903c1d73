#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Cool dog gives you a random tag.
class WheredYouGetThat final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &WheredYouGetThat::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().With(Constants::Traits::Cool).empty())
            return;
        if (GiveRandomTag([](const DogTag&) { return true; }))
            Jangle();
    }
};

DEFINE_TAG(WheredYouGetThat)

}  // namespace Scrumble::DogTags
