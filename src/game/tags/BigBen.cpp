/*
 * Promotes the Royal dogs from Ace to 9 that a completed bark has reached.
 */
#include <algorithm>

#include "game/tags/DogTag.h"
#include "game/yard/traits/Barky.h"

namespace Scrumble::DogTags {

/// Barks promote every Royal dog up to 9 they reach.
class BigBen final : public DogTag {
    void OnTagStart() override { Listen(Barky::OnBark, &BigBen::OnBark); }

    void OnBark(Barky& barker)
    {
        if (!barker.BarkCompleted)
            return;
        // Walks the yard and looks each dog up in the bark's list, so being listed twice there
        // doesn't promote it twice.
        for (const Ref<YardEntity>& dog : Dogs().Sized(Constants::ACE_SIZE, 9).With(Constants::Traits::Royal)) {
            if (std::ranges::count(barker.ObjectsBarkedAt, dog) == 0)
                continue;
            Jangle();
            Promote(*dog);
        }
    }
};

DEFINE_TAG(BigBen)

}  // namespace Scrumble::DogTags
