/*
 * Evaluates a gradient whose colour and alpha have separate keys. The saved keys, in percent, are
 * turned into sorted lists from 0 to 1 on first use, and these lists serve all later calls.
 * Evaluating first brings the time into 0 to 1, then finds the keys on both sides and blends them.
 * Reading from a file empties the lists, so that they are built again from the new keys.
 */
#include "look/palette/GradientField.h"

#include <algorithm>
#include <cmath>

#include "engine/json/Fields.h"
#include "engine/json/Json.h"

namespace Tamsel {
namespace {

using engine::Clamp01;
using engine::Color;

template <class Key>
void Store(std::vector<Key>& stored, std::vector<Key> keys)
{
    if (keys.empty())
        return;
    // A single key is spread over the whole range, as two equal keys at 0 and 1.
    if (keys.size() == 1) {
        keys.push_back(keys[0]);
        keys[0].time = 0;
        keys[1].time = 1;
    }
    stored.clear();
    const auto earlier = [](const Key& a, const Key& b) { return a.time < b.time; };
    // Inserting behind equal times keeps their given order, which decides the colours on either
    // side of a hard step.
    for (const Key& key : keys)
        stored.insert(std::upper_bound(stored.begin(), stored.end(), key, earlier), key);
}

/// The first key at or after the time, or the last one.
template <class Key>
const Key& NextKey(const std::vector<Key>& keys, float time)
{
    // The list must not be empty, here and in PreviousKey; the callers test that first.
    const auto next = std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.time >= time; });
    return next != keys.end() ? *next : keys.back();
}

/// The last key at or before the time, or the first one.
template <class Key>
const Key& PreviousKey(const std::vector<Key>& keys, float time)
{
    const auto after = std::find_if(keys.begin(), keys.end(), [time](const Key& key) { return key.time > time; });
    return after != keys.begin() ? *(after - 1) : *after;
}

/// How far the time is between both keys. They are the wrong way round where several keys share that time.
float Share(float previous, float next, float time)
{
    // With keys at 0.2 and 0.6, time 0.3 gives 0.25. On a key, or outside the first and last, both
    // sides are the same key, and 0 avoids dividing by zero. Where two keys share 0.5, that exact
    // time gives the later one.
    return next > previous ? Clamp01((time - previous) / (next - previous)) : 0.0f;
}

}  // namespace

const std::vector<GradientField::ColorKey>& GradientField::ColorKeys() const
{
    if (colorKeys_.empty()) {
        std::vector<ColorKey> keys;
        for (const SerializableColorKey& key : serializedColorKeys_)
            keys.push_back({key.color, key.time / 100});
        Store(colorKeys_, std::move(keys));
    }
    return colorKeys_;
}

const std::vector<GradientField::AlphaKey>& GradientField::AlphaKeys() const
{
    if (alphaKeys_.empty()) {
        std::vector<AlphaKey> keys;
        for (const SerializableAlphaKey& key : serializedAlphaKeys_)
            keys.push_back({key.alpha, key.time / 100});
        Store(alphaKeys_, std::move(keys));
    }
    return alphaKeys_;
}

void GradientField::SetColorKeys(std::vector<ColorKey> keys)
{
    // These keys live only in the derived list, so the next reading from a file drops them.
    Store(colorKeys_, std::move(keys));
}

void GradientField::SetAlphaKeys(std::vector<AlphaKey> keys)
{
    Store(alphaKeys_, std::move(keys));
}

Color GradientField::Evaluate(float time, GradientRepeatMode repeatMode) const
{
    const float t = NormalizeTime(time, repeatMode);
    // The alpha keys decide alone: the alpha of a colour key is overwritten here.
    return GetColor(t).WithAlpha(GetAlpha(t));
}

Color GradientField::GetColor(float time) const
{
    const auto& keys = ColorKeys();
    if (keys.empty())
        return Color::White();
    const ColorKey& next = NextKey(keys, time);
    // A key's colour holds up to and including its own time. With keys at 0.5 and 1, time 0.5
    // still gives the first and 0.6 the second.
    if (mode == Mode::Fixed)
        return next.color;
    const ColorKey& previous = PreviousKey(keys, time);
    return engine::Lerp(previous.color, next.color, Share(previous.time, next.time, time));
}

float GradientField::GetAlpha(float time) const
{
    const auto& keys = AlphaKeys();
    if (keys.empty())
        return 1;
    const AlphaKey& next = NextKey(keys, time);
    if (mode == Mode::Fixed)
        return next.alpha;
    const AlphaKey& previous = PreviousKey(keys, time);
    return engine::Lerp(previous.alpha, next.alpha, Share(previous.time, next.time, time));
}

float GradientField::NormalizeTime(float time, GradientRepeatMode repeatMode)
{
    switch (repeatMode) {
        case GradientRepeatMode::Clamped:
            return Clamp01(time);
        case GradientRepeatMode::Repeat:
            // 1.25 becomes 0.25 and -0.25 becomes 0.75. Exactly 1 wraps to 0, so the last key
            // isn't reached there.
            return Clamp01(time - std::floor(time));
        case GradientRepeatMode::PingPong:
            // Runs up and down with a period of 2: 1.25 gives 0.75, and -0.5 is first moved to 1.5
            // and gives 0.5.
            return 1 - std::abs(std::clamp(time - 2 * std::floor(time / 2), 0.0f, 2.0f) - 1);
    }
    return 0;
}

void GradientField::Describe(engine::Fields& f)
{
    f("m_mode", mode)("m_serializedColorKeys", serializedColorKeys_, engine::Fields::Replace)(
        "m_serializedAlphaKeys", serializedAlphaKeys_, engine::Fields::Replace);
    // Without this, a gradient that was already evaluated would go on showing its old keys.
    if (f.IsReading()) {
        colorKeys_.clear();
        alphaKeys_.clear();
    }
}

void GradientField::SerializableColorKey::Describe(engine::Fields& f)
{
    f("color", color)("time", time);
}

void GradientField::SerializableAlphaKey::Describe(engine::Fields& f)
{
    f("alpha", alpha)("time", time);
}

}  // namespace Tamsel
