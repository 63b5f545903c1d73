#include "game/tags/DogTag.h"
#include "game/yard/items/Leish.h"

namespace Scrumble::DogTags {

/// Get a Leash. Leashed dogs go to your deck instead of your hand.
class LongLeash final : public DogTag {
    void OnTagStart() override
    {
        Hold(Leish::LongLeashActive);
        Jangle();
        GiveTrainerCard("Leish", false);
    }
};

DEFINE_TAG(LongLeash)

}  // namespace Scrumble::DogTags
