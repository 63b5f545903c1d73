#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Every third Extra Good dog takes a bad trait off a card in your deck.
class ByExample final : public DogTag {
    void OnTagStart() override { Listen(&ByExample::OnSpawn); }

    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        if (IsDog(spawn.Entity.Get()) && spawn.Entity->HasTrait(Constants::Traits::ExtraGood) && ++examples_ % 3 == 0)
            Improve();
    }
    static void Improve()
    {
        const auto hasBadTrait = [](const CardData& record) { return !BadTraitOf(record).empty(); };
        if (const CardDataPtr record = DrawAndDiscard().Where(Soon(hasBadTrait)).Random())
            RemoveTraitInDeck(record, BadTraitOf(*Promise::AsItWillBe(record)));
    }
    /// The first one in the order of the catalogue.
    static std::string BadTraitOf(const CardData& record)
    {
        for (const std::string& trait : Constants::Traits::BadBehaviourKeys())
            if (std::ranges::count(record.Behaviours(), trait) > 0)
                return trait;
        return {};
    }

    int examples_ = 0;
};

DEFINE_TAG(ByExample)

}  // namespace Scrumble::DogTags
