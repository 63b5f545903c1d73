#include "game/yard/items/Trainer.h"
#include "game/yard/traits/Barky.h"

namespace Scrumble {

/// Lets a dog bark, also one that has barked already.
class Doorbell final : public Trainer {
    std::string ArtName() const override { return "bell"; }
    std::vector<std::string> Keywords() const override { return {"Barky", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override
    {
        if (auto* barky = dog.TryGetTrait<Barky>())
            barky->triggered = false;
        else
            dog.AddTrait<Barky>();
    }
};

DEFINE_CLASS(Doorbell)

}  // namespace Scrumble
