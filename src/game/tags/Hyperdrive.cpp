#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The first Zoomy dog to play again each hand is promoted.
class Hyperdrive final : public DogTag {
    void OnTagStart() override
    {
        Listen(GameEvents::OnPlayerHandDrawn, &Hyperdrive::OnNewHand);
        Listen(GameEvents::OnZoomyReplay, &Hyperdrive::OnReplay);
    }
    void OnNewHand() { promotedThisHand_ = false; }
    void OnReplay(Ref<YardEntity> dog)
    {
        if (!dog || std::exchange(promotedThisHand_, true))
            return;
        Jangle(false);
        Promote(*dog);
    }

    bool promotedThisHand_ = false;
};

DEFINE_TAG(Hyperdrive)

}  // namespace Scrumble::DogTags
