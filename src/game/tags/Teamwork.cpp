#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging two Extra Good dogs promotes the new dog.
class Teamwork final : public DogTag {
    /// In its place on the collar: tags below it that put another dog there start from the promoted one.
    void OnTagStart() override { Listen(GameEvents::OnMerge, &Teamwork::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        Dog* dog = merge->ResultingDog();
        if (!dog || merge->Parents().With(Constants::Traits::ExtraGood).size() < 2)
            return;
        Jangle();
        Promote(*dog);
    }
};

DEFINE_TAG(Teamwork)

}  // namespace Scrumble::DogTags
