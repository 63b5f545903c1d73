#include "game/run/Player.h"
#include "game/shops/DogWash.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Opening the dog wash makes every dog in the yard a Showdog.
class BestInShow final : public DogTag {
    void OnTagStart() override { Listen(GameEvents::ActiveShop, &BestInShow::OnShop); }

    void OnShop(Ref<Shop> shop)
    {
        if (!dynamic_cast<DogWash*>(shop.Get()) || Instance().Player()->shops.WasOpenBefore())
            return;
        Jangle();
        for (const Ref<YardEntity>& dog : Dogs())
            dog->AddTrait(Constants::Traits::Showdog);
    }
};

DEFINE_TAG(BestInShow)

}  // namespace Scrumble::DogTags
