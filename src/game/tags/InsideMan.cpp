#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each merge returns the biggest dog with a bad trait to your hand, Fostered.
class InsideMan final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &InsideMan::OnMerge); }

    void OnMerge()
    {
        const auto inmates = Dogs().Where([](const YardEntity& dog) {
            return std::ranges::any_of(dog.EntityData()->Behaviours(), Constants::Traits::IsBad);
        });
        const auto largest =
            std::ranges::max_element(inmates, {}, [](const Ref<YardEntity>& dog) { return dog->Size(); });
        if (largest == inmates.end())
            return;
        Jangle();
        TakeToHand(**largest);
    }
};

DEFINE_TAG(InsideMan)

}  // namespace Scrumble::DogTags
