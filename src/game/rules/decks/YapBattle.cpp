/*
 * Adds Sleepy to the dog behind a Barky event once the bark is marked completed; a bark without an
 * entity or one not completed changes nothing.
 */
#include "game/catalogue/ConstantsTraits.h"
#include "game/rules/DeckBehaviour.h"
#include "game/yard/YardEntity.h"
#include "game/yard/traits/Barky.h"

namespace Scrumble {

/// Barking makes sleepy.
class YapBattle final : public DeckBehaviour {
public:
    void OnGameContinue() override
    {
        Listen(Barky::OnBark, &YapBattle::OnBark);
        Suggest({"Barky"});
    }

private:
    void OnBark(Barky& barky)
    {
        if (YardEntity* dog = barky.ThisEntity(); dog && barky.BarkCompleted)
            dog->AddTrait(Constants::Traits::Sleepy);
    }
};

DEFINE_CLASS(YapBattle)

}  // namespace Scrumble
