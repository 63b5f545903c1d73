/*
 * Makes up to five dogs of the deck Zoomy at the start of a run, and in each match listens for
 * zooms to add Stinky. The traits go into the card records, so only the listener and the suggested
 * terms have to be renewed.
 */
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "game/cards/Card.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/DeckAsset.h"
#include "game/rules/DeckBehaviour.h"
#include "game/yard/traits/Zoomy.h"

namespace Scrumble {

/// Five dogs are Zoomy, and whoever zooms gets Stinky.
class Chemtrails final : public DeckBehaviour {
public:
    static constexpr int ZOOMY_COUNT = 5;

    void OnGameStart() override
    {
        // A copy of the list but not of the cards: erasing leaves the deck whole, while
        // AddBehaviour reaches its real records.
        std::vector<CardDataPtr> dogs = deck->Cards().Items();
        std::erase_if(dogs, [](const CardDataPtr& card) { return !card->IsRealDog(); });
        for (int i = 0; i < ZOOMY_COUNT && !dogs.empty(); ++i) {
            const auto dog = dogs.begin() + engine::Sparkle::RandomInt(0, int(dogs.size()));
            (*dog)->AddBehaviour(Constants::Traits::Zoomy);
            engine::Log::Info("Applied zoomy to " + (*dog)->BaseDogPrefab());
            // Erased so that no dog is drawn twice; with three dogs the loop ends after three. It
            // comes last because it invalidates the iterator.
            dogs.erase(dog);
        }
    }
    void OnGameContinue() override
    {
        Listen(Zoomy::OnZoom, &Chemtrails::OnZoom);
        Suggest({"Zoomy", "Stinky"});
    }

private:
    void OnZoom(Card* card)
    {
        if (card && card->Data())
            card->Data()->AddBehaviour(Constants::Traits::Stinky);
    }
};

DEFINE_CLASS(Chemtrails)

}  // namespace Scrumble
