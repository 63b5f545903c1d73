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
        const auto royal = Selection<Ref<YardEntity>>(barker.ObjectsBarkedAt)
                               .Dogs()
                               .Sized(Constants::ACE_SIZE, 9)
                               .With(Constants::Traits::Royal);
        if (royal.empty())
            return;
        Jangle();
        PromoteAfterwards(royal, 10);  // others may give them traits first
    }
};

DEFINE_TAG(BigBen)

}  // namespace Scrumble::DogTags
