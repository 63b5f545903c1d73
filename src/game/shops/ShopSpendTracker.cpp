/*
 * Adds the reroll cost of a CardShop to Spend; other shops and null add nothing.
 */
#include "game/shops/ShopSpendTracker.h"

#include "game/shops/CardShop.h"

namespace Scrumble {

void ShopSpendTracker::OnReroll(const Shop* shop)
{
    if (const auto* pets = dynamic_cast<const CardShop*>(shop))
        Spend += pets->RerollCost();
}

}  // namespace Scrumble
