#include "game/catalogue/ComponentRegistry.h"
#include "game/rules/disciplines/Rock.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a 6 clears a Rock from the yard and gives you the Tennis Ball tag.
class DropIt final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &DropIt::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        // A dog that only counts as one stays.
        const auto isRock = [](const YardEntity& entity) { return dynamic_cast<const Rock*>(&entity) != nullptr; };
        const Selection<Ref<YardEntity>> rocks = Rocks().Where(isRock);
        if (merge->Parents().Sized(6).empty() || rocks.empty())
            return;
        Jangle();
        GiveTag(*Constants::GetComponent("Tennis Ball"));
        YardEntity::DestroyYardEntity(rocks.back().Get());
    }
};

DEFINE_TAG(DropIt)

}  // namespace Scrumble::DogTags
