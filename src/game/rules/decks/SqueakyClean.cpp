#include "game/rules/DeckBehaviour.h"
#include "game/shops/DisciplinePopup.h"

namespace Scrumble {

/// A missed goal costs two disciplines.
class SqueakyClean final : public DeckBehaviour {
public:
    void OnGameContinue() override
    {
        DisciplinePopup::AmountToChoose = 2;
        AtEnd([] { DisciplinePopup::AmountToChoose = 1; });
    }
};

DEFINE_CLASS(SqueakyClean)

}  // namespace Scrumble
