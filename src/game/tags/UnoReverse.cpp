#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The next 10 merges make smaller dogs instead. Then you get a 10.
class UnoReverse final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPreMerge, &UnoReverse::TurnAround); }

    void TurnAround(const MergeEventPtr& merge)
    {
        merge->MergeResultData = CardData::ForDog(std::max(merge->EntityA->Size() - 1, Constants::ACE_SIZE));
        if (++merges_ < 10)
            return;
        GiveCard(CardData::ForDog(Constants::TEN_SIZE));
        FinishDestroyTag();
    }

    int merges_ = 0;
};

DEFINE_TAG(UnoReverse)

}  // namespace Scrumble::DogTags
