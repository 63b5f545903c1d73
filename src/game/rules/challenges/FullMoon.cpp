#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/rules/Challenge.h"

namespace Scrumble {

/// Turns the smallest dog of the deck into a large one that is hard to place.
class FullMoon final : public Challenge {
protected:
    void OnTargetReached(Card& lastCard) override
    {
        TurnSmallestDog(lastCard, CardData::ForDog(Constants::JACK_SIZE, {"Royal", "Crated"}));
    }
};

DEFINE_CLASS(FullMoon)

}  // namespace Scrumble
