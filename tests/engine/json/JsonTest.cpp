/*
 * Checks that values survive the way through JSON text and back, and that text which is wrong does
 * little harm. A type lists its fields once in Describe, and WriteJson and ReadJson both walk that
 * list, so the order there is the order in the text. Most tests fill a Kennel, write or read it,
 * and compare the written text, while a Warnings object gathers what the log says meanwhile.
 * Reading works on an object that already has values, so several tests depend on what it held
 * before.
 */
#include <gmock/gmock.h>

#include <array>
#include <cmath>
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/json/Json.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// The warnings and errors of its lifetime.
struct Warnings {
    // The hook keeps a pointer to this object, so a Warnings must stay where it was made until its
    // destructor has removed the hook. It hears only what is logged after this point, so it has to
    // be made before the call under test.
    Warnings()
    {
        hook = Log::AddHook([this](const LogLine& line) {
            if (line.kind != LogKind::Info)
                lines.push_back(line.text);
        });
    }
    ~Warnings() { Log::RemoveHook(hook); }

    std::vector<std::string> lines;
    int hook = 0;
};

// Written as its number, so Medium becomes 1. Large is 200 because that needs the unsigned range:
// in a signed byte it would come back negative.
enum class Size : std::uint8_t { Small, Medium, Large = 200 };

struct Toy {
    std::string name = "ball";
    int squeaks = 1;
    void Describe(Fields& f) { f("name", name)("squeaks", squeaks); }
    bool operator==(const Toy&) const = default;
};

struct Value {
    virtual ~Value() = default;
    virtual void Describe(Fields& f) = 0;
    // Pairs the name that stands under "type" in the text with the class to make for it. A class
    // that isn't listed here can be neither written nor read through a pointer to Value.
    static std::span<const Kind<Value>> Kinds();
};
struct OffsetValue final : Value {
    float offset = 0;
    void Describe(Fields& f) override { f("offset", offset); }
};
struct CurveValue final : Value {
    std::vector<Vector2> points;
    void Describe(Fields& f) override { f("points", points); }
};
// Left out of Kinds on purpose, for the test of a kind that has no name.
struct ForgottenValue final : Value {
    void Describe(Fields&) override {}
};
std::span<const Kind<Value>> Value::Kinds()
{
    // Static, because the span that is returned only points at the array.
    static constexpr Kind<Value> kinds[] = {
        Kind<Value>::Of<OffsetValue>("OffsetValue"),
        Kind<Value>::Of<CurveValue>("CurveValue"),
    };
    return kinds;
}

// Has one field for each shape of value under test. There is no comparison of two kennels, so the
// tests compare their written texts instead; a field that is missing in Describe would escape
// them.
struct Kennel {
    bool open = false;
    std::int8_t tiny = -5;
    std::uint64_t huge = 0;
    float share = 0.1f;
    double exact = 0.1;
    Size size = Size::Medium;
    std::string name = "Home";
    Vector3 place{1, 2, 3};
    Color color;
    Toy toy;
    std::vector<int> hand;
    std::vector<int> deck;
    std::deque<std::shared_ptr<Toy>> toys;
    std::map<int, std::string> rooms;
    std::unordered_map<std::string, int> counts;
    std::map<Size, float> weights;
    std::optional<float> limit;
    std::shared_ptr<Toy> shared;
    std::unique_ptr<Value> value;
    std::array<float, 3> angles{};
    std::set<std::string> seen;
    std::vector<bool> flags;
    JsonValue raw;

    void Describe(Fields& f)
    {
        f("open", open)("tiny", tiny)("huge", huge)("share", share)("exact", exact)("size", size)("name", name);
        // With Replace, a list in the text takes the place of the old deck. The hand has no such
        // flag, so what is read is added behind what it holds.
        f("place", place)("color", color)("toy", toy)("hand", hand)("deck", deck, Fields::Replace)("toys", toys);
        f("rooms", rooms)("counts", counts)("weights", weights)("limit", limit)("shared", shared)("value", value);
        f("angles", angles)("seen", seen)("flags", flags)("raw", raw);
    }
};

TEST(JsonWriting, LaysEverythingOutInTheOrderOfTheDescription)
{
    Kennel kennel;
    // The largest 64-bit number, 18446744073709551615. A detour through a double would round it up
    // to 18446744073709551616.
    kennel.huge = ~0ull;
    kennel.deck = {3, 1};
    kennel.toys = {std::make_shared<Toy>(), nullptr};
    kennel.rooms = {{10, "ten"}, {-2, "two"}};
    // An unordered map has no order of its own, yet the text has to be the same each time, so its
    // names are expected sorted: a, b, c.
    kennel.counts = {{"b", 2}, {"c", 3}, {"a", 1}};
    kennel.weights = {{Size::Large, 0.5f}};
    kennel.value = std::make_unique<OffsetValue>();
    kennel.flags = {true, false};
    kennel.raw = JsonValue::Object();
    EXPECT_EQ(WriteJson(kennel), R"({
  "open": false,
  "tiny": -5,
  "huge": 18446744073709551615,
  "share": 0.1,
  "exact": 0.1,
  "size": 1,
  "name": "Home",
  "place": {
    "x": 1,
    "y": 2,
    "z": 3
  },
  "color": {
    "r": 1,
    "g": 1,
    "b": 1,
    "a": 1
  },
  "toy": {
    "name": "ball",
    "squeaks": 1
  },
  "hand": [],
  "deck": [
    3,
    1
  ],
  "toys": [
    {
      "name": "ball",
      "squeaks": 1
    },
    null
  ],
  "rooms": {
    "-2": "two",
    "10": "ten"
  },
  "counts": {
    "a": 1,
    "b": 2,
    "c": 3
  },
  "weights": {
    "200": 0.5
  },
  "limit": null,
  "shared": null,
  "value": {
    "type": "OffsetValue",
    "offset": 0
  },
  "angles": [
    0,
    0,
    0
  ],
  "seen": [],
  "flags": [
    true,
    false
  ],
  "raw": {}
})");
}

TEST(JsonWriting, NumbersAndTextsAreShortAndReadBackTheSame)
{
    const std::pair<float, const char*> numbers[] = {
        {0.1f, "0.1"},
        {100000, "100000"},
        {-2.5f, "-2.5"},
        {16777216, "16777216"},
        {1e-20f, "1e-20"},
        {3.4028235e38f, "3.4028235e+38"},
        {0.3333333433f, "0.33333334"},
    };
    for (const auto& [number, text] : numbers) {
        EXPECT_EQ(WriteJson(number), text);
        // Starts at a number that isn't in the table, so a read that changes nothing is noticed.
        float back = 7;
        EXPECT_TRUE(ReadJson(text, back, "test"));
        EXPECT_EQ(back, number);
    }
    // JSON has no way to write these three, and a bare nan or inf would make the whole text
    // unreadable.
    for (const double number : {double(NAN), HUGE_VAL, -HUGE_VAL})
        EXPECT_EQ(WriteJson(number), "null");

    // Mixes a letter of two bytes, quotes, a backslash, control characters and a zero-width space.
    // The last one is skipped between values but has to stay inside a text.
    const std::string text = "Zo\xC3\xAB says \"\\wuff\"\n\t\x01 \xE2\x80\x8B/";
    std::string back;
    EXPECT_TRUE(ReadJson(WriteJson(text), back, "test"));
    EXPECT_EQ(back, text);
    // The byte FF can't occur in UTF-8, and the reader refuses it. The writer therefore may not
    // pass it on, or it would produce a file that can't be loaded again.
    EXPECT_FALSE(ParseJson(WriteJson(std::string("broken \xFF byte"))).IsNull());
}

TEST(JsonReading, BringsBackWhatWasWritten)
{
    Kennel kennel;
    kennel.open = true;
    kennel.tiny = -128;
    kennel.huge = ~0ull;
    kennel.size = Size::Large;
    kennel.place = {0.1f, -7, 1e9f};
    kennel.hand = {1, 2};
    kennel.toys = {std::make_shared<Toy>(Toy{"bone", 4}), nullptr};
    // The lowest int has to be spelled as a difference, since 2147483648 alone doesn't fit an int.
    kennel.rooms = {{-2147483647 - 1, "low"}, {5, ""}};
    kennel.counts = {{"\"odd\" name", 2}, {"", 3}};
    kennel.weights = {{Size::Large, 0.5f}};
    kennel.limit = 3.5f;
    kennel.shared = std::make_shared<Toy>();
    auto curve = std::make_unique<CurveValue>();
    curve->points = {{1, 2}, {3, 4}};
    kennel.value = std::move(curve);
    kennel.angles = {1, 2, 3};
    kennel.seen = {"a", "b"};
    kennel.flags = {true, false, true};
    kennel.raw = ParseJson(R"({"any": [1, 2.5, null, true, "x", {}], "big": 18446744073709551615})");

    const std::string text = WriteJson(kennel);
    // Has to be a fresh kennel, as lists are added to: reading into the filled one would double
    // the hand.
    Kennel back;
    const Warnings warnings;
    EXPECT_TRUE(ReadJson(text, back, "test"));
    EXPECT_EQ(WriteJson(back), text);
    Kennel line;
    EXPECT_TRUE(ReadJson(WriteJson(kennel, JsonLayout::OneLine), line, "test"));
    EXPECT_EQ(WriteJson(line), text);
    EXPECT_THAT(warnings.lines, IsEmpty());
}

TEST(JsonReading, FillsWhatIsThere)
{
    Kennel kennel;
    kennel.toy.squeaks = 9;
    kennel.hand = {1, 2};
    kennel.deck = {1, 2};
    kennel.counts = {{"old", 1}, {"both", 1}};
    kennel.shared = std::make_shared<Toy>(Toy{"bone", 4});
    kennel.value = std::make_unique<OffsetValue>();
    // The addresses show later that reading filled the objects that were there and didn't make new
    // ones, which would leave others who share them with the old values.
    const Toy* shared = kennel.shared.get();
    const Value* value = kennel.value.get();

    // The "type" comes after "offset" here, so the kind has to be known before the fields are
    // filled, wherever it stands. Names that nobody describes, such as "stranger", are passed over
    // together with all they contain.
    EXPECT_TRUE(ReadJson(R"({"toy": {"name": "rope"}, "hand": [3, 4, 5], "deck": [6], "counts": {"both": 2, "new": 3},
        "shared": {"squeaks": 5, "unknown": [{}]}, "value": {"offset": 2, "type": "OffsetValue"}, "stranger": {"toy": 1}})",
                         kennel, "test"));
    EXPECT_EQ(kennel.toy, (Toy{"rope", 9}));
    EXPECT_THAT(kennel.hand, ElementsAre(1, 2, 3, 4, 5));
    EXPECT_THAT(kennel.deck, ElementsAre(6));
    EXPECT_EQ(kennel.counts, (std::unordered_map<std::string, int>{{"old", 1}, {"both", 2}, {"new", 3}}));
    EXPECT_EQ(kennel.shared.get(), shared);
    EXPECT_EQ(*kennel.shared, (Toy{"bone", 5}));
    EXPECT_EQ(kennel.value.get(), value);
    EXPECT_EQ(static_cast<OffsetValue&>(*kennel.value).offset, 2);
    EXPECT_EQ(kennel.name, "Home");

    // Another type means a new object, so the OffsetValue gives way to a CurveValue. Null empties
    // a pointer, a text or a list, and the point without a y keeps the 0 that it was made with.
    EXPECT_TRUE(ReadJson(R"({"value": {"points": [{"x": 1}], "type": "CurveValue"}, "shared": null, "name": null,
        "hand": null, "limit": 2})",
                         kennel, "test"));
    ASSERT_NE(dynamic_cast<CurveValue*>(kennel.value.get()), nullptr);
    EXPECT_THAT(static_cast<CurveValue&>(*kennel.value).points, ElementsAre(Vector2{1, 0}));
    EXPECT_EQ(kennel.shared, nullptr);
    EXPECT_EQ(kennel.name, "");
    EXPECT_THAT(kennel.hand, IsEmpty());
    EXPECT_EQ(kennel.limit, 2.0f);
}

// Describes its fields through getters and setters and notes each call of a setter, so that a test
// can see how often, in which order and with what they are called.
struct Purse {
    std::vector<std::string> calls;
    int money = 0;
    std::vector<int> coins{1};
    int secret = 1;

    void Describe(Fields& f)
    {
        // Notes the number as it came in, before the limit: 500 is stored as 100 but noted as
        // "money 500".
        f(
            "money", [&] { return money; },
            [&](int value) {
                money = std::min(value, 100);
                calls.push_back("money " + std::to_string(value));
            });
        // The reader begins with what the getter returns and adds to it, so the setter gets the
        // whole list: {1} and [7, 8] make 3 coins.
        f(
            "coins", [&] { return coins; },
            [&](std::vector<int> value) {
                coins = std::move(value);
                calls.push_back("coins " + std::to_string(coins.size()));
            });
        // Replace makes the reader begin with an empty list, so the setter gets 2 values and not
        // 3. NotWritten keeps the name out of the text, though it is still read.
        f(
            "cents", [&] { return coins; },
            [&](std::vector<int> value) { calls.push_back("cents " + std::to_string(value.size())); },
            Fields::Replace | Fields::NotWritten);
        // The secret is written but not read, so the 5 in the text leaves it at 1. Written adds
        // values that belong to no member, and reading passes over them too.
        f("secret", secret, Fields::WriteOnly).Written("holder", nullptr).Written("kind", "purse");
    }
};

TEST(JsonReading, CallsSettersInTheOrderOfTheFile)
{
    Purse purse;
    // A name may come more than once, and each value that fits calls its setter again. "much" and
    // {} don't fit, so they cause no call, and the money ends at 3.
    EXPECT_TRUE(ReadJson(R"({"secret": 5, "kind": "x", "cents": [1, 2], "coins": [7, 8], "money": 500, "holder": 3,
        "money": "much", "coins": {}, "money": 3})",
                         purse, "test"));
    EXPECT_THAT(purse.calls, ElementsAre("cents 2", "coins 3", "money 500", "money 3"));
    EXPECT_EQ(purse.secret, 1);
    EXPECT_EQ(WriteJson(purse, JsonLayout::OneLine),
              R"({"money": 3, "coins": [1, 7, 8], "secret": 1, "holder": null, "kind": "purse"})");
}

TEST(JsonReading, LeavesAloneWhatDoesNotFitAndSaysWhere)
{
    struct Case {
        const char* json;
        const char* warning;
    };
    // Many of these lie just past a limit: 128 for the signed byte, 256 for Size, 2147483648 for a
    // key, 18446744073709551616 for huge. 1e39 is a fine double but too large for a float. The
    // path in a warning leads to the innermost value that is wrong, such as /hand/0.
    const Case cases[] = {
        {R"({"open": 1})", "save.json: /open: expected true or false, found 1"},
        {R"({"tiny": 128})", "/tiny: expected a whole number from -128 to 127, found 128"},
        {R"({"tiny": 1.5})", "/tiny: expected a whole number"},
        {R"({"tiny": null})", "/tiny: expected a whole number"},
        {R"({"tiny": 1e999})", "/tiny: expected a whole number"},
        {R"({"huge": -1})", "/huge: expected a whole number from 0 to 18446744073709551615, found -1"},
        {R"({"huge": 18446744073709551616})", "/huge: expected"},
        {R"({"share": 1e39})", "/share: expected a smaller number"},
        {R"({"share": "0.5"})", "/share: expected a number, found \"0.5\""},
        {R"({"exact": -1e999})", "/exact: expected a number"},
        {R"({"size": 256})", "/size: expected a whole number from 0 to 255"},
        {R"({"size": "Large"})", "/size: expected"},
        {R"({"name": ["x"]})", "/name: expected a text, found a list of 1"},
        {R"({"place": [1, 2, 3]})", "/place: expected an object"},
        {R"({"place": {"y": "up"}})", "/place/y: expected a number"},
        {R"({"toy": null})", "/toy: expected an object, found null"},
        {R"({"deck": 3})", "/deck: expected a list"},
        {R"({"hand": [[]]})", "/hand/0: expected a whole number"},
        {R"({"toys": [3]})", "/toys/0: expected an object"},
        {R"({"rooms": {"1x": "a"}})", "/rooms/1x: expected a name that is a whole number"},
        {R"({"rooms": {"2147483648": "a"}})", "/rooms/2147483648: expected a name"},
        {R"({"weights": {"-1": 1}})", "/weights/-1: expected a name"},
        {R"({"counts": {"a": {}}})", "/counts/a: expected"},
        {R"({"limit": "none"})", "/limit: expected"},
        {R"({"value": {"type": "RocketValue"}})", "/value: expected an object with a known \"type\""},
        {R"({"value": {"offset": 1}})", "/value: expected an object with a known \"type\""},
        {R"({"angles": [1, 2]})", "/angles: expected a list of 3, found a list of 2"},
        {R"({"angles": [1, 2, "x"]})", "/angles/2: expected a number"},
        {R"([1])", "save.json: /: expected an object, found a list of 1"},
    };
    // All cases read into the same kennel, so anything that one of them leaves behind shows. The
    // deck isn't empty, because a misfit that clears a list would otherwise go unseen. For the
    // angles it means that the 1 and the 2 aren't kept when the third value is wrong.
    Kennel kennel;
    kennel.deck = {1};
    const std::string before = WriteJson(kennel);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.json);
        const Warnings warnings;
        ReadJson(c.json, kennel, "save.json");
        // Matches a list of exactly one line, so a second warning about the same value fails as
        // well.
        EXPECT_THAT(warnings.lines, ElementsAre(HasSubstr(c.warning)));
        EXPECT_EQ(WriteJson(kennel), before);
    }

    // One wrong value doesn't cost the others, and a file full of them doesn't fill the log.
    std::string many = R"({"hand": [1)";
    for (int i = 0; i < 1000; ++i)
        many += ", false";
    const Warnings warnings;
    EXPECT_TRUE(ReadJson(many + R"(, 2], "open": true})", kennel, "save.json"));
    EXPECT_THAT(kennel.hand, ElementsAre(1, 2));
    EXPECT_TRUE(kennel.open);
    EXPECT_LT(warnings.lines.size(), 30u);
    // The first 20 of the 1000 wrong values get a line each, and the last line counts the other
    // 980.
    EXPECT_THAT(warnings.lines.back(), HasSubstr("980 more"));
}

TEST(JsonReading, RefusesTextThatIsNoJson)
{
    struct Case {
        std::string text;
        const char* error;
    };
    const Case cases[] = {
        {"", "line 1, column 1"},
        {"{\n  \"open\": true,\n  \"name\": oops\n}", "line 3, column 11"},
        {R"({"open": true)", "line 1"},
        {R"({"open": true} x)", "line 1"},
        {R"({"open": true, "name": "no end)", "line 1"},
        {R"({"open": true, "tiny": 01e999})", "line 1"},
        {"{\"open\": true, \"name\": \"\xFF\"}", "line 1"},
        {"{\"open\": true,\n\"raw\": " + std::string(1000000, '['), "line 2, column 207: more than 200"},
        {"{\"open\": true, \"raw\": " + std::string(1000, '[') + std::string(1000, ']') + "}", "more than 200"},
    };
    for (const Case& c : cases) {
        // Cut short, so that a failure doesn't print a million brackets.
        SCOPED_TRACE(c.text.substr(0, 60));
        Kennel kennel;
        const Warnings warnings;
        EXPECT_FALSE(ReadJson(c.text, kennel, "save.json"));
        EXPECT_FALSE(kennel.open);
        EXPECT_THAT(warnings.lines, ElementsAre(testing::AllOf(HasSubstr("save.json"), HasSubstr(c.error))));
    }
}

TEST(JsonReading, SkipsInvisibleCharactersBetweenValuesOnly)
{
    const std::string mark = "\xEF\xBB\xBF";
    for (const std::string skipped : {"\xE2\x80\x8B", "\xE2\x80\x8D", "\xE2\x80\x8F", "\xEF\xBB\xBF"}) {
        Toy toy;
        // Inside the text, the character follows an escaped quote. A reader that took this quote
        // for the end of the text would skip the character, and it would be missing from the name.
        EXPECT_TRUE(ReadJson(mark + skipped + "{" + skipped + "\"name\":" + skipped + "\"a\\\"" + skipped + "b\"," +
                                 skipped + "\"squeaks\":3" + skipped + "}" + skipped,
                             toy, "test"));
        EXPECT_EQ(toy, (Toy{"a\"" + skipped + "b", 3}));
    }
    Toy toy;
    // Shares its first two bytes with three of the characters above, so the third byte has to
    // decide.
    EXPECT_FALSE(ReadJson("{\xE2\x80\x90}", toy, "test"));  // a hyphen, which can be seen
}

struct Dog {
    std::string name;
    std::shared_ptr<Dog> friendDog;
    std::vector<std::shared_ptr<Dog>> pack;
    void Describe(Fields& f) { f("name", name)("friend", friendDog)("pack", pack); }
};

// An object that is still being written is left out wherever it turns up again below itself, name
// and all, and not replaced by null. So Bo has no "friend", and Ace is missing from his own pack.
// Cy stands there twice, since the first Cy is finished when the second begins.
TEST(JsonWriting, LeavesOutWhatLeadsBack)
{
    const auto ace = std::make_shared<Dog>(Dog{"Ace", nullptr, {}});
    const auto bo = std::make_shared<Dog>(Dog{"Bo", ace, {}});
    const auto cy = std::make_shared<Dog>(Dog{"Cy", nullptr, {}});
    ace->friendDog = bo;
    ace->pack = {ace, cy, cy};
    const std::string cyText = R"({"name": "Cy", "friend": null, "pack": []})";
    const std::string expected =
        R"({"name": "Ace", "friend": {"name": "Bo", "pack": []}, "pack": [)" + cyText + ", " + cyText + "]}";
    EXPECT_EQ(WriteJson(ace, JsonLayout::OneLine), expected);
    // Begins with the object and not with a pointer to it, and still has to recognize Ace further
    // down.
    EXPECT_EQ(WriteJson(*ace, JsonLayout::OneLine), expected);
    // Ace and Bo hold each other, and Ace holds himself; without these two lines they would never
    // be freed.
    ace->friendDog = nullptr;
    ace->pack.clear();
}

TEST(JsonWriting, ReportsAKindThatHasNoName)
{
    const Warnings warnings;
    const std::unique_ptr<Value> value = std::make_unique<ForgottenValue>();
    EXPECT_EQ(WriteJson(value), "null");
    EXPECT_THAT(warnings.lines, ElementsAre(HasSubstr("ForgottenValue")));
}

TEST(JsonValues, AnswerWithoutKnowingTheFile)
{
    // With "b" given twice, the later value answers. The second one doesn't move "a2" either,
    // which keeps index 2.
    const JsonValue json = ParseJson(R"({"a": [1, 2.5, "x"], "b": {"c": true}, "a2": 3.0, "b": {"c": false}})");
    EXPECT_EQ(json["a"][0].AsInteger(), 1);
    EXPECT_EQ(json["a"][1].AsNumber(), 2.5);
    // 2.5 isn't whole, so the fallback comes back and nothing is rounded, whereas 3.0 below counts
    // as the integer 3.
    EXPECT_EQ(json["a"][1].AsInteger(-1), -1);
    EXPECT_EQ(json["a"][2].AsText(), "x");
    EXPECT_EQ(json["a2"].AsInteger(), 3);
    EXPECT_FALSE(json["b"]["c"].AsBool(true));
    EXPECT_TRUE(json["a"][3].IsNull());
    // A missing name or index gives a null value that can be asked again, so a long path needs no
    // check at each step.
    EXPECT_TRUE(json["nothing"]["deeper"][7].IsNull());
    EXPECT_FALSE(json.Has("nothing"));
    EXPECT_EQ(json.NameAt(2), "a2");

    JsonValue made = JsonValue::Object();
    // Add returns the value as it now lies inside the object, so the 1.5 lands in the list and not
    // beside it.
    made.Add("list", JsonValue::List()).Add(1.5f);
    made.Add("text", "hello");
    EXPECT_EQ(WriteJson(made, JsonLayout::OneLine), R"({"list": [1.5], "text": "hello"})");
}

}  // namespace
}  // namespace engine
