#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each goal you meet promotes the card you played last.
class BestForLast final : public DogTag {
    void OnTagStart() override
    {
        Listen(GameEvents::OnCardPlayed, &BestForLast::Note);
        Listen(GameEvents::OnGoalCompleted, &BestForLast::PromoteLast);
    }
    void Note(Ref<Card> card) { last_ = card->Data(); }
    void PromoteLast()
    {
        if (last_)
            PromoteInDeck(last_);
    }

    CardDataPtr last_;
};

DEFINE_TAG(BestForLast)

}  // namespace Scrumble::DogTags
