/*
 * Removes the bad traits of the touched dog in one call and reports a successful wash.
 */
#include "foundation/reporting/ReportingExtensions.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/GameEvents.h"
#include "game/yard/items/Trainer.h"

namespace Scrumble {

/// Washes off all bad traits.
class Shampoo final : public Trainer {
    std::vector<std::string> Keywords() const override { return {"badtraits"}; }
    void OnDogCollisionEnter(YardEntity& dog) override
    {
        // The result of the removal decides about the event, so a wash that removes nothing isn't
        // reported.
        if (dog.RemoveTraits(Constants::Traits::BadBehaviourKeys()))
            Tamsel::Attempt("Shampoo", [] { GameEvents::OnShampooUsedSuccessfully(); });
    }
};

DEFINE_CLASS(Shampoo)

}  // namespace Scrumble
