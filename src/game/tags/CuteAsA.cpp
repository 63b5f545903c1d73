/*
 * Spawns a second Miniature dog close to one played by hand.
 */
#include "engine/base/Random.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Playing a Miniature dog brings a smaller twin.
class CuteAsA final : public DogTag {
    void OnTagStart() override { Listen(&CuteAsA::BringTwin); }

    void BringTwin(Spawning::SpawnEvent& spawn)
    {
        const YardEntity& dog = *spawn.Entity;
        // The twin is Miniature too, so the hand test keeps it from bringing its own twin.
        if (!IsPlayedByHand(spawn) || !IsBornDog(dog) || !dog.HasTrait("Miniature"))
            return;
        const float x = engine::Sparkle::RandomFloat(-1, 1);
        const float y = engine::Sparkle::RandomFloat(-0.2f, 0.2f);
        // A 4 brings a 3, but an Ace brings another Ace.
        Spawning::SpawnEntity(CardData::ForDog(std::max(dog.Size() - 1, Constants::ACE_SIZE), {"Miniature"}),
                              dog.Object().Position() + Vector3{x, y});
    }
};

DEFINE_TAG(CuteAsA)

}  // namespace Scrumble::DogTags
