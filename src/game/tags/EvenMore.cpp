#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merges of even dogs pay 100 more bones.
class EvenMore final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::OnMerge, &EvenMore::OnMerge); }

    void OnMerge(const MergeEventPtr& merge)
    {
        if (merge->Parents().Where([](const YardEntity& dog) { return dog.Size() % 2 == 0; }).empty())
            return;
        Jangle();
        PayPoints(100);
    }
};

DEFINE_TAG(EvenMore)

}  // namespace Scrumble::DogTags
