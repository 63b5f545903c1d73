#include "game/catalogue/ScrumbleExtensions.h"
#include "game/interface/IRaycaster.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each shuffle makes every dog in the yard jump.
class AirBud final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnPlayerDeckShuffle, &AirBud::OnShuffle); }

    void OnShuffle()
    {
        Jangle();
        JumpWhenFree();
    }
    /// Roll Over, wherever it hangs, holds the yard still at first.
    Task<> JumpWhenFree()
    {
        do
            co_await GameEvents::GameplayYield();
        while (IRaycaster::LockActive("physics"));
        const float force = IsCombo() ? 32.0f : 16.0f;
        for (const Ref<YardEntity>& dog : Dogs())
            if (engine::Rigidbody* body = dog->Body())
                AddScaledForce(body, {0, force * (1 + 0.1f * float(dog->Size())) * body->Mass()},
                               engine::ForceMode::Impulse);
    }
};

DEFINE_TAG(AirBud)

}  // namespace Scrumble::DogTags
