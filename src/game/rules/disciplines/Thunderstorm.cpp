#include "foundation/helpers/ListExtensions.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/Selection.h"
#include "game/rules/Discipline.h"

namespace Scrumble {

/// Bad traits for five dogs of the yard and five of the deck.
class Thunderstorm final : public Discipline {
    static constexpr int kDogs = 5;

    std::vector<std::string> Keywords() const override { return {"Yard", "badtraits"}; }

    void OnStart() override
    {
        FrightenYard();
        PlaySounds();
        Run(&Thunderstorm::GiveBadTraitsInDeck, kDogs, NonPlayerCardManager::DeckRevealPositionFar(), false);
    }

    /// What one dog has already, none after it gets.
    static void FrightenYard()
    {
        Selection<Ref<YardEntity>> dogs = Dogs();
        Tamsel::ListExtensions::Shuffle(dogs);
        std::vector<std::string> pool = Constants::Traits::BadBehaviourKeys();
        for (const Ref<YardEntity>& dog : dogs.First(kDogs)) {
            std::erase_if(pool, [&](const std::string& trait) { return dog->EntityData()->HasTrait(trait); });
            if (pool.empty())
                return;
            dog->AddTrait(Scrumble::Instance().RandomItem(pool));
        }
    }
};

DEFINE_CLASS(Thunderstorm)

}  // namespace Scrumble
