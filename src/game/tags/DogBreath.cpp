#include "game/tags/DogTag.h"
#include "game/yard/traits/Barky.h"

namespace Scrumble::DogTags {

/// Barky dogs give Fleas to every dog they bark at.
class DogBreath final : public DogTag {
    void OnTagStart() override { Listen(Barky::OnBark, &DogBreath::OnBark); }

    void OnBark(Barky& barker)
    {
        if (!barker.BarkCompleted)
            return;
        Jangle();
        for (const Ref<YardEntity>& dog : Selection<Ref<YardEntity>>(barker.ObjectsBarkedAt).Dogs())
            dog->AddTrait(Constants::Traits::Fleas);
    }
};

DEFINE_TAG(DogBreath)

}  // namespace Scrumble::DogTags
