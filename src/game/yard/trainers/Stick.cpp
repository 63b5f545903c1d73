/*
 * Adds the Zoomy trait to the dog that is touched; its keywords list Zoomy before the general
 * trainer entry.
 */
#include "game/yard/items/Trainer.h"
#include "game/yard/traits/Zoomy.h"

namespace Scrumble {

/// Makes a dog zoomy.
class Stick final : public Trainer {
    std::vector<std::string> Keywords() const override { return {"Zoomy", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override { dog.AddTrait<Zoomy>(); }
};

DEFINE_CLASS(Stick)

}  // namespace Scrumble
