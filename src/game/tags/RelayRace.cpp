#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// When a Zoomy dog plays again, the next smaller dog returns to your hand, Fostered.
class RelayRace final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnZoomyReplay, &RelayRace::OnReplay); }

    void OnReplay(Ref<YardEntity> runner)
    {
        if (!runner)
            return;
        const auto smaller = Dogs().Sized(Constants::ACE_SIZE, runner->Size() - 1);
        const auto next = std::ranges::max_element(smaller, {}, [](const Ref<YardEntity>& dog) { return dog->Size(); });
        if (next == smaller.end())
            return;
        Jangle();
        TakeToHand(**next);
    }
};

DEFINE_TAG(RelayRace)

}  // namespace Scrumble::DogTags
