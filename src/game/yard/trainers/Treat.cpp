/*
 * Adds the ExtraGood trait to the dog that is touched; its keywords list ExtraGood before the
 * general trainer entry.
 */
#include "game/yard/items/Trainer.h"
#include "game/yard/traits/ExtraGood.h"

namespace Scrumble {

/// Makes a dog extra good.
class Treat final : public Trainer {
    std::vector<std::string> Keywords() const override { return {"ExtraGood", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override { dog.AddTrait<ExtraGood>(); }
};

DEFINE_CLASS(Treat)

}  // namespace Scrumble
