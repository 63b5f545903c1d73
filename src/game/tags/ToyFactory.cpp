#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Every third merged dog is Miniature, from the first one on.
class ToyFactory final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &ToyFactory::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        for (const Ref<YardEntity>& dog : merge->Results().Dogs()) {
            if (made_++ % 3 != 0)
                continue;
            Jangle();
            dog->AddTrait(Constants::Traits::Miniature);
        }
    }

    int made_ = 0;
};

DEFINE_TAG(ToyFactory)

}  // namespace Scrumble::DogTags
