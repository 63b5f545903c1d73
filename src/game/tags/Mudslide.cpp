#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Each hand, the ninth card to drop into the yard promotes every Digs dog there.
class Mudslide final : public DogTag {
    std::string Description() const override { return DescriptionWith("dogtag.mudslide.counter", played_); }

    void OnTagStart() override
    {
        Listen(GameEvents::OnPlayerHandDrawn, &Mudslide::OnNewHand);
        Listen(&Mudslide::BeforeSpawn);
    }
    void OnNewHand() { played_ = 0; }
    void BeforeSpawn(Spawning::PreSpawnEvent&)
    {
        if (played_ == 9 || ++played_ < 9)
            return;
        Jangle();
        PromoteAfterwards(Dogs().With(Constants::Traits::Digs));
    }

    int played_ = 0;  // in this hand; no more than nine are counted
};

DEFINE_TAG(Mudslide)

}  // namespace Scrumble::DogTags
