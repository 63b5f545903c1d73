/*
 * Counts merges with an Ace parent in merges_, which the description also shows, and swaps the
 * result of each fifth for a copy of size 5.
 */
#include "game/run/GameManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Every fifth Ace merge makes a 5.
class HopAndASkip final : public DogTag {
    std::string Description() const override { return DescriptionWith("dogtag.mudslide.counter", merges_); }

    void OnTagStart() override { Listen(GameEvents::OnMerge, &HopAndASkip::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        // The || stops before the increment when there is no Ace, so other merges don't count.
        if (merge->Parents().Sized(Constants::ACE_SIZE).empty() || ++merges_ % 5 != 0)
            return;
        const Dog* dog = merge->ResultingDog();
        // The count has already moved on, so the next chance is five Ace merges away.
        if (!dog)
            return;
        Jangle();
        const CardDataPtr five = dog->EntityData()->Copy();
        five->SetSize(5);
        merge->ReplaceResult(five, GameManager::Instance());
    }

    int merges_ = 0;
};

DEFINE_TAG(HopAndASkip)

}  // namespace Scrumble::DogTags
