/*
 * Checks the static helpers for lists, texts, numbers, vectors, colours, pictures, flags and edit
 * distance against results worked out by hand. The tests build their own input and pass it
 * straight to a helper, so they can run in any order. Two of them touch state that belongs to the
 * whole process: one replaces the random source behind WeightedItemExtensions, another switches
 * the language of engine::System.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <numeric>

#include "engine/base/System.h"
#include "foundation/chance/WeightedItemExtensions.h"
#include "foundation/helpers/ColorExtensions.h"
#include "foundation/helpers/EnumerateExtensions.h"
#include "foundation/helpers/LevenshteinDistance.h"
#include "foundation/helpers/ListExtensions.h"
#include "foundation/helpers/MathExtensions.h"
#include "foundation/helpers/StringExtensions.h"
#include "foundation/helpers/TextureExtensions.h"
#include "foundation/helpers/VectorExtensions.h"

namespace {

using namespace Tamsel;
using engine::Color;
using engine::Rect;
using engine::Vector2;
using engine::Vector3;
using testing::ElementsAre;
using List = ListExtensions;
using Math = MathExtensions;
using Text = StringExtensions;

TEST(ListHelpers, LeaveTheChanceOfTheRunAlone)
{
    std::vector<int> items(20);
    std::iota(items.begin(), items.end(), 0);
    // The shared source gets a known seed, and neither Shuffle nor Random is handed a source
    // below, so a draw from the shared one would show up.
    WeightedItemExtensions::SetRandom(RandomSource(5));
    List::Shuffle(items);
    List::Random(items);
    // A fresh source with the same seed gives the same first number only if nothing was drawn from
    // the shared one in between.
    EXPECT_EQ(WeightedItemExtensions::Random().NextDouble(), RandomSource(5).NextDouble());
}

TEST(ListHelpers, ShuffleMovesEveryItem)
{
    std::vector<int> two{1, 2}, one{1}, none;
    List::Shuffle(two);
    List::Shuffle(one);
    List::Shuffle(none);
    // Two items can only both move by swapping. The lists with one item and none just have to come
    // through without an endless search for another place.
    EXPECT_THAT(two, ElementsAre(2, 1));
    int left = 0;
    for (int i = 0; i < 1000; ++i) {
        std::vector<int> three{1, 2, 3};
        List::Shuffle(three);
        // Of the six orders of three items only these two leave no item where it was.
        ASSERT_TRUE(three == std::vector({2, 3, 1}) || three == std::vector({3, 1, 2}));
        left += three[0] == 2;
    }
    // Both orders should be about equally frequent. The spread of 1000 even draws is about 16, so
    // a tolerance of 100 practically never fails by chance.
    EXPECT_NEAR(left, 500, 100);
}

TEST(ListHelpers, ChooseSplitAndStep)
{
    // Both sources have the same seed, so same foretells what random gives as long as both have
    // made equally many draws.
    RandomSource random(1), same(1);
    const std::vector<int> items{1, 2, 3, 4, 5};
    const int drawn = List::Random(std::vector<int>(), random);
    EXPECT_EQ(drawn, 0);
    EXPECT_EQ(List::Random(items, random), items[std::size_t(same.Next(5))]) << "an empty list takes no draw";
    EXPECT_EQ(List::RandomValue(std::map<std::string, int>{{"a", 4}}), 4);
    EXPECT_EQ(List::RandomKey(std::map<std::string, int>{{"a", 4}}), "a");

    // The number is the size of a part, not how many there are: five items make 2, 2 and a shorter
    // last part of 1.
    EXPECT_THAT(List::SplitList(items, 2), ElementsAre(ElementsAre(1, 2), ElementsAre(3, 4), ElementsAre(5)));
    EXPECT_EQ(List::SplitList(items, 5).size(), 1u);
    // An empty list still gives one part, so callers can count on a first one.
    EXPECT_EQ(List::SplitList(std::vector<int>(), 3).size(), 1u);
    // The index wraps both ways: 0 - 1 ends at the last item, and 4 + 7 = 11 leaves 1 after
    // division by 5, which is the item 2.
    EXPECT_EQ(List::Next(items, 0, -1), 5);
    EXPECT_EQ(List::Next(items, 4, 7), 2);
    EXPECT_TRUE(List::HasOverlap(items, std::vector{9, 5}));
    EXPECT_FALSE(List::HasOverlap(std::vector<int>(), items));
    // Runs of digits are compared as numbers, so 2 comes before 10, and case is ignored, or
    // "Item2" would stand before all the small letters.
    EXPECT_THAT(List::AlphanumericSort(std::vector<std::string>{"item10", "Item2", "item1b", "item1"}),
                ElementsAre("item1", "item1b", "Item2", "item10"));
}

TEST(TextHelpers, MakePlurals)
{
    // A y turns into "ies" only after a consonant, so "day" and a lone "y" just take an s. The
    // ending follows the capitals of the word.
    const std::pair<const char*, const char*> words[] = {
        {"box", "boxes"},    {"city", "cities"}, {"City", "Cities"}, {"CITY", "CITIES"}, {"day", "days"},
        {"knife", "knives"}, {"leaf", "leaves"}, {"dog", "dogs"},    {"y", "ys"},        {"", ""},
    };
    for (const auto& [word, plural] : words) {
        EXPECT_EQ(Text::Pluralize(word, 2), plural);
        EXPECT_EQ(Text::Pluralize(word, 1), word);
    }
    // Zero counts as plural, and a plural passed in replaces the one made by rule.
    EXPECT_EQ(Text::Pluralize("dog", 0, "pack"), "pack");
    EXPECT_EQ(Text::RegexReplacePreserveCase("Dog", "dog", "cat"), "Cat");
    // The capitals are taken from each match, not from the pattern or the replacement.
    EXPECT_EQ(Text::RegexReplacePreserveCase("DOG DOG", "dog", "cat"), "CAT CAT");
    EXPECT_EQ(Text::RegexReplacePreserveCase("a dog", "dog", "cat"), "a cat");
}

TEST(TextHelpers, WriteNumbersShort)
{
    struct Case {
        int value;
        const char *compact, *grouped;
    };
    // Thousands are shortened only from some point above 9999 and are cut, so 15999 is 15K.
    // Millions are rounded to one decimal and lose a zero: 1.15 becomes 1.2, 1.049999 becomes 1.
    // The smallest int has no positive counterpart in int, so its sign can't be removed by
    // negating it there.
    const Case cases[] = {
        {0, "0", "0"},
        {9999, "9999", "9,999"},
        {15999, "15K", "15,999"},
        {-15999, "-15K", "-15,999"},
        {-100, "-100", "-100"},
        {2000000, "2M", "2,000,000"},
        {1500000, "1.5M", "1,500,000"},
        {1150000, "1.2M", "1,150,000"},
        {1049999, "1M", "1,049,999"},
        {1000000000, "1B", "1,000,000,000"},
        {std::numeric_limits<int>::min(), "-2.1B", "-2,147,483,648"},
    };
    engine::System::SetLanguage("en");
    for (const Case& c : cases) {
        EXPECT_EQ(Text::ToCompactString(c.value), c.compact);
        EXPECT_EQ(Text::ToGroupedString(c.value, true), c.grouped);
    }
    // With false the groups are parted by spaces instead of the comma used for English above.
    EXPECT_EQ(Text::ToGroupedString(1234567, false), "1 234 567");
    engine::System::SetLanguage("de");
    EXPECT_EQ(Text::ToCompactString(1500000), "1,5M");
    // The language is global, so German would otherwise stay set for the tests that follow.
    engine::System::SetLanguage("");
    EXPECT_EQ(Text::AppendDirectory("a", ""), "a");
    EXPECT_EQ(Text::AppendDirectory("a", "b"), "a/b");
}

TEST(MathHelpers, WrapAndMap)
{
    // The upper bound is exclusive: 4 + 1 reaches 5 and starts again at 0. An empty range such as
    // 3 to 3 gives its lower bound here, while Loop throws for one.
    EXPECT_EQ(Math::WrapIncrement(4, 1, 0, 5), 0);
    EXPECT_EQ(Math::WrapIncrement(0, -1, 0, 5), 4);
    EXPECT_EQ(Math::WrapIncrement(7, 0, 3, 3), 3);
    EXPECT_EQ(VectorExtensions::Loop(0, -1, 0, 5), 4);
    EXPECT_THROW(VectorExtensions::Loop(0, 1, 5, 5), std::invalid_argument);
    EXPECT_FLOAT_EQ(Math::WrapIncrement(0.5f, -1.0f, 0.0f, 3.0f), 2.5f);
    EXPECT_FLOAT_EQ(Math::Wrap(5.5f, 0.0f, 3.0f), 2.5f);
    EXPECT_FLOAT_EQ(Math::Wrap(-1.0f, 0.0f, 3.0f), 2);
    EXPECT_EQ(Math::Wrap(7, 2, 2), 2);
    // The range 2 to 5 is 3 long and -1 lies exactly 3 below its start, so it lands on 2.
    EXPECT_EQ(Math::Wrap(-1, 2, 5), 2);
    // The result takes the sign of the divisor, where the operator of C++ would give -1. A divisor
    // of 0 returns the value instead of dividing.
    EXPECT_EQ(Math::Mod(-1, 3), 2);
    EXPECT_EQ(Math::Mod(7, 0), 7);
    EXPECT_FLOAT_EQ(Math::MapInRange(5, {0, 10}, {100, 200}), 150);
    // Values beyond the source range stop at the end of the target range.
    EXPECT_FLOAT_EQ(Math::MapInRange(20, {0, 10}, {100, 200}), 200);
    // The four numbers are both lower bounds, then both upper ones: y = 1 is halfway from 0 to 2,
    // so it becomes 15, halfway from 10 to 20.
    EXPECT_EQ(Math::MapInRange({5, 1}, {0, 0, 10, 2}, {0, 10, 1, 20}), (Vector2{0.5f, 15}));
}

TEST(MathHelpers, WorkOnVectorsAndRectangles)
{
    // Halves go to the even neighbour, so 2.5 goes down to 2 and -3.5 to -4.
    EXPECT_EQ(VectorExtensions::Round({2.5f, -3.5f}), (Vector2Int{2, -4}));
    EXPECT_EQ(VectorExtensions::Floor({-0.5f, 0.5f}), (Vector2Int{-1, 0}));
    // The upper bound is exclusive, which leaves 0 as the only value.
    EXPECT_EQ(VectorExtensions::RandomRangeValue(Vector2Int{0, 1}), 0);
    EXPECT_EQ(VectorExtensions::ProjectPerpendicular(Vector3{1, 2, 3}, Vector3{0, 1, 0}), Vector3());
    EXPECT_EQ(VectorExtensions::ProjectPerpendicular(Vector3{1, 2, 3}, Vector3{1, 0, 0}), (Vector3{0, 0, 3}));
    EXPECT_LT(Distance(VectorExtensions::DirectionFromAngle(90), {0, 1}), 1e-6f);
    const Vector2Int low[] = {{-3, -4}, {-1, -7}}, high[] = {{3, 4}, {5, 6}};
    // Zero takes part in the comparison, so the maximum of negative places and the minimum of
    // positive ones are both zero.
    EXPECT_EQ(Math::Max(low), Vector2Int());
    EXPECT_EQ(Math::Max(high), (Vector2Int{5, 6}));
    EXPECT_EQ(Math::Min(high), Vector2Int());
    EXPECT_EQ(Math::TopRight(Rect{1, 2, 3, 4}), (Vector2{4, 6}));
    // The share is taken off at both sides: 0.1 of 10 moves x to 1 and leaves a width of 8, 0.25
    // of 20 moves y to 5 and leaves 10.
    EXPECT_EQ(Math::PaddingPercent({0, 0, 10, 20}, 0.1f, 0.25f), (Rect{1, 5, 8, 10}));
    // The first argument is a layer number, counted modulo 32: 35 is bit 3, whose value is 8.
    // Layer 2 has the value 4 and isn't in the mask.
    EXPECT_TRUE(Math::IsInLayerMask(35, 8));
    EXPECT_FALSE(Math::IsInLayerMask(2, 8));
}

TEST(Colours, AreComparedAsSeen)
{
    using Colour = ColorExtensions;
    // In bytes these are 127.5 and 127.8, which end at the same one, while 0.504 makes 128.5 and
    // ends at the next.
    EXPECT_TRUE(Colour::EqualByteValue({0.5f, 0, 0, 1}, {0.501f, 0, 0, 1}));
    EXPECT_FALSE(Colour::EqualByteValue({0.5f, 0, 0, 1}, {0.504f, 0, 0, 1}));
    EXPECT_TRUE(Colour::EqualRGBA({0.1f + 0.2f, 0, 0, 1}, {0.3f, 0, 0, 1}));
    // A difference of 0.001 is less than one byte step, yet it counts in this comparison.
    EXPECT_FALSE(Colour::EqualRGBA({0.3f, 0, 0, 1}, {0.3f, 0, 0.001f, 1}));
    const auto grey = [](float t) { return Color{t, t, t}; };
    // Both ends are sampled, so three colours are 1 / (3 - 1) = 0.5 apart. A single one would make
    // that divisor 0.
    EXPECT_THAT(Colour::EvaluateToList(grey, 3), ElementsAre(grey(0), grey(0.5f), grey(1)));
    EXPECT_EQ(Colour::EvaluateToList(grey, 1).size(), 1u);
}

TEST(DigitFont, WritesNumbersIntoAPicture)
{
    // Turns the picture into text, one line for each row, with # wherever the alpha value isn't
    // zero.
    const auto draw = [](int number) {
        engine::Picture picture(8, 5);
        TextureExtensions::DrawNumber(picture, number, 0, 0, Color::White());
        std::string rows;
        for (int y = 0; y < 5; ++y, rows += '\n')
            for (int x = 0; x < 8; ++x)
                rows += picture.At(x, y)[3] ? '#' : '.';
        return rows;
    };
    // A digit is 3 wide with an empty column after it, so two of them fill the 8 columns.
    EXPECT_EQ(draw(42), "#.#.###.\n#.#...#.\n###.###.\n..#.#...\n..#.###.\n");
    // The minus leaves no pixels but takes up a cell, which moves the 7 to the second place.
    EXPECT_EQ(draw(-7), "....###.\n......#.\n.....#..\n.....#..\n.....#..\n");
    // A third digit would start at column 8, outside the picture, and must not spill into the next
    // row.
    EXPECT_EQ(draw(111).substr(0, 9), ".#...#..\n") << "the third doesn't fit";
}

enum class Tricks { None = 0, Sit = 1, Roll = 2, Both = 3 };

TEST(Flags, AreCombined)
{
    using Flags = EnumerateExtensions;
    // For an empty list "all" holds and "any" doesn't.
    EXPECT_TRUE(Flags::InAll(Tricks::Sit, {}));
    EXPECT_FALSE(Flags::InAny(Tricks::Sit, {}));
    EXPECT_TRUE(Flags::InAny(Tricks::Both, {Tricks::Roll, Tricks::Both}));
    // Roll lacks the bit of Sit, so not every entry contains Both, though the second one does.
    EXPECT_FALSE(Flags::InAll(Tricks::Both, {Tricks::Roll, Tricks::Both}));
    EXPECT_EQ(Flags::Combine({Tricks::Sit, Tricks::Roll}), Tricks::Both);
}

TEST(EditDistance, FindsTheNearestText)
{
    struct Case {
        const char *a, *b;
        int distance;
    };
    // The umlaut takes two bytes in UTF-8 but costs one change, so characters are compared and not
    // bytes. Case counts as a difference. Swapping the texts must not change the distance.
    for (const Case& c :
         {Case{"flaw", "lawn", 2}, Case{"", "abc", 3}, Case{"Abc", "abc", 1}, Case{"ärger", "arger", 1}}) {
        EXPECT_EQ(LevenshteinDistance::Compute(c.a, c.b), c.distance) << c.a;
        EXPECT_EQ(LevenshteinDistance::Compute(c.b, c.a), c.distance) << c.a;
    }
    int index = 0;
    EXPECT_TRUE(LevenshteinDistance::Compute("abc", std::vector<std::string>{"abd", "xyz", "abc"}, index));
    EXPECT_EQ(index, 2);
    // The last argument is the largest distance allowed, and both texts are 1 away. The index is
    // written even when nothing is near enough.
    EXPECT_FALSE(LevenshteinDistance::Compute("abc", std::vector<std::string>{"abd", "abe"}, index, 0));
    EXPECT_EQ(index, 0);
}

}  // namespace
