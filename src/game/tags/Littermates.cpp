#include "foundation/chance/Identifier.h"
#include "game/catalogue/CardData.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// The first dog you play after a shuffle gives you a Fostered copy.
class Littermates final : public DogTag {
    void OnTagStart() override
    {
        Listen(GameEvents::OnPlayerDeckShuffle, &Littermates::OnShuffle);
        Listen(GameEvents::OnCardPlayed, &Littermates::OnPlay);
    }
    void Remember(Memory& memory) override { memory("Littermates", freshShuffle_); }

    void OnShuffle() { freshShuffle_ = true; }
    void OnPlay(Ref<Card> card)
    {
        if (!IsDog(card.Get()) || card->HasTrait(Constants::Traits::Fostered) || !std::exchange(freshShuffle_, false))
            return;
        Jangle();
        std::vector<std::string> traits = card->BehaviourKeywords();
        traits.emplace_back(Constants::Traits::Fostered);
        const CardData& dog = *card->Data();  // or a rock that Squint takes for one
        GiveCard(std::make_shared<CardData>(Tamsel::Identifier::RandomInt(), dog.Image(), dog.BaseDogPrefab(), traits));
    }

    bool freshShuffle_ = true;
};

DEFINE_TAG(Littermates)

}  // namespace Scrumble::DogTags
