/*
 * Builds a rock card with the Royal trait when the target is reached and sends it from the
 * challenge to the middle of the view.
 */
#include "audio/AudioPlayHelper.h"
#include "foundation/chance/Identifier.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/rules/Challenge.h"

namespace Scrumble {

/// Ends with a Royal Rock.
class Everest final : public Challenge, public ICardComponentKeywords {
public:
    std::vector<std::string> Keywords() const override { return {"Rock", "Royal"}; }

protected:
    void OnTargetReached(Card&) override
    {
        const Vector3 place = Object().Position();
        // The record is made anew with a random id, because cards on their way are found by their
        // id. Without a manager only the sound plays.
        if (NonPlayerCardManager* mover = NonPlayerCardManager::Instance())
            mover->PlayTemporaryCard(std::make_shared<CardData>(Tamsel::Identifier::RandomInt(), "discipline_rock",
                                                                "Rock", std::vector<std::string>{"Rock", "Royal"}),
                                     nullptr, place, mover->CenterFocusPosition());
        Sonwick::AudioPlayHelper::Play("ui_card_draw_random", place);
    }
};

DEFINE_CLASS(Everest)

}  // namespace Scrumble
