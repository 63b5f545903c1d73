#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Draw 1 more card each hand.
class BigPaw final : public DogTag {
    void OnTagStart() override
    {
        Hand().handSize += 1;
        AtEnd([hand = Ref(&Hand())] {
            if (hand)
                hand->handSize -= 1;
        });
    }
};

DEFINE_TAG(BigPaw)

}  // namespace Scrumble::DogTags
