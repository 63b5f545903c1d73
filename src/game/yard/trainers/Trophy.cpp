#include "game/yard/items/Trainer.h"
#include "game/yard/traits/Showdog.h"

namespace Scrumble {

/// Makes a dog a showdog.
class Trophy final : public Trainer {
    std::vector<std::string> Keywords() const override { return {"Showdog", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override { dog.AddTrait<Showdog>(); }
};

DEFINE_CLASS(Trophy)

}  // namespace Scrumble
