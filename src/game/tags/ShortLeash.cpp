#include "game/tags/DogTag.h"
#include "game/yard/items/Leish.h"

namespace Scrumble::DogTags {

/// Brings a leash, and every leash takes off bad traits.
class ShortLeash final : public DogTag {
    void Remember(Memory& memory) override { memory("started", started_); }

    void OnTagStart() override
    {
        Hold(Leish::ShortLeashActive);
        if (std::exchange(started_, true))
            return;
        Jangle();
        GiveTrainerCard("Leish", false);
    }

    bool started_ = false;
};

DEFINE_TAG(ShortLeash)

}  // namespace Scrumble::DogTags
