/*
 * Evaluates curves, color gradients and splines at a few points whose results can be worked out by
 * hand. Each test builds its objects from a handful of keys or points and also asks a
 * default-constructed one, which has to answer with a fixed value instead of failing.
 */
#include <gtest/gtest.h>

#include <limits>

#include "engine/base/Curve.h"

namespace engine {
namespace {

TEST(Curves, FollowTheirTangentsAndHoldTheirEnds)
{
    // The line runs from 10 at 1 to 20 at 3, so 1.5 is a quarter of the way: 10 + 0.25 * 10 =
    // 12.5.
    const Curve line = Curve::Linear(1, 10, 3, 20), ease = Curve::EaseInOut(0, 0, 1, 1);
    EXPECT_FLOAT_EQ(line.Evaluate(0), 10);
    EXPECT_FLOAT_EQ(line.Evaluate(1.5f), 12.5f);
    EXPECT_FLOAT_EQ(line.Evaluate(9), 20);
    EXPECT_LT(ease.Evaluate(0.1f), 0.05f);
    EXPECT_FLOAT_EQ(ease.Evaluate(0.5f), 0.5f);

    // An infinite tangent holds a key's value until the next key is reached. The keys are passed
    // out of order on purpose.
    const float step = std::numeric_limits<float>::infinity();
    const Curve stairs({{2, 5}, {1, 3, 0, step}, {0, 1, 0, step}});
    EXPECT_EQ(stairs.Evaluate(0.99f), 1);
    EXPECT_EQ(stairs.Evaluate(1), 3);
    EXPECT_EQ(Curve().Evaluate(1), 0);
}

TEST(Gradients, BlendColorAndAlphaApart)
{
    // A key is a value, then its place. Alpha falls from 1 at 0.5 to 0 at 1, so 0.75 gives 0.5,
    // while color there is 0.75.
    const Gradient gradient({{Color::White(), 1}, {Color::Black(), 0}}, {{1, 0.5f}, {0, 1}});
    EXPECT_EQ(gradient.Evaluate(0.5f), (Color{0.5f, 0.5f, 0.5f, 1}));
    EXPECT_EQ(gradient.Evaluate(0.75f), (Color{0.75f, 0.75f, 0.75f, 0.5f}));
    EXPECT_EQ(Gradient().Evaluate(0.3f), Color::White());
}

TEST(Splines, PassTheirPointsAtAnEvenPace)
{
    const Spline line({{0, 0}, {1, 0}, {10, 0}});
    // The points lie 1 and 9 apart. Half of the length is near x = 5; counting by points would
    // give 1.
    EXPECT_NEAR(line.Length(), 10, 0.3f);
    EXPECT_NEAR(line.Evaluate(0.5f).x, 5, 0.3f);
    EXPECT_EQ(line.Evaluate(2), Vector3(10, 0));
    EXPECT_EQ(line.Tangent(0.5f), Vector3(1, 0));
    const Spline ring({{1, 0}, {0, 1}, {-1, 0}, {0, -1}}, true);
    EXPECT_NEAR(Distance(ring.Evaluate(0), ring.Evaluate(1)), 0, 1e-4f);
    EXPECT_NEAR(ring.Evaluate(0.5f).x, -1, 0.01f);
    EXPECT_EQ(Spline().Evaluate(0.5f), Vector3());
    EXPECT_EQ(Spline({{3, 4}}).Evaluate(0.5f), Vector3(3, 4));
}

}  // namespace
}  // namespace engine
