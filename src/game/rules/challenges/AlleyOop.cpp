/*
 * Picks a random discipline from the asset of all of them when the target is reached, and throws
 * it in from where the challenge lies.
 */
#include "engine/assets/Assets.h"
#include "game/cards/Card.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/rules/Challenge.h"
#include "game/rules/Discipline.h"

namespace Scrumble {

/// Ends with a discipline.
class AlleyOop final : public Challenge, public ICardComponentKeywords {
public:
    std::vector<std::string> Keywords() const override { return {"Discipline"}; }

protected:
    void OnTargetReached(Card&) override
    {
        const auto disciplines = engine::Assets::LoadNow<DeckAsset>("Disciplines/All");
        // The copy keeps the asset's own record unchanged when the thrown discipline writes to its
        // data, as ShowReminder does with the id.
        if (const CardDataPtr chosen = Instance().RandomItem(disciplines->Cards().Items()))
            Discipline::ThrowIn(chosen->Copy(), Object().Position());
    }
};

DEFINE_CLASS(AlleyOop)

}  // namespace Scrumble
