/*
 * Makes every spawning dog Extra Good, not just those played by hand, until hands_ runs out and
 * the tag destroys itself.
 */
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// For 5 hands, every dog you play is Extra Good.
class ChickenTenders final : public DogTag {
    std::string Description() const override { return DescriptionWith("dogtag.tennisball.counter", hands_); }

    void OnTagStart() override
    {
        Listen(&ChickenTenders::BeforeSpawn);
        Listen(GameEvents::OnPlayerHandDrawn, &ChickenTenders::CountHand);
    }
    void BeforeSpawn(Spawning::PreSpawnEvent& spawn)
    {
        if (!IsDog(spawn.CardData.get()))
            return;
        spawn.CardData->AddBehaviour(Constants::Traits::ExtraGood);
        Jangle();
    }
    void CountHand()
    {
        // Counts 5, 4, 3, 2, 1, 0, so the fifth hand drawn ends the tag.
        hands_ = std::max(hands_ - 1, 0);
        if (hands_ == 0)
            DestroyTag();
    }

    int hands_ = 5;
};

DEFINE_TAG(ChickenTenders)

}  // namespace Scrumble::DogTags
