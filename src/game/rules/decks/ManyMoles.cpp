#include "game/cards/PlayerCardsHand.h"
#include "game/rules/DeckBehaviour.h"
#include "game/run/Player.h"

namespace Scrumble {

/// A card less in every hand. The dogs dig for more.
class ManyMoles final : public DeckBehaviour {
public:
    void OnGameContinue() override
    {
        --ThePlayer().cardHolder->handSize;  // the hand is as new as the match
        Suggest({"Digs"});
    }
};

DEFINE_CLASS(ManyMoles)

}  // namespace Scrumble
