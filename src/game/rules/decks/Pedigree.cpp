/*
 * Supplies three random dogs a hand, whose possible size grows as the run goes on. OnGameContinue
 * sets the hand size and mode and switches off the economy objects. From then on each drawn hand
 * makes DealNextHand clear the old cards and fill the draw pile for the hand after it.
 */
#include <algorithm>

#include "engine/json/Fields.h"
#include "engine/objects/World.h"
#include "game/cards/Card.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/CardEvents.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/rules/DeckBehaviour.h"
#include "game/run/Player.h"
#include "game/screens/GameplayScreen.h"

namespace Scrumble {

/// Three fresh dogs in every hand, and nothing else: no goals, no money, no tags.
class Pedigree final : public DeckBehaviour {
public:
    static constexpr int PedigreeHandSize = 3;
    static constexpr int kFirst = 3, kLast = 8;

    int DogIndex = kFirst;  ///< dealt dogs are smaller

    void OnGameContinue() override
    {
        Listen(GameEvents::OnPlayerHandDrawn, &Pedigree::DealNextHand);
        ThePlayer().cardHolder->handSize = PedigreeHandSize;
        ThePlayer().PedigreeMode = true;
        for (SceneObject* object : World::Current().FindWithTag(kEconomyTag))
            object->SetActive(false);
    }
    void Describe(Fields& f) override
    {
        f(
            "DogIndex", [this] { return DogIndex; },
            [this](int index) { DogIndex = std::clamp(index, kFirst, kLast); });
    }

private:
    void DealNextHand()
    {
        PlayerCardsHand& hand = *ThePlayer().cardHolder;
        hand.DiscardPile.clear();
        hand.ClearDraw();
        // What the player holds stays in the run until it is played.
        std::erase_if(deck->Cards().Items(), [&](const CardDataPtr& card) {
            return std::ranges::none_of(hand.cardsInHand,
                                        [&](const auto& held) { return held && held->Data() == card; });
        });
        // Raised before the deal, and RandomInt leaves out its upper bound: from 3 the first deal
        // uses 4 and gives sizes 1 to 3; from the fifth on it stays at 8 and gives 1 to 7.
        DogIndex = std::min(DogIndex + 1, kLast);
        for (int i = 0; i < PedigreeHandSize; ++i)
            hand.AddToPile(CardData::ForDog(Instance().RandomInt(1, DogIndex)), Pile::Draw);
    }
};

DEFINE_CLASS(Pedigree)

}  // namespace Scrumble
