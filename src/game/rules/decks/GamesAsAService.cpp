/*
 * Makes the pet shop free and counts its openings, from which the price of the next visit follows.
 * The count outlives a match only through Describe.
 */
#include "game/rules/decks/GamesAsAService.h"

#include <algorithm>

#include "engine/json/Fields.h"
#include "game/cards/TagHand.h"
#include "game/common/Locator.h"
#include "game/common/ShopType.h"
#include "game/run/Player.h"
#include "game/shops/CardShop.h"
#include "game/shops/TagShop.h"

namespace Scrumble {

bool GamesAsAService::ShopCostOverride(int& cost)
{
    constexpr int kMoreEachTime = 5;
    const Player* player = Instance().Player();
    const auto* rule = player ? dynamic_cast<const GamesAsAService*>(player->DeckBehaviour.Get()) : nullptr;
    // The first visit costs 0, and after two openings the next costs 10. Under another rule `cost`
    // is set to 0 and the result is false.
    cost = rule ? kMoreEachTime * rule->NumberOfShopOpens : 0;
    return rule != nullptr;
}

void GamesAsAService::OnGameContinue()
{
    Hold(TagHand::ZeroSellCost);
    Listen(GameEvents::ActiveShop, &GamesAsAService::OnShopOpened);
    Suggest({"Shop"});
}

void GamesAsAService::OnShopOpened(Ref<Shop> shop)
{
    // The event comes for other shops too; only the pet shop is made free and counted.
    CardShop* petShop = GameEvents::ActiveCardShop();
    if (!petShop || petShop != shop)
        return;
    constexpr int kFree = -9999;
    petShop->AddGlobalPriceModifier("gamesasaservice", kFree);
    if (TagShop* tags = GameEvents::ActiveTagShop())
        tags->AddGlobalPriceModifier("gamesasaservice", kFree);
    ++NumberOfShopOpens;
}

// Saved during an open visit, a count of 3 is written as 2, and OnShopOpened brings it back to 3
// when the shop opens again.
void GamesAsAService::Describe(Fields& f)
{
    // A visit that begins anew in the continued run is counted there.
    f(
        "NumberOfShopOpens",
        [this] { return NumberOfShopOpens - (ThePlayer().shops.OpensAgain(ShopType::PetShop) ? 1 : 0); },
        [this](int count) { NumberOfShopOpens = std::max(count, 0); });
}

DEFINE_CLASS(GamesAsAService)

}  // namespace Scrumble
