#include <algorithm>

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
        const auto& bad = Constants::Traits::BadBehaviourKeys();
        const auto washed =
            std::ranges::count_if(bad, [&](const std::string& keyword) { return dog.RemoveTrait(keyword); });
        if (washed > 0)
            Tamsel::Attempt("Shampoo", [] { GameEvents::OnShampooUsedSuccessfully(); });
    }
};

DEFINE_CLASS(Shampoo)

}  // namespace Scrumble
