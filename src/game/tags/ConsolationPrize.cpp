#include "game/catalogue/CardEvents.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Running out of cards to draw pays 100 bones.
class ConsolationPrize final : public DogTag {
    void OnTagStart() override { Listen(&ConsolationPrize::OnDrawFailure); }

    void OnDrawFailure(CardEvents::DrawFailure& failure)
    {
        if (!failure.cardHolder || !failure.cardHolder->EmptyDraw())
            return;
        PayPoints(100);
        Jangle();
    }
};

DEFINE_TAG(ConsolationPrize)

}  // namespace Scrumble::DogTags
