#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "foundation/chance/Rarity.h"

namespace Scrumble {

class CardData;

/// What shops offer, and what it costs. Tables by tier begin with tier 1.
namespace Constants::ShopOdds {

inline constexpr int kTiers = 10;

/// For each tier the weights of a trainer card and of dogs of size 1 to 13.
extern const std::array<std::array<Tamsel::Rarity, 14>, kTiers> CardChancePerTier;
/// The weight of a rarity of Dog Tags; 0 for one that is never offered.
float RarityChancePerTier(Tamsel::Rarity rarity, int tier);
/// The same for those who only get common ones.
float PauperRarityChance(Tamsel::Rarity rarity, int tier);

// The chance in percent that a dog comes with a trait, with a second and with a third one.
namespace FirstBehaviour {
inline constexpr std::array<int, kTiers> Tiers{30, 40, 50, 60, 60, 60, 60, 60, 60, 60};
}
namespace SecondBehaviour {
inline constexpr std::array<int, kTiers> Tiers{5, 10, 15, 30, 30, 30, 30, 30, 30, 30};
}
namespace ThirdBehaviour {
inline constexpr std::array<int, kTiers> Tiers{0, 0, 0, 0, 5, 10, 15, 20, 20, 20};
}

/// Typical offers as keys of card images.
extern const std::vector<std::vector<std::string_view>> Tiers;

namespace Costs {

inline constexpr float SizeFactor = 3;
inline constexpr int GoodTraitIncrease = 3;
inline constexpr int BadTraitDiscount = -3;
inline constexpr int TrainerCost = 5;

struct Price {
    int price;          ///< never below 0
    int basePrice;      ///< without traits
    int traitDiscount;  ///< what the traits add or take, at most the base price
};
Price GetPrice(const CardData& card, int goodTraitIncrease, int badTraitDiscount);
int GetCost(const CardData& card);
/// What all keywords of the card come to; those that are no traits count nothing.
int GetTraitDiscount(const CardData& card, int goodTraitIncrease, int badTraitDiscount);
int GetCost(std::string_view keyword, int goodTraitIncrease = GoodTraitIncrease,
            int badTraitDiscount = BadTraitDiscount);
/// What the player gets for a Dog Tag.
int GetSellValue(const CardData& tag);

}  // namespace Costs
}  // namespace Constants::ShopOdds
}  // namespace Scrumble
