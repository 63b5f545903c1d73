#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "game/Engine.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/common/ShopType.h"

namespace Tamsel {
struct Rarity;
}

namespace Scrumble {

class CardData;

/// The fixed numbers and tables of the game. What belongs together has a header of its own: `ConstantsTraits.h`,
/// `ConstantsDogWash.h`, `ConstantsTags.h`, `ConstantsShopOdds.h`, `ConstantsUI.h`, `ConstantsKeys.h`, and
/// `ComponentRegistry.h` for what keywords do.
namespace Constants {

// -- Sizes of dogs. They follow the ranks of a deck of cards.

inline constexpr int ACE_SIZE = 1, TWO_SIZE = 2, THREE_SIZE = 3, FOUR_SIZE = 4, FIVE_SIZE = 5, SIX_SIZE = 6,
                     SEVEN_SIZE = 7, EIGHT_SIZE = 8, NINE_SIZE = 9, TEN_SIZE = 10, JACK_SIZE = 11, QUEEN_SIZE = 12,
                     KING_SIZE = 13;

/// What forces in the yard are multiplied by, see `AddScaledForce`.
inline constexpr float PhysicsScale = 0.5f;

std::string SizeToLabel(int size);   ///< "Ace" to "King", else "MISSING"
std::string SizeToImage(int size);   ///< picture of the card: "A", "2" … "K", else "TempCard"
std::string SizeToPrefab(int size);  ///< body in the yard: "Dog-x1" … "Dog-xK", else empty
int LabelToSize(std::string_view label);
int ImageToSize(std::string_view image);
int PrefabToSize(std::string_view prefab);           ///< -1 for what is no dog, as the two above
std::string PrefabToLabel(std::string_view prefab);  ///< else "Missing"

/// Everything but the actions of the dog wash.
bool IsPlayableCard(const CardData& card);
/// What has to be reached after so many goals.
int PlayerPointsLookup(int index, bool endlessActive);

// -- Colours by key, such as "global/cream", from the game's current style. Without a style all are white.

/// Where they come from; to be called when the game has its style.
void SetColourSource(std::function<Color(const std::string& id)> source);
Color GetColour(std::string_view id);
Color RarityToColour(Tamsel::Rarity rarity);

struct TooltipColours final : ITooltipColours {
    Color background, text, border;

    TooltipColours(Color background, Color text, Color border) : background(background), text(text), border(border) {}
    Color TooltipBackgroundColour() const override { return background; }
    Color TooltipTextColour() const override { return text; }
    Color TooltipBorderColour() const override { return border; }
};
TooltipColours TooltipDefaultColours();
TooltipColours TooltipDisabledColours();

/// Switches between two ways of doing a thing.
namespace Prototype {
inline bool GuideEnabled = true;
inline bool PortraitModeEnabled = false;
inline bool KennelPosToggle = true;  ///< the kennel stands at the second of its two places

inline constexpr bool YardEntityFuzzyCaching = false;
inline constexpr bool PlayerDrawWaitForJostling = true;
inline constexpr bool PlayerDrawWaitForPanels = true;
inline constexpr bool PunishmentWaitForPoints = true;

/// These open only once the yard has settled.
inline constexpr ShopType ShopsWaitForJostling[] = {ShopType::Discipline, ShopType::Reward};

/// Sets the switches as they are when the game starts.
void Initialize();
}  // namespace Prototype

}  // namespace Constants
}  // namespace Scrumble
