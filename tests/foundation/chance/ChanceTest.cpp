/*
 * Checks weighted choice, the random numbers beneath it and the identifiers made for runs and
 * files. The picks share one global random source, so a test whose result depends on chance first
 * sets it with a fixed seed and then gets the same draws in each run. Other tests use weights that
 * leave only one possible result, or compare the source with a second one of the same seed. The
 * identifiers can't be seeded, so their tests look at length, form and uniqueness instead of exact
 * text.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "engine/base/Log.h"
#include "foundation/chance/Identifier.h"
#include "foundation/chance/WeightedItemExtensions.h"

namespace {

using namespace Tamsel;
using Picks = WeightedItemExtensions;

TEST(Rarity, KnowsItsLevels)
{
    struct Case {
        Rarity rarity;
        const char* text;
        const char* key;
        int index;
    };
    const Case cases[] = {
        {70, "Common", "rarity.common", 0},
        {Rarity::Uncommon, "Uncommon", "rarity.uncommon", 1},
        {Rarity::Rare, "Rare", "rarity.rare", 2},
        {Rarity::Legendary, "Legendary", "rarity.legendary", 3},
        {Rarity::Special, "0", "0", 0},
        {Rarity::Custom, "100", "100", 0},
        {0.5f, "0.5", "0.5", 0},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(c.rarity.ToString(), c.text);
        EXPECT_EQ(c.rarity.LocalisedKey(), c.key);
        EXPECT_EQ(c.rarity.ToIndex(), c.index);
        // Defined levels print as a name and other weights as a number. Digits come before 'A' in
        // the character set, so the first character tells which kind the case is: "Rare" must be
        // among the defined ones, "0.5" must not.
        EXPECT_EQ(Rarity::Defined().contains(c.rarity.ToString()), c.text[0] >= 'A');
    }
    EXPECT_EQ(Rarity::ByIndex(2), Rarity::Rare);
    EXPECT_EQ(Rarity::ByIndex(4), Rarity::Locked);
    // An index outside the levels gives Locked instead of failing.
    EXPECT_EQ(Rarity::ByIndex(-1), Rarity::Locked);
}

TEST(WeightedPicks, FollowTheWeights)
{
    Picks::SetRandom(RandomSource(7));
    int counts[4] = {};
    constexpr int kDraws = 100000;
    for (int i = 0; i < kDraws; ++i) {
        ++counts[Picks::SelectItemByRarity({70, 24, 5, 1})];
        // A weight of zero is never chosen, even between two others. If all the weights are zero,
        // the first item is taken.
        ASSERT_NE(Picks::SelectItemByRarity({5, 0, 5}), 1);
        ASSERT_EQ(Picks::SelectItemByRarity(std::vector<Rarity>{0, 0, 0}), 0);
    }
    const float expected[] = {0.70f, 0.24f, 0.05f, 0.01f};
    // With 100000 draws the share of the first item strays by about 0.0015 (one standard
    // deviation), so 0.005 leaves room for more than three of them.
    for (int i = 0; i < 4; ++i)
        EXPECT_NEAR(float(counts[i]) / kDraws, expected[i], 0.005f) << i;
}

TEST(WeightedPicks, TakeOneDrawEach)
{
    const float nan = std::nanf("");
    const std::vector<RarityItem<int>> items{RarityItem(1, nan), RarityItem(2, 5)};
    // Each of these must use up exactly one random number, even with an empty list, a weight that
    // is not a number, or an exception. Otherwise the numbers that follow would depend on what was
    // picked from.
    const std::vector<std::function<void()>> picks{
        [] { EXPECT_EQ(Picks::SelectItemByRarity(std::vector<float>()), -1); },
        [] { Picks::SelectItemByRarity({1, 2, 3}); },
        [&] { EXPECT_EQ(Picks::SelectItemByRarity(items).Request(), 1); },
        [] { EXPECT_THROW(Picks::SelectItemByRarity(std::vector<RarityItem<int>>()), std::out_of_range); },
        [] { EXPECT_FALSE(Picks::CompareRarity(0, 5)); },
    };
    for (const auto& pick : picks) {
        Picks::SetRandom(RandomSource(3));
        pick();
        RandomSource same(3);
        // Drops one number from a source with the same seed. The next numbers agree only if the
        // pick took one as well, not none or two.
        same.NextDouble();
        EXPECT_EQ(Picks::Random().NextDouble(), same.NextDouble());
    }
}

TEST(WeightedPicks, TakeItemsAndPointersToThem)
{
    const auto never = std::make_shared<RarityItem<std::string>>("never", 0.0f);
    const auto always = std::make_shared<RarityItem<std::string>>("always", 2.0f);
    Picks::SetRandom(RandomSource(1));
    for (int i = 0; i < 50; ++i)
        EXPECT_EQ(Picks::SelectItemByRarity(std::vector{never, always, never})->Request(), "always");

    const std::vector<PriorityItem<char>> items{PriorityItem('a', 1), PriorityItem('b', 3), PriorityItem('c', 3)};
    // The highest priority wins, and among equals the first: b and c both have 3, so b is taken. A
    // list with nothing above zero throws.
    EXPECT_EQ(Picks::SelectPriorityItem(items).Request(), 'b');
    EXPECT_THROW(Picks::SelectPriorityItem(std::vector{PriorityItem('a', 0)}), std::out_of_range);
}

TEST(WeightedPicks, TellTheLogWhatCouldBeChosen)
{
    // Has no base class: the pick is a template and needs only these methods.
    struct Tool {
        std::string name;
        float weight;
        Tamsel::Rarity Rarity() const { return weight; }
        std::string ToString() const { return name; }
    };
    std::string log;
    const int hook = engine::Log::AddHook([&](const engine::LogLine& line) { log += line.text + "\n"; });
    const std::vector<Tool> tools{{"Wash", 100}, {"Cut", 50}};
    Picks::SelectItemByRarity(tools);
    EXPECT_EQ(log, "");
    Picks::SelectItemByRarity(tools, true);
    engine::Log::RemoveHook(hook);
    EXPECT_EQ(log, "SelectItemByRarity: input Wash - 100\nSelectItemByRarity: input Cut - 50\n");
}

TEST(RandomSource, GivesTheSameNumbersOnEveryDevice)
{
    // A saved run goes on with what its shops were going to offer, also after an update.
    RandomSource random(12345);
    // A braced list is evaluated from left to right, so the four draws happen in the order in
    // which they are checked. The last range holds a single number.
    const int numbers[] = {random.Next(1000), random.Next(1000), random.Next(-5, 5), random.Next(3, 3)};
    EXPECT_EQ(numbers[0], 929);
    EXPECT_EQ(numbers[1], 316);
    EXPECT_EQ(numbers[2], -4);
    EXPECT_EQ(numbers[3], 3);
}

TEST(Identifiers, HaveTheirForms)
{
    std::set<std::string> guids;
    for (int i = 0; i < 200; ++i) {
        EXPECT_GE(Identifier::RandomInt(), 0);
        EXPECT_GT(Identifier::RandomUInt(), 0u);
        EXPECT_EQ(Identifier::FromGuidShorted().size(), 15u);
        const std::string letters = Identifier::FromGuidBase64();
        EXPECT_EQ(letters.size(), 15u);
        EXPECT_EQ(letters.find_first_of("/+="), std::string::npos);
        const std::string guid = Identifier::FromGuid();
        EXPECT_EQ(guid.size(), 36u);
        // The character at index 14 is the version digit of a GUID, and 4 marks a random one.
        EXPECT_EQ(guid[14], '4') << guid;
        for (const std::size_t dash : {8, 13, 18, 23})
            EXPECT_EQ(guid[dash], '-');
        guids.insert(guid);
    }
    EXPECT_EQ(guids.size(), 200u);
    // Ticks are ten million to the second and count from the start of year 1, so in the middle of
    // 2026 they give about 2025.5 years. Adding a half lands on the calendar year, at most half a
    // year off at either end of it.
    const double years = double(std::stoll(Identifier::FromTicks(), nullptr, 16)) / 1e7 / 86400 / 365.2425;
    EXPECT_NEAR(years + 0.5, std::stoi(Identifier::FromDate().substr(0, 4)), 0.51);
}

TEST(Identifiers, FindTheNewestDate)
{
    struct Case {
        std::vector<std::string> names;
        int index;
    };
    // Of equal dates the first wins. Month 13, 30 February, hour 24, a text one digit short and
    // the very first day of the calendar don't count as dates, while 29 February 2024 does.
    const Case cases[] = {
        {{}, -1},
        {{"20260101120000", "20260101120001", "20250101120002"}, 1},
        {{"20260101120000", "20260101120000"}, 0},
        {{"autosave", "20261301000000", "20260230000000", "20260101240000", "2026010112000", "00010101000000"}, -1},
        {{"99999999999999", "20240229000000"}, 1},
    };
    for (const Case& c : cases) {
        // Starts at a value no case expects, which shows that the index is also written when
        // nothing is found.
        int index = 7;
        EXPECT_EQ(Identifier::TryGetLatest(c.names, index), c.index >= 0);
        EXPECT_EQ(index, c.index);
    }
    int index = 0;
    EXPECT_TRUE(Identifier::TryGetLatest(std::vector{Identifier::FromDate()}, index));
}

}  // namespace
