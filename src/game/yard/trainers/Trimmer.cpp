/*
 * Adds the Miniature trait to the dog that is touched; its keywords list Miniature before the
 * general trainer entry.
 */
#include "game/yard/items/Trainer.h"
#include "game/yard/traits/Miniature.h"

namespace Scrumble {

/// Makes a dog small.
class Trimmer final : public Trainer {
    std::vector<std::string> Keywords() const override { return {"Miniature", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override { dog.AddTrait<Miniature>(); }
};

DEFINE_CLASS(Trimmer)

}  // namespace Scrumble
