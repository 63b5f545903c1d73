#include "game/tags/DogTag.h"
#include "game/yard/traits/Digs.h"

namespace Scrumble::DogTags {

/// Digging with no cards left to draw gives you a Fostered Leash.
class ProWalker final : public DogTag {
    void OnTagStart() override { Listen(Digs::OnDigWithNoCards, &ProWalker::GiveLeash); }

    void GiveLeash(Digs&)
    {
        Jangle();
        GiveTrainerCard("Leish", true);
    }
};

DEFINE_TAG(ProWalker)

}  // namespace Scrumble::DogTags
