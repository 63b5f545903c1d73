#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each Ace merge also pays the bones of all Ace merges before it.
class ASleeveFull final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &ASleeveFull::PayBonus); }
    void Remember(Memory& memory) override { memory("A Sleeve Full", bonus_); }

    void PayBonus(const MergeEventPtr& merge)
    {
        if (merge->Parents().Sized(Constants::ACE_SIZE).empty())
            return;
        Jangle();
        PayPoints(bonus_);
        bonus_ += merge->Points;
    }

    int bonus_ = 0;
};

DEFINE_TAG(ASleeveFull)

}  // namespace Scrumble::DogTags
