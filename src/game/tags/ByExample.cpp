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
        const auto hasBadTrait = [](const CardData& card) { return !BadTraitOf(card).empty(); };
        if (const CardToBe card = DrawAndDiscard().Where(hasBadTrait).Random())
            RemoveTraitInDeck(card, BadTraitOf(*card));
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
