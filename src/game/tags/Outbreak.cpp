#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Cards with a bad trait catch Fleas when you draw them.
class Outbreak final : public DogTag {
    void OnTagStart() override { ListenToDraws(&Outbreak::Infect); }

    void Infect(Card& card)
    {
        const CardData& record = *card.Data();
        if (!IsDog(&record) || record.HasTrait("Fleas") ||
            std::ranges::none_of(record.Behaviours(), Constants::Traits::IsBad))
            return;
        Jangle();
        EditInHand(card, [](CardData& infected) { infected.AddBehaviour("Fleas"); });
    }
};

DEFINE_TAG(Outbreak)

}  // namespace Scrumble::DogTags
