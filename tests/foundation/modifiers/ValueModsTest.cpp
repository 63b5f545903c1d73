/*
 * Checks the modifiers that change a value step by step, and the comparisons they build on. Make
 * reads a modifier from JSON, and Through puts a list of them into a new container and sends one
 * number through it, so no state passes from one case to the next. Other tests build modifiers
 * directly and call them through IModExtensions, which also hands over a second value or arguments
 * such as an index.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "engine/base/Time.h"
#include "engine/json/Json.h"
#include "foundation/modifiers/ClassicMods.h"
#include "foundation/modifiers/ObjectMods.h"
#include "foundation/modifiers/VectorMods.h"

using namespace Tamsel;
using engine::Vector2;
using Mods = FloatMods::Mods;
using Vectors = Vector2ValueMods;

namespace {

// A failed read is noted with its JSON, but the object is still returned, so the test goes on with
// whatever was read.
template <class T>
std::shared_ptr<T> Make(std::string_view json)
{
    auto made = std::make_shared<T>();
    EXPECT_TRUE(engine::ReadJson(json, *made, "a modifier")) << json;
    return made;
}

/// A modifier as data has it, in a container.
float Through(const std::string& mods, float value)
{
    return Make<FloatMods>("{\"mods\": [" + mods + "]}")->UpdateValue(value);
}

struct AtPlace : ValueArgs::IIndexArgs {
    int Index() const override { return 3; }
};

// Plays all three roles with results that show their order: 5 + 10 = 15, clamped to 12, then
// smoothed from the original 5 to 5 * 100 + 12 = 512.
struct Everything final : Mods::ICalculator, Mods::IClamp, Mods::ISmooth {
    float CalculateValue(float current) override { return current + 10; }
    float ClampValue(float current) override { return std::min(current, 12.0f); }
    float SmoothValue(float from, float to) override { return from * 100 + to; }
};

}  // namespace

TEST(ValueMods, EachDoesWhatItIsNamedAfter)
{
    // The order in the list counts: (2 + 1) inverted is -3, while -2 + 1 is -1. The default
    // mapping takes 0 to 1 onto -1 to 1 and stops at both ends. Adding over time gives 10 / 2 = 5
    // here, and nothing without a duration. The offset by index does nothing when no index is
    // passed.
    const struct {
        const char* mods;
        float value, result;
    } cases[] = {
        {"", 2, 2},
        {R"({"type": "OffsetValue", "offset": 1}, {"type": "InvertValue"})", 2, -3},
        {R"({"type": "InvertValue"}, {"type": "OffsetValue", "offset": 1})", 2, -1},
        {R"({"type": "OneMinusValue"})", 0.25f, 0.75f},
        {R"({"type": "MapValueToRange"})", 0.5f, 0},
        {R"({"type": "MapValueToRange"})", 2, 1},
        {R"({"type": "MapValueToRange"})", -1, -1},
        {R"({"type": "PingPong", "range": {"x": 0, "y": 1}})", 2, 2.5f},
        {R"({"type": "AddOverTime", "duration": 2, "totalValueAdded": 10})", 1, 6},
        {R"({"type": "AddOverTime"})", 1, 1},
        {R"({"type": "RandomisedValue", "range": {"x": 5, "y": 6}})", 7, 0},
        {R"({"type": "FloatMods", "mods": [{"type": "OffsetValue", "offset": 1}]})", 2, 3},
        {R"({"type": "OffsetPerIndex", "offsetPerIndex": 1})", 2, 2},
    };
    for (const auto& c : cases)
        EXPECT_FLOAT_EQ(Through(c.mods, c.value), c.result) << c.mods;
}

TEST(ValueMods, RolesComeInTheirOrder)
{
    Everything everything;
    EXPECT_EQ(IModExtensions::GetValue<float>(&everything, 5), 512);
    // Without a modifier the value comes back as it was.
    EXPECT_EQ(IModExtensions::GetValue<float>(nullptr, 5), 5);

    Mods::OffsetPerIndex perIndex;
    perIndex.offsetPerIndex = 2;
    // The index 3 times 2 is added to 1. Arguments that carry no index leave the value alone.
    EXPECT_EQ(IModExtensions::GetValueWithArgs<float>(&perIndex, 1, AtPlace()), 7);
    EXPECT_EQ(IModExtensions::GetValueWithArgs<float>(&perIndex, 1, ValueArgs::IArgs()), 1);

    Mods::UpdatingOffset moving;
    moving.Setup(0, 2, {0, 3});
    // The offset is kept between calls and grows by 2 each time, so the second step would be 4 and
    // is held at 3.
    for (const float expected : {2, 3, 3})
        EXPECT_EQ(IModExtensions::GetValueWithArgs<float>(&moving, 0, AtPlace()), expected);

    float value = 1;
    IntMods::Mods::RandomInt number;
    // A modifier of whole numbers isn't taken for one of floats, and the failed attempt overwrites
    // the old 1 with 0.
    EXPECT_FALSE(IModExtensions::ValueAs(&number, value));
    EXPECT_EQ(value, 0);
}

TEST(ValueMods, AContainerWithinItselfPassesTheValueOn)
{
    const auto container = std::make_shared<FloatMods>();
    container->mods = {std::make_shared<Mods::OffsetValue>(1.0f), container};
    // The inner call on the same container returns the value unchanged, so the offset is added
    // once and the recursion ends. The second call shows that the container works again
    // afterwards.
    EXPECT_EQ(container->UpdateValue(1), 2);
    EXPECT_EQ(container->UpdateValue(1), 2);
    // The container holds a shared pointer to itself and would never be freed without this.
    container->mods.clear();
}

TEST(ValueMods, PlacesAreComparedWithOthers)
{
    const auto compare = [](ValueModType<Vector2>::IMod& mod, Vector2 value, Vector2 other) {
        return IModExtensions::GetValue<Vector2>(&mod, value, other);
    };
    Vectors::MapToDistance distance;
    distance.distance = {2, 3};
    EXPECT_EQ(compare(distance, {0, 0}, {1, 0}), Vector2(3, 0));
    // Where both places are the same there is no direction between them, and the value stays.
    EXPECT_EQ(compare(distance, {1, 0}, {1, 0}), Vector2(1, 0));

    ModContainer<Vector2> container;
    const auto relative = std::make_shared<Vectors::SetRelativeToVector>();
    relative->XOperator = LogicalOperatorType::GreaterThan;
    relative->YOperator = LogicalOperatorType::SmallerOrEqual;
    container.mods = {relative};
    // The container has to hand the second value on. x grows from 0 in steps of 0.1 until it is
    // over 0.25; y must not exceed 2 and ends a step below it. The sum is written out to get the
    // same rounding as the steps.
    EXPECT_EQ(compare(container, {0, 5}, {0.25f, 2}), Vector2(0.1f + 0.1f + 0.1f, 1.9f));

    Vectors::PingPong half;
    half.X = std::make_shared<Mods::PingPong>();
    half.X->range = {0, 1};
    // Only x has a modifier, so y passes through.
    EXPECT_EQ(half.CalculateValue({1, 1}), Vector2(1.5f, 1));

    MatrixMods::Translate translate;
    const auto place = engine::Matrix4::Place({5, 5, 0}, {}, {1, 1, 1});
    EXPECT_EQ(translate.CalculateValue(place), place);
    const auto offset = std::make_shared<Vectors::OffsetValue>();
    offset->offset = {1, 2};
    translate.translation = offset;
    // The offset is applied to the place itself, (5, 5) to (6, 7), and that result is the
    // translation added to it: 5 + 6 = 11 and 5 + 7 = 12.
    EXPECT_EQ(translate.CalculateValue(place), engine::Matrix4::Place({11, 12, 0}, {}, {1, 1, 1}));
}

TEST(ValueMods, ValuesMoveUntilTheComparisonHolds)
{
    using Op = LogicalOperatorType;
    const float nan = std::nanf(""), large = 1e9f;
    // A comparison that already holds changes nothing, as with 1 smaller than 2. Near 1e9
    // neighbouring floats are 64 apart, so adding 0.1 has no effect, and infinity is never passed
    // either. Both must return the start value instead of looping for ever.
    const struct {
        Op operation;
        float a, b, result;
    } cases[] = {
        {Op::None, 5, 0, 5},
        {Op::Equals, 5, 2, 2},
        {Op::NotEqual, 2, 2, 2.1f},
        {Op::GreaterThan, 0, 0.25f, 0.1f + 0.1f + 0.1f},
        {Op::SmallerOrEqual, 3, 2, 1.9f},
        {Op::GreaterOrEqual, 1, 2, 2.1f},
        {Op::SmallerThan, 1, 2, 1},
        {Op::GreaterThan, large, 2 * large, large},
        {Op::GreaterThan, 1, INFINITY, 1},
    };
    for (const auto& c : cases)
        EXPECT_FLOAT_EQ(LogicOperatorExtensions::OperateOnFloat(c.operation, c.a, c.b, 0.1f), c.result)
            << int(c.operation) << " " << c.a << " " << c.b;
    EXPECT_TRUE(std::isnan(LogicOperatorExtensions::OperateOnFloat(Op::GreaterThan, nan, 1, 0.1f)));
    // Unlike the operators of C++, this treats NaN as equal to itself and smaller than every
    // number.
    EXPECT_TRUE(LogicOperatorExtensions::Compare(Op::Equals, nan, nan));
    EXPECT_TRUE(LogicOperatorExtensions::Compare(Op::SmallerThan, nan, -large));
    EXPECT_FALSE(LogicOperatorExtensions::Compare(Op::None, 1, 1));
}

TEST(ValueMods, TextsAreVerified)
{
    using Type = StringValueMods::CompareToString::ComparisonType;
    // The target is the text given to the constructor, the current one is passed to Verify.
    EXPECT_TRUE(StringValueMods::CompareToString("abc", Type::TargetContainsCurrent).Verify(std::string("b")));
    EXPECT_FALSE(StringValueMods::CompareToString("abc", Type::Matches).Verify(std::string("b")));
    EXPECT_TRUE(StringValueMods::CompareToString("b", Type::CurrentContainsTarget).Verify(std::string("abc")));
    // With no type set and no object given, the check holds.
    EXPECT_TRUE(ObjectMods::CompareObjectType().Verify({}));
}

TEST(ValueMods, TheFirstFamilyStillWorks)
{
    Float::MultiplyValue twice;
    twice.multiplier = 2;
    EXPECT_EQ(ValueUpdateExtensions::GetValue(&twice, 3.0f, 0), 6);
    Float::ClampValueInRange clamp;
    // The default range ends at 1, so 3 is cut to that.
    EXPECT_EQ(ValueUpdateExtensions::GetValue(&clamp, 3.0f, 0), 1);
}
