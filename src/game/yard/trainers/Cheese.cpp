/*
 * Raises the cheese event for the touched dog, then adds the Friendly trait.
 */
#include "foundation/reporting/ReportingExtensions.h"
#include "game/common/GameEvents.h"
#include "game/yard/items/Trainer.h"
#include "game/yard/traits/Friendly.h"

namespace Scrumble {

/// Makes a dog friendly, and tells it.
class Cheese final : public Trainer {
    std::vector<std::string> Keywords() const override { return {"Friendly", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override
    {
        // The event goes out first, with a pointer to the dog, also when the dog is friendly
        // already.
        Tamsel::Attempt("Cheese", [&] { GameEvents::OnCheeseUsedSuccessfully(&dog); });
        dog.AddTrait<Friendly>();
    }
};

DEFINE_CLASS(Cheese)

}  // namespace Scrumble
