/*
 * Checks the helpers for making content: decks with all combinations of traits, scattered points
 * with their connections, and a scale for pictures. The deck test reads the exported file back,
 * since the export returns only its path.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "engine/json/Json.h"
#include "engine/physics/CircleCollider.h"
#include "game/TestMatch.h"
#include "game/debug/AuthoringTools.h"

using namespace Scrumble;
using testing::ElementsAre;

TEST(AuthoringTools, GiveEveryCardEveryCombination)
{
    const TestMatch match({.starts = false});
    const std::string path = AuthoringTools::ExportAllCombos(R"({"deckName": "Two", "cards": [
        {"_idName": 1, "_image": "A", "_baseDogPrefab": "Dog-xA", "_behaviours": ["Barky", "Cool"]},
        {"_idName": 2, "_image": "2", "_baseDogPrefab": "Dog-x2", "_behaviours": ["Digs", "Pack"]}]})");
    engine::JsonValue deck;
    ASSERT_TRUE(engine::ParseJsonOrLog(engine::Files::Read(path), deck, path));
    EXPECT_EQ(deck["deckName"].AsText(), "Two - All Combos");
    // Two cards times the four combinations of two traits make eight. The first card fills places
    // 0 to 3 and the second starts at 4, again with no traits.
    ASSERT_EQ(deck["cards"].Size(), 8u);
    std::vector<std::string> last;
    for (const engine::JsonValue& keyword : deck["cards"][std::size_t(7)]["_behaviours"])
        last.push_back(keyword.AsText());
    EXPECT_THAT(last, ElementsAre("Barky", "Cool")) << "those of the first card that has most";
    EXPECT_EQ(deck["cards"][std::size_t(4)]["_baseDogPrefab"].AsText(), "Dog-x2");
    EXPECT_EQ(deck["cards"][std::size_t(4)]["_behaviours"].Size(), 0u);
}

TEST(AuthoringTools, CombineTraits)
{
    using AuthoringTools::GetBehaviourCombinations;
    // No traits still make one combination, the empty one.
    EXPECT_THAT(GetBehaviourCombinations({}), ElementsAre(ElementsAre()));
    EXPECT_THAT(GetBehaviourCombinations({"a", "b"}),
                ElementsAre(ElementsAre(), ElementsAre("a"), ElementsAre("b"), ElementsAre("a", "b")));
    // 31 traits would need 2147483648 combinations, one more than a 32-bit int holds, so the
    // result is empty.
    EXPECT_TRUE(GetBehaviourCombinations(std::vector<std::string>(31, "a")).empty());
}

TEST(AuthoringTools, ScatterPointsAndConnectThem)
{
    const std::vector<Vector2> points = AuthoringTools::GeneratePoints(1, {8, 5});
    EXPECT_GT(points.size(), 12u);
    for (const Vector2& one : points) {
        // The lower edges belong to the area, the upper ones don't.
        EXPECT_TRUE(one.x >= 0 && one.x < 8 && one.y >= 0 && one.y < 5);
        for (const Vector2& other : points)
            EXPECT_TRUE(&one == &other || (one - other).Length() >= 1);
    }
    // Only the first two points are between 1 and 2 apart, at about 1.12; the next closest pair is
    // 2.5 apart.
    EXPECT_EQ(AuthoringTools::ConnectPoints({{0, 0}, {0.5f, 1}, {3, 1}, {0, 9}}, 1, 2).size(), 1u);
    EXPECT_FLOAT_EQ(AuthoringTools::DesiredPixelsPerUnit(10.8f), 100);
}
