#include "game/catalogue/ConstantsTraits.h"
#include "game/rules/DeckBehaviour.h"
#include "game/shops/CardShop.h"

namespace Scrumble {

/// Every dog has a trait, good or bad, and the first new stock of a visit is free.
class MallDogs final : public DeckBehaviour {
public:
    void OnGameStart() override { GiveTraits(Constants::Traits::AllBehaviourKeys()); }
    void OnGameContinue() override { Listen(GameEvents::ActiveShop, &MallDogs::OnShopOpened); }

private:
    void OnShopOpened()
    {
        if (CardShop* shop = GameEvents::ActiveCardShop())
            shop->SetRerollCost(0);
    }
};

DEFINE_CLASS(MallDogs)

}  // namespace Scrumble
