/*
 * On each new hand, resets and triggers the bark of rocks that have the trait, and gives it to the
 * rest.
 */
#include "game/tags/DogTag.h"
#include "game/yard/traits/Barky.h"

namespace Scrumble::DogTags {

/// Rocks are Barky, and bark every hand.
class JurassicBark final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerHandDrawn, &JurassicBark::OnNewHand); }

    void OnNewHand()
    {
        for (const Ref<YardEntity>& rock : Rocks())
            if (auto* barky = rock->TryGetTrait<Barky>()) {
                barky->triggered = false;
                barky->BarkOverride();
            } else {
                // For a rock changed here, BarkOverride is first called on the next hand.
                rock->AddTrait<Barky>();
            }
    }
};

DEFINE_TAG(JurassicBark)

}  // namespace Scrumble::DogTags
