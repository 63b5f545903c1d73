#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Cool dogs stay Cool when they merge, and so does whoever else has come out of it by then.
class NoBiggie final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &NoBiggie::KeepCool); }

    void KeepCool(const MergeEventPtr& merge)
    {
        if (merge->Parents().With(Constants::Traits::Cool).empty())
            return;
        Jangle();
        for (const Ref<YardEntity>& dog : merge->Results())
            dog->AddTrait(Constants::Traits::Cool);
    }
};

DEFINE_TAG(NoBiggie)

}  // namespace Scrumble::DogTags
