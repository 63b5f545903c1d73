/*
 * Holds the odds of shop offers and works out prices. For a card, `GetCost` calls `GetPrice`,
 * which takes a base from the size or the trainer cost and adds the sum that `GetTraitDiscount`
 * collects keyword by keyword. Sell values are separate and depend on rarity alone, unless
 * `TagHand::ZeroSellCost` is set.
 */
#include "game/catalogue/ConstantsShopOdds.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"

namespace Scrumble::Constants::ShopOdds {

// The column equals the size of the dog, with trainers in column 0. The weights written in each
// row add up to 1, so raising one means lowering another to keep them readable as shares.
const std::array<std::array<Tamsel::Rarity, 14>, kTiers> CardChancePerTier{{
    // trainer, ace, 2 ...
    {0.15f, 0.85f},
    {0.15f, 0.85f},
    {0.15f, 0.65f, 0.2f},
    {0.15f, 0.4f, 0.25f, 0.2f},
    {0.15f, 0.2f, 0.25f, 0.25f, 0.15f},
    {0.15f, 0.1f, 0.2f, 0.2f, 0.2f, 0.15f},
    {0.15f, 0, 0.1f, 0.2f, 0.2f, 0.2f, 0.15f},
    {0.15f, 0, 0, 0.1f, 0.2f, 0.2f, 0.2f, 0.15f},
    {0.15f, 0, 0, 0, 0.1f, 0.2f, 0.2f, 0.2f, 0.15f},
    {0.15f, 0, 0, 0, 0, 0.1f, 0.2f, 0.2f, 0.2f, 0.15f},
}};

const std::vector<std::vector<std::string_view>> Tiers{
    {"A", "A", "A"},
    {"A", "A", "A"},
    {"A", "A", "2", "2", "3"},
    {"A", "2", "2", "3", "3", "4"},
    {"A", "2", "3", "3", "4", "4", "5"},
    {"2", "3", "4", "4", "5", "5", "6"},
    {"2", "3", "4", "5", "5", "6", "6", "7"},
    {"3", "4", "5", "5", "6", "6", "7", "8"},
    {"3", "4", "5", "6", "6", "7", "7", "8", "9"},
};

// Today every tier has the same odds for tags. A rarity that isn't listed is a weight itself.

float RarityChancePerTier(Tamsel::Rarity rarity, int tier)
{
    using Tamsel::Rarity;
    // The four named weights come to 105, so they aren't percentages.
    if (rarity == Rarity::Common)
        return 55;
    if (rarity == Rarity::Uncommon)
        return 33;
    if (rarity == Rarity::Rare)
        return 12;
    return rarity == Rarity::Legendary ? 5 : float(rarity);
}

float PauperRarityChance(Tamsel::Rarity rarity, int tier)
{
    using Tamsel::Rarity;
    if (rarity == Rarity::Common)
        return 100;
    // An unlisted rarity keeps its own weight here too.
    return rarity == Rarity::Uncommon || rarity == Rarity::Rare || rarity == Rarity::Legendary ? 0 : float(rarity);
}

namespace Costs {

Price GetPrice(const CardData& card, int goodTraitIncrease, int badTraitDiscount)
{
    // A card with size -1 is priced like an ace.
    const int size = card.Size() == -1 ? ACE_SIZE : card.Size();
    int base = IsTrainer(&card) ? TrainerCost : int(std::nearbyint(float(size) * SizeFactor));
    // Replaces the base from above: Jack 100, Queen 200, King 300, where the factor alone would
    // give a Jack 33.
    if (size >= JACK_SIZE && size <= KING_SIZE)
        base = (size - 10) * 100;
    int discount = GetTraitDiscount(card, goodTraitIncrease, badTraitDiscount);
    // Traits can take away no more than the base and add no more than 1000. An ace with two bad
    // traits at -3 has base 3 and sum -6, which becomes -3, so the price is 0. A Five with two
    // good ones costs 15 + 6 = 21.
    discount = discount < -base ? -base : std::min(discount, 1000);
    return {std::max(0, base + discount), base, discount};
}

int GetCost(const CardData& card)
{
    return GetPrice(card, GoodTraitIncrease, BadTraitDiscount).price;
}

int GetTraitDiscount(const CardData& card, int goodTraitIncrease, int badTraitDiscount)
{
    int sum = 0;
    // A keyword that is listed twice counts twice, and good and bad ones offset each other.
    for (const std::string& keyword : card.Behaviours())
        sum += GetCost(keyword, goodTraitIncrease, badTraitDiscount);
    return sum;
}

int GetCost(std::string_view keyword, int goodTraitIncrease, int badTraitDiscount)
{
    // Good is asked first, so it would win for a keyword that is both.
    if (Traits::IsGood(keyword))
        return goodTraitIncrease;
    return Traits::IsBad(keyword) ? badTraitDiscount : 0;
}

int GetSellValue(const CardData& tag)
{
    // Comes before the rarity is looked at, so an unlisted one logs no error in this case.
    if (TagHand::ZeroSellCost)
        return 0;
    const Tamsel::Rarity rarity = tag.Rarity();
    if (rarity == Tamsel::Rarity::Common)
        return 5;
    if (rarity == Tamsel::Rarity::Uncommon)
        return 10;
    if (rarity == Tamsel::Rarity::Rare)
        return 15;
    if (rarity == Tamsel::Rarity::Legendary)
        return 20;
    // An unlisted rarity is logged and still sells for 1.
    engine::Log::Error("Tag Rarity Not Found for " + tag.BaseComponent());
    return 1;
}

}  // namespace Costs
}  // namespace Scrumble::Constants::ShopOdds
