#include "game/cards/NonPlayerCardManager.h"
#include "game/rules/Discipline.h"

namespace Scrumble {

/// Three dogs of the deck get a bad trait.
class Disobedience final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"badtraits"}; }

    void OnStart() override
    {
        Run(&Disobedience::GiveBadTraitsInDeck, 3, NonPlayerCardManager::DeckRevealPositionClose(), true);
    }
};

DEFINE_CLASS(Disobedience)

}  // namespace Scrumble
