/*
 * Builds three Rock cards, each with its own random identifier, and has the card mover bring them
 * to the draw pile one at a time, while the discipline waits before it ends.
 */
#include "foundation/chance/Identifier.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/CardEvents.h"
#include "game/rules/Discipline.h"

namespace Scrumble {

/// Three Fostered Rocks go into the draw pile.
class BinScavenger final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Fostered", "Rock"}; }

    void OnStart() override
    {
        std::vector<CardDataPtr> rocks(3);
        for (CardDataPtr& rock : rocks)
            rock = std::make_shared<CardData>(Tamsel::Identifier::RandomInt(), "discipline_rock", "Rock",
                                              std::vector<std::string>{"Fostered"});
        // The callback runs later, when the discipline may be gone, so it holds the place by value
        // and checks self before playing sounds; the card is shown and added either way.
        if (NonPlayerCardManager* mover = NonPlayerCardManager::Instance())
            mover->BringOneByOne(rocks, Pile::Draw, 1,
                                 [self = Ref(this), place = Object().Position()](const CardDataPtr& rock) {
                                     NonPlayerCardManager::Instance()->ShowCardAndAddToDeck(rock, place);
                                     if (self)
                                         self->PlaySounds();
                                 });
        Triggered = true;
        // Three rocks give a wait of 3, also when there is no mover.
        CallAfter(float(rocks.size()), [this] { End(); });
    }
};

DEFINE_CLASS(BinScavenger)

}  // namespace Scrumble
