#include "engine/tweens/Ease.h"

#include <cmath>

#include "engine/base/Math.h"

namespace engine {

namespace {

enum class Shape { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Back, Elastic, Bounce };

float Bounce(float t)
{
    // Parabolas of falling height, each half as long as the one before; seen backwards from the end.
    const float x = 1 - t;
    if (x < 4 / 11.0f)
        return 1 - 7.5625f * x * x;
    const float centers[] = {6 / 11.0f, 9 / 11.0f, 10.5f / 11};
    const float floors[] = {0.75f, 0.9375f, 0.984375f};
    const int i = x < 8 / 11.0f ? 0 : x < 10 / 11.0f ? 1 : 2;
    return 1 - (7.5625f * (x - centers[i]) * (x - centers[i]) + floors[i]);
}

/// The gentle start of each shape; the other two directions are made of it. The period is that of the elastic one.
float In(Shape shape, float t, float period)
{
    switch (shape) {
        case Shape::Sine:
            return 1 - std::cos(t * kPi / 2);
        case Shape::Quad:
            return t * t;
        case Shape::Cubic:
            return t * t * t;
        case Shape::Quart:
            return t * t * t * t;
        case Shape::Quint:
            return t * t * t * t * t;
        case Shape::Expo:
            return std::exp2(10 * (t - 1));
        case Shape::Circ:
            return 1 - std::sqrt(1 - t * t);
        case Shape::Back:
            return t * t * (2.70158f * t - 1.70158f);
        case Shape::Elastic:
            return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * kPi / period);
        case Shape::Bounce:
            return Bounce(t);
    }
    return t;
}

}  // namespace

float Evaluate(Ease ease, float t)
{
    if (t <= 0)
        return 0;
    if (t >= 1)
        return 1;
    if (ease == Ease::Linear)
        return t;
    const int index = int(ease) - 1;
    const Shape shape = Shape(index / 3);
    switch (index % 3) {
        case 0:
            return In(shape, t, 0.3f);
        case 1:
            return 1 - In(shape, 1 - t, 0.3f);
        default:
            return t < 0.5f ? In(shape, t * 2, 0.45f) / 2 : 1 - In(shape, 2 - t * 2, 0.45f) / 2;
    }
}

}  // namespace engine
