/*
 * Listens for dogs about to spawn and, when a Timid one comes, gives Friendly to at most five dogs
 * that lack it.
 */
#include "foundation/helpers/ListExtensions.h"
#include "game/tags/DogTag.h"
#include "game/yard/traits/Pack.h"
#include "game/yard/traits/Zoomy.h"

namespace Scrumble::DogTags {

/// Playing a Timid dog makes up to 5 dogs in the yard Friendly.
class AllFluff final : public DogTag {
    void OnTagStart() override { Listen(&AllFluff::BeforeSpawn); }

    void BeforeSpawn(Spawning::PreSpawnEvent& spawn)
    {
        const IEventOrigin* origin = spawn.Origin.Get();
        // Dogs brought by Pack or Zoomy count as played; any other origin must pass the hand test.
        if (!IsPlayedByHand(spawn) && !dynamic_cast<const Pack*>(origin) && !dynamic_cast<const Zoomy*>(origin))
            return;
        if (!IsDog(spawn.CardData.get()) || !spawn.CardData->HasTrait(Constants::Traits::Timid))
            return;
        Jangle();
        Selection<Ref<YardEntity>> dogs = Dogs().Without(Constants::Traits::Friendly);
        // Shuffled before the cut, so eight candidates yield a random five.
        Tamsel::ListExtensions::Shuffle(dogs);
        for (const Ref<YardEntity>& dog : dogs.First(5))
            dog->AddTrait(Constants::Traits::Friendly);
    }
};

DEFINE_TAG(AllFluff)

}  // namespace Scrumble::DogTags
