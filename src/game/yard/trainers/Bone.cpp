/*
 * Adds the Digs trait to the dog that is touched; its keywords list Digs before the general
 * trainer entry.
 */
#include "game/yard/items/Trainer.h"
#include "game/yard/traits/Digs.h"

namespace Scrumble {

/// Lets a dog dig.
class Bone final : public Trainer {
    std::vector<std::string> Keywords() const override { return {"Digs", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override { dog.AddTrait<Digs>(); }
};

DEFINE_CLASS(Bone)

}  // namespace Scrumble
