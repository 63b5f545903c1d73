#include "game/run/GameManager.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Cool dog makes a dog of random size, up to 9.
class TheGambler final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &TheGambler::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        const Dog* dog = merge->ResultingDog();
        if (!dog || merge->Parents().With(Constants::Traits::Cool).empty())
            return;
        const int size = Instance().RandomInt(1, 10);
        merge->ReplaceResult(CardData::ForDog(size, dog->TraitKeywords()), GameManager::Instance());
        Jangle();
    }
};

DEFINE_TAG(TheGambler)

}  // namespace Scrumble::DogTags
