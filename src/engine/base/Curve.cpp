/*
 * Evaluates curves, gradients and splines. Curve and Gradient sort their keys on construction, and
 * the binary search in After relies on that order. Spline sums the distances between samples of At
 * into `lengths_`, through which Parameter later turns a fraction of the length into a place
 * between points.
 */
#include "engine/base/Curve.h"

#include <cmath>

namespace engine {
namespace {

// Insertion sort: times 3, 1, 2 become 1, 3, 2, then 1, 2, 3. Equal times keep their order, so the
// later in the list counts.
template <class Key>
void SortByTime(std::vector<Key>& keys)
{
    for (auto key = keys.begin(); key != keys.end(); ++key)
        std::rotate(std::upper_bound(keys.begin(), key, key->time, [](float t, const Key& k) { return t < k.time; }),
                    key, key + 1);
}

/// The first key later than `time`.
template <class Key>
std::size_t After(const std::vector<Key>& keys, float time)
{
    return std::size_t(
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& k) { return t < k.time; }) -
        keys.begin());
}

template <class Key, class Value>
Value Between(const std::vector<Key>& keys, float time, Value Key::* value)
{
    const std::size_t next = After(keys, time);
    if (next == 0)
        return keys.front().*value;
    if (next == keys.size())
        return keys.back().*value;
    const Key &a = keys[next - 1], &b = keys[next];
    // Here a.time <= time < b.time, so the divisor isn't zero even if keys share a time.
    return Lerp(a.*value, b.*value, (time - a.time) / (b.time - a.time));
}

constexpr int kSamples = 16;  ///< per point of a spline, to measure its length

}  // namespace

Curve::Curve(std::vector<Key> keys) : keys_(std::move(keys))
{
    SortByTime(keys_);
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue)
{
    // From (0, 0) to (2, 10) the slope is 5. Equal times would divide by zero.
    const float slope = endTime != startTime ? (endValue - startValue) / (endTime - startTime) : 0;
    return Curve({{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}});
}

Curve Curve::EaseInOut(float startTime, float startValue, float endTime, float endValue)
{
    // Tangents of 0 flatten both ends: from 0 to 1, a quarter of the time gives 0.15625.
    return Curve({{startTime, startValue}, {endTime, endValue}});
}

float Curve::Evaluate(float time) const
{
    if (keys_.empty())
        return 0;
    const std::size_t next = After(keys_, time);
    if (next == 0)
        return keys_.front().value;
    if (next == keys_.size())
        return keys_.back().value;
    const Key &a = keys_[next - 1], &b = keys_[next];
    // Checked before the formula, which can't work with infinity.
    if (std::isinf(a.outTangent) || std::isinf(b.inTangent))
        return a.value;
    const float length = b.time - a.time;
    const float t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
    // Cubic Hermite form. Tangents are per second while t runs from 0 to 1, hence the factor
    // `length`.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * a.outTangent * length + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * b.inTangent * length;
}

Gradient::Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas)
    : colors_(std::move(colors)), alphas_(std::move(alphas))
{
    SortByTime(colors_);
    SortByTime(alphas_);
}

Color Gradient::Evaluate(float time) const
{
    const Color color = colors_.empty() ? Color::White() : Between(colors_, time, &ColorKey::color);
    return color.WithAlpha(alphas_.empty() ? 1 : Between(alphas_, time, &AlphaKey::alpha));
}

Spline::Spline(std::vector<Vector3> points, bool closed) : points_(std::move(points)), closed_(closed)
{
    if (points_.empty())
        return;
    // Three points have 3 spans when closed and 2 when open, which makes 49 or 33 lengths, the
    // leading 0 included.
    const std::size_t spans = closed_ ? points_.size() : points_.size() - 1;
    lengths_.push_back(0);
    Vector3 last = points_.front();
    for (std::size_t i = 1; i <= spans * kSamples; ++i) {
        const Vector3 here = At(float(i) / kSamples);
        lengths_.push_back(lengths_.back() + Distance(last, here));
        last = here;
    }
}

Vector3 Spline::At(float parameter) const
{
    const int count = int(points_.size());
    const int spans = closed_ ? count : count - 1;
    // The end of an open path falls into the last span with t = 1.
    const int span = std::clamp(int(parameter), 0, std::max(spans - 1, 0));
    const float t = parameter - float(span);
    const auto point = [&](int i) {
        // Closed paths wrap: of 4 points, -1 gives 3. Open ones repeat their end points.
        return points_[std::size_t(closed_ ? (i % count + count) % count : std::clamp(i, 0, count - 1))];
    };
    const Vector3 a = point(span - 1), b = point(span), c = point(span + 1), d = point(span + 2);
    // Catmull-Rom: t = 0 gives b, t = 1 gives c.
    return b + ((c - a) + (a * 2 - b * 5 + c * 4 - d) * t + (b * 3 - a - c * 3 + d) * (t * t)) * (t / 2);
}

float Spline::Parameter(float fraction) const
{
    const float wanted = Clamp01(fraction) * Length();
    // The sample before `next` is shorter than `wanted`, so the divisor below is positive even
    // where points coincide.
    const auto next = std::lower_bound(lengths_.begin(), lengths_.end(), wanted);
    if (next == lengths_.begin())
        return 0;
    const float from = *(next - 1);
    // With `next` at index 9, lengths 4 and 6 and 5 wanted, this is 8.5 / 16 = 0.53125.
    return (float(next - lengths_.begin()) - 1 + (wanted - from) / (*next - from)) / kSamples;
}

Vector3 Spline::Evaluate(float fraction) const
{
    return points_.empty() ? Vector3{} : At(Parameter(fraction));
}

Vector3 Spline::Tangent(float fraction) const
{
    if (points_.size() < 2)
        return {};
    const float parameter = Parameter(fraction), end = float(lengths_.size() - 1) / kSamples;
    // At would run on past the ends, so there the difference is taken to one side.
    return (At(std::min(parameter + 0.01f, end)) - At(std::max(parameter - 0.01f, 0.0f))).Normalized();
}

}  // namespace engine
