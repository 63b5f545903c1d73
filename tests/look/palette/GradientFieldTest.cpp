/*
 * Checks how a gradient turns a time into a colour: blended or in fixed steps, at its keys,
 * between and beyond them, and with keys read from JSON. NormalizeTime is checked by itself, as it
 * brings a time back into the range from 0 to 1.
 */
#include <gtest/gtest.h>

#include "engine/json/Json.h"
#include "look/palette/GradientField.h"

using namespace Tamsel;
using engine::Color;

namespace {

const Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

}  // namespace

TEST(GradientField, FindsTheColourOfATime)
{
    struct Case {
        const char* what;
        GradientField::Mode mode;
        std::vector<GradientField::ColorKey> keys;
        float time;
        Color color;
    };
    using Mode = GradientField::Mode;
    // Keys count by their time and not by their place in the list: red starts, blue is in the
    // middle and green ends. So 0.25 is halfway from red to blue.
    const std::vector<GradientField::ColorKey> three{{kGreen, 1}, {kRed, 0}, {kBlue, 0.5f}};
    // Two keys at 0.5 make a hard edge. At 0.5 itself the later one in the list wins, and 0.75 is
    // halfway from that blue to red.
    const std::vector<GradientField::ColorKey> step{{kRed, 0}, {kGreen, 0.5f}, {kBlue, 0.5f}, {kRed, 1}};
    // Fixed takes the colour of the next key at or after the time: 0.3 and 0.5 give the blue of
    // 0.5, and 0.51 is already green.
    const Case cases[] = {
        {"blended", Mode::Blend, three, 0.25f, {0.5f, 0, 0.5f, 1}},
        {"before the start", Mode::Blend, three, -3, kRed},
        {"after the end", Mode::Blend, three, 3, kGreen},
        {"fixed at the start", Mode::Fixed, three, 0, kRed},
        {"fixed between", Mode::Fixed, three, 0.3f, kBlue},
        {"fixed on a key", Mode::Fixed, three, 0.5f, kBlue},
        {"fixed after a key", Mode::Fixed, three, 0.51f, kGreen},
        {"on a step", Mode::Blend, step, 0.5f, kBlue},
        {"after a step", Mode::Blend, step, 0.75f, {0.5f, 0, 0.5f, 1}},
        {"a single key", Mode::Blend, {{kBlue, 0.7f}}, 0.1f, kBlue},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        GradientField gradient;
        gradient.mode = c.mode;
        gradient.SetColorKeys(c.keys);
        EXPECT_EQ(gradient.Evaluate(c.time), c.color);
    }
}

TEST(GradientField, GoesOnOutsideOfItsKeysAsAsked)
{
    struct Case {
        GradientRepeatMode mode;
        float time, inside;
    };
    // Repeat keeps what is above the next lower whole number, so -0.25 becomes 0.75. PingPong runs
    // backwards in the second stretch, so 1.25 becomes 0.75, and forwards again in the third, so
    // 2.5 becomes 0.5. The cast value 3 gives 0 even for a time inside the range.
    const Case cases[] = {
        {GradientRepeatMode::Clamped, -1, 0},
        {GradientRepeatMode::Clamped, 2, 1},
        {GradientRepeatMode::Repeat, 1.25f, 0.25f},
        {GradientRepeatMode::Repeat, -0.25f, 0.75f},
        {GradientRepeatMode::PingPong, 1.25f, 0.75f},
        {GradientRepeatMode::PingPong, 2.5f, 0.5f},
        {GradientRepeatMode(3), 0.5f, 0},
    };
    for (const Case& c : cases)
        EXPECT_FLOAT_EQ(GradientField::NormalizeTime(c.time, c.mode), c.inside) << int(c.mode) << " at " << c.time;
}

TEST(GradientField, ReadsKeysInPercentAndReplacesThoseItHad)
{
    GradientField gradient;
    EXPECT_EQ(gradient.Evaluate(0.5f), Color::White());

    ASSERT_TRUE(engine::ReadJson(R"({
        "m_mode": 0,
        "m_serializedColorKeys": [{"color": {"r": 1, "g": 0, "b": 0, "a": 1}, "time": 0},
                                  {"color": {"r": 0, "g": 0, "b": 1, "a": 1}, "time": 50}],
        "m_serializedAlphaKeys": [{"alpha": 0, "time": 0}, {"alpha": 1, "time": 100}]})",
                                 gradient, "a gradient"));
    // The key at 50 percent sits at 0.5, so 0.25 is halfway from red to blue. Alpha has keys of
    // its own, from 0 to 1 over the whole range, and is 0.25 here.
    EXPECT_EQ(gradient.Evaluate(0.25f), (Color{0.5f, 0, 0.5f, 0.25f}));

    // An empty list leaves the colour keys as they were, so the last is still blue. GetColor
    // leaves out the alpha keys, which would give 0.9 here.
    gradient.SetColorKeys({});
    EXPECT_EQ(gradient.GetColor(0.9f), kBlue);
}
