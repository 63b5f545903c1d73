#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Stinky dogs pay $5 each when they merge. Other merges pay no money.
class FilthyRich final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPreMerge, &FilthyRich::SetPay); }

    void SetPay(const MergeEventPtr& merge)
    {
        merge->Money = 5 * int(merge->Parents().With(Constants::Traits::Stinky).size());
        if (merge->Money > 0)
            Jangle(false);
    }
};

DEFINE_TAG(FilthyRich)

}  // namespace Scrumble::DogTags
