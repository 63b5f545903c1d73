/*
 * Converts dog sizes to and from their texts through one table, works out goals and hands out
 * colours. Each size function picks a column and leaves the search to `TextOf` or `SizeOf`.
 * Colours go through one stored function, so `SetColourSource` has to run before `GetColour` can
 * answer with anything but white.
 */
#include "game/catalogue/Constants.h"

#include <algorithm>
#include <array>
#include <utility>

#include "foundation/chance/Rarity.h"
#include "game/catalogue/CardData.h"

namespace Scrumble::Constants {

namespace {

struct Rank {
    const char* label;
    const char* image;
    const char* prefab;
};

// The row is the size minus 1, so the order matters: "Jack" in row 10 is size 11.
constexpr std::array<Rank, 13> kRanks{{
    {"Ace", "A", "Dog-x1"},
    {"Two", "2", "Dog-x2"},
    {"Three", "3", "Dog-x3"},
    {"Four", "4", "Dog-x4"},
    {"Five", "5", "Dog-x5"},
    {"Six", "6", "Dog-x6"},
    {"Seven", "7", "Dog-x7"},
    {"Eight", "8", "Dog-x8"},
    {"Nine", "9", "Dog-x9"},
    {"Ten", "10", "Dog-x10"},
    {"Jack", "J", "Dog-xJ"},
    {"Queen", "Q", "Dog-xQ"},
    {"King", "K", "Dog-xK"},
}};

// The range is checked before the table is read, so 0, -1 or 14 give `otherwise`. Size 11 with
// `&Rank::image` reads row 10 and gives "J".
const char* TextOf(int size, const char* Rank::*column, const char* otherwise)
{
    return size >= ACE_SIZE && size <= KING_SIZE ? kRanks[std::size_t(size - 1)].*column : otherwise;
}

// Compares exactly, capitals included.
int SizeOf(std::string_view text, const char* Rank::*column)
{
    for (std::size_t i = 0; i < kRanks.size(); ++i)
        if (text == kRanks[i].*column)
            return int(i) + 1;
    return -1;
}

// Made on the first call, so code that runs during static initialisation can use it already.
std::function<Color(const std::string&)>& ColourSource()
{
    static std::function<Color(const std::string&)> source;
    return source;
}

}  // namespace

std::string SizeToLabel(int size)
{
    return TextOf(size, &Rank::label, "MISSING");
}

std::string SizeToImage(int size)
{
    return TextOf(size, &Rank::image, "TempCard");
}

std::string SizeToPrefab(int size)
{
    return TextOf(size, &Rank::prefab, "");
}

int LabelToSize(std::string_view label)
{
    return SizeOf(label, &Rank::label);
}

int ImageToSize(std::string_view image)
{
    return SizeOf(image, &Rank::image);
}

int PrefabToSize(std::string_view prefab)
{
    return SizeOf(prefab, &Rank::prefab);
}

std::string PrefabToLabel(std::string_view prefab)
{
    // An unknown prefab becomes size -1, which `TextOf` turns into "Missing".
    return TextOf(PrefabToSize(prefab), &Rank::label, "Missing");
}

bool IsPlayableCard(const CardData& card)
{
    return card.Image().find("Card_DW") == std::string::npos;
}

int PlayerPointsLookup(int index, bool endlessActive)
{
    static constexpr std::array points{150, 600, 900, 1200, 1500, 1800, 2200, 2800, 3400, 4000, 5000};
    // Indices 0 to 10 come from the table, and a negative one counts as 0.
    if (index < int(points.size()))
        return points[std::size_t(std::max(index, 0))];
    // An endless run can go on for so long that the square would turn negative, and every goal would be met at once.
    const long long beyond = index - 10;
    // Index 12 is 2 beyond the table: 2 * 2 * 1000 + 6000 = 10000 in an endless run, otherwise
    // 8000. At 11 both give 7000.
    const long long goal = (endlessActive ? beyond * beyond : beyond) * 1000 + 6000;
    // Twice this still fits into an int. An endless run reaches it at index 1010.
    constexpr long long kMost = 1'000'000'000;  // harder decks ask for twice as much
    return int(std::min(goal, kMost));
}

void SetColourSource(std::function<Color(const std::string&)> source)
{
    ColourSource() = std::move(source);
}

Color GetColour(std::string_view id)
{
    // Calling an empty `std::function` would throw, hence the test.
    return ColourSource() ? ColourSource()(std::string(id)) : Color::White();
}

Color RarityToColour(Tamsel::Rarity rarity)
{
    using Tamsel::Rarity;
    if (rarity == Rarity::Common)
        return GetColour("rarity/common");
    if (rarity == Rarity::Uncommon)
        return GetColour("rarity/uncommon");
    if (rarity == Rarity::Rare)
        return GetColour("rarity/rare");
    if (rarity == Rarity::Legendary)
        return GetColour("rarity/legendary");
    return GetColour("global/white");
}

TooltipColours TooltipDefaultColours()
{
    return {GetColour("global/cream"), GetColour("global/black"), Color::Clear()};
}

TooltipColours TooltipDisabledColours()
{
    return {GetColour("global/d_purple"), GetColour("global/black"), Color::Clear()};
}

void Prototype::Initialize()
{
    // These repeat the initial values in the header, so a later call undoes any switching.
    GuideEnabled = true;
    PortraitModeEnabled = false;
    KennelPosToggle = true;
}

}  // namespace Scrumble::Constants
