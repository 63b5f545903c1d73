/*
 * Reacts to two events when a Pack is their origin. Before a spawn it adds Fleas to the dog's card
 * data, so the trait is there before the dog is. After a failed draw from an empty pile it asks
 * for a shuffle of the player's deck.
 */
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/CardEvents.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/rules/DeckBehaviour.h"
#include "game/run/Player.h"
#include "game/yard/Spawning.h"
#include "game/yard/traits/Pack.h"

namespace Scrumble {

/// Dogs that come with a pack have Fleas. A pack that finds nobody has the deck shuffled.
class StreetHounds final : public DeckBehaviour {
public:
    void OnGameContinue() override
    {
        GameEvents::AddListener(this, &StreetHounds::OnDrawFailure);
        GameEvents::AddListener(this, &StreetHounds::BeforeSpawn);
        Suggest({"Pack"});
    }

private:
    void OnDrawFailure(CardEvents::DrawFailure& event)
    {
        const bool isEmpty = event.cardHolder && event.cardHolder->EmptyDraw();
        // The cast gives null for a missing origin as well as for one of another kind, so both are
        // passed over.
        if (isEmpty && dynamic_cast<Pack*>(event.origin.Get()))
            ThePlayer().cardHolder->AwaitDeckShuffle();
    }
    void BeforeSpawn(Spawning::PreSpawnEvent& event)
    {
        if (dynamic_cast<Pack*>(event.Origin.Get()) && IsDog(event.CardData.get()))
            event.CardData->AddBehaviour(Constants::Traits::Fleas);
    }
};

DEFINE_CLASS(StreetHounds)

}  // namespace Scrumble
