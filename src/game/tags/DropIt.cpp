#include "game/catalogue/ComponentRegistry.h"
#include "game/rules/disciplines/Rock.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a 6 clears a Rock from the yard and gives you the Tennis Ball tag.
class DropIt final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &DropIt::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().Sized(6).empty())
            return;
        const std::vector<Rock*> rocks = YardEntity::GetEntityComponents<Rock>();
        const auto rock =
            std::ranges::find_if(rocks.rbegin(), rocks.rend(), [](Rock* one) { return !one->IsDestroyed(); });
        if (rock == rocks.rend())
            return;
        Jangle();
        GiveTag(*Constants::GetComponent("Tennis Ball"));
        YardEntity::DestroyYardEntity(*rock);
    }
};

DEFINE_TAG(DropIt)

}  // namespace Scrumble::DogTags
