#include "game/tags/DogTag.h"
#include "game/yard/traits/Digs.h"

namespace Scrumble::DogTags {

/// Digging with no cards left to draw shuffles your deck.
class Excavator final : public DogTag {
    void OnTagStart() override { Listen(Digs::OnDigWithNoCards, &Excavator::Shuffle); }
    void Shuffle(Digs&) { Hand().AwaitDeckShuffle(); }
};

DEFINE_TAG(Excavator)

}  // namespace Scrumble::DogTags
