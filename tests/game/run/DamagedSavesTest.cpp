#include <cstdlib>
#include <random>

#include "engine/json/Json.h"
#include "game/TestMatch.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/yard/Spawning.h"

using namespace Scrumble;
using engine::Files;
using engine::JsonValue;

namespace {

/// What a damaged or a forged file can hold in the place of anything.
const std::vector<std::string>& HostileValues()
{
    static const std::vector<std::string> values = {
        "null",
        "true",
        "0",
        "-1",
        "2147483647",
        "-2147483648",
        "4294967295",
        "1e300",
        "-0.5",
        "1e-40",
        "\"\"",
        "[]",
        "[null]",
        "{}",
        "[null,{},7,\"a\"]",
        "\"Dog-x3\"",
        "[1e30]",
        "{\"cardData\":null,\"ID\":\"Dog-x1\",\"Position\":[],\"Rotation\":[0]}",
        "\"../../a\\u0000b\"",
    };
    return values;
}

/// Puts something else in the place of one value of the file, wherever that lies.
JsonValue Damage(const JsonValue& whole, std::mt19937& random, int depth = 0)
{
    const std::size_t size = whole.IsList() || whole.IsObject() ? whole.Size() : 0;
    if (size == 0 || (depth > 0 && random() % 3 == 0))
        return engine::ParseJson(HostileValues()[random() % HostileValues().size()]);
    const std::size_t hit = random() % size;
    JsonValue copy = whole.IsList() ? JsonValue::List() : JsonValue::Object();
    for (std::size_t i = 0; i < size; ++i) {
        JsonValue value = i == hit ? Damage(whole[i], random, depth + 1) : whole[i];
        whole.IsList() ? copy.Add(std::move(value)) : copy.Add(whole.NameAt(i), std::move(value));
    }
    return copy;
}

/// From DAMAGED_FIRST on, as many as DAMAGED_SAVES says.
int Number(const char* name, int usual)
{
    const char* wanted = std::getenv(name);
    return wanted ? std::atoi(wanted) : usual;
}

}  // namespace

class DamagedSaves : public testing::Test {
protected:
    /// A run with everything in it that a save can hold.
    std::string SavedRun()
    {
        EXPECT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
        for (int i = 0; i < 4; ++i)
            Spawning::SpawnEntity(CardData::ForDog(i + 2, {"Timid", "Crated"}), Vector3{float(i) - 2, -2, 0});
        match.player().tagHolder->AddCardToHand(
            std::make_shared<CardData>(5, "", "", std::vector<std::string>{"The Swindler"}));
        match.Advance(1);
        match.Leave();
        return Files::Read(GameSnapshot::AutosaveFilePath());
    }
    void GoOnWith(const std::string& text)
    {
        Files::Delete(GameSnapshot::AutosaveFilePath());
        Files::Delete(GameSnapshot::AutosaveFilePath() + ".bak");
        Files::WriteNew(GameSnapshot::AutosaveFilePath(), text);
        match.manager().SetTargetSnapshot("autosave.json");
        match.manager().ContinueGame();
        ASSERT_TRUE(match.WaitFor([&] { return match.player().IsActive(); }));
    }

    TestMatch match{{.items = true}};
};

TEST_F(DamagedSaves, AGapInTheDeckCostsNoOtherCard)
{
    const std::string good = SavedRun();
    const std::size_t cards = match.player().Deck().size();
    const std::string name = "\"Deck\": [";
    const std::size_t deck = good.find(name);
    ASSERT_NE(deck, std::string::npos);
    GoOnWith(std::string(good).insert(deck + name.size(), "null,"));
    EXPECT_EQ(match.player().Deck().size(), cards);
    EXPECT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
}

/// Whoever counts on from there must not leave the numbers that there are.
TEST_F(DamagedSaves, AbsurdCountersAreBounded)
{
    match.expectsErrors = true;
    const JsonValue good = engine::ParseJson(SavedRun());
    for (const char* value : {"2147483647", "-2147483648"}) {
        SCOPED_TRACE(value);
        JsonValue absurd = JsonValue::Object();
        for (std::size_t i = 0; i < good.Size(); ++i)
            absurd.Add(good.NameAt(i), good.NameAt(i) == "EndlessMode" ? engine::ParseJson("true")
                                       : good[i].IsNumber()            ? engine::ParseJson(value)
                                                                       : good[i]);
        GoOnWith(engine::WriteJson(absurd, engine::JsonLayout::OneLine));
        match.Advance(1);
        match.Leave();
    }
}

/// Whatever one value of the file has become, the run goes on, or a new one begins.
TEST_F(DamagedSaves, NeverStopTheGame)
{
    match.expectsErrors = true;             // the log may tell what is wrong with the file
    engine::Assets::RecordMisses(nullptr);  // and names in it may stand for nothing
    Tamsel::LocalisationManager::RecordMisses(nullptr);
    const JsonValue good = engine::ParseJson(SavedRun());
    const int first = Number("DAMAGED_FIRST", 0);
    for (int seed = first; seed < first + Number("DAMAGED_SAVES", 25) && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        std::mt19937 random(static_cast<unsigned>(seed));
        GoOnWith(engine::WriteJson(Damage(good, random), engine::JsonLayout::OneLine));
        match.Advance(1);
        EXPECT_FALSE(match.player().Deck().empty());
        match.Leave();
    }
}
