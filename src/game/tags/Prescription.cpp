#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Get a Shampoo. Each Shampoo that washes off a bad trait pays $10.
class Prescription final : public DogTag {
    void OnTagStart() override
    {
        Listen(GameEvents::OnShampooUsedSuccessfully, &Prescription::OnShampoo);
        Jangle();
        GiveTrainerCard("Shampoo", false);
    }
    void OnShampoo()
    {
        Jangle();
        PayMoney(10);
    }
};

DEFINE_TAG(Prescription)

}  // namespace Scrumble::DogTags
