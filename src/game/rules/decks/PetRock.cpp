#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/rules/DeckBehaviour.h"
#include "game/run/Player.h"
#include "game/tags/DogTag.h"

namespace Scrumble {

/// The run begins with the tag Squint, to which a Rock looks like a Two.
class PetRock final : public DeckBehaviour {
public:
    void OnGameStart() override
    {
        if (const auto* squint = Constants::GetComponentOfType<DogTag>("Squint"))
            ThePlayer().tagHolder->AddCardToHand(CardData::ForTag(*squint));
    }
    void OnGameContinue() override { Suggest({"Goal"}); }
};

DEFINE_CLASS(PetRock)

}  // namespace Scrumble
