/*
 * Reads animation data into states, tracks, events and rules, and evaluates a track at a moment of
 * its clip. Properties and tests are written as names in the data, and the tables below tie them
 * to the enums. An unknown name is logged and leaves the value as it was.
 */
#include "engine/animation/AnimationSet.h"

#include <algorithm>
#include <span>

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/draw/Sprite.h"
#include "engine/json/Fields.h"

namespace engine {

namespace {

// Both tables follow the order of their enums, since a value is the index of its name.
constexpr const char* kProperties[] = {"x", "y", "angle", "scale", "scaleX", "scaleY", "alpha", "visible", "picture"};
constexpr const char* kTests[] = {"triggered", "is", "above", "below"};

/// Files call the values of an enum by their names.
template <class T>
void DescribeNamed(Fields& f, std::string_view member, T& value, std::span<const char* const> names)
{
    f(
        member, [&] { return std::string(names[std::size_t(value)]); },
        [&](const std::string& name) {
            const auto found = std::find(names.begin(), names.end(), name);
            if (found == names.end())
                Log::Warning("An animation has an unknown " + std::string(member) + ", \"" + name + "\"");
            else
                value = T(found - names.begin());
        });
}

}  // namespace

float AnimationTrack::Evaluate(float seconds, float length) const
{
    if (keys.empty()) {
        // At 0.5 of 1 second, four pictures give 2. The small addition makes up for rounding just
        // below a step, and the clamp keeps the last picture at the very end and 0 when there are
        // none.
        const int count = int(pictures.size());
        return float(
            std::clamp(int(seconds / std::max(length, 1e-6f) * float(count) + 1e-4f), 0, std::max(count - 1, 0)));
    }
    // Ends on the first key that is still to come.
    std::size_t next = 0;
    while (next < keys.size() && keys[next][0] <= seconds)
        ++next;
    if (next == 0)
        return keys.front()[1];
    const auto& from = keys[next - 1];
    // After the last key the value stays, and stepped properties wait for the next key.
    if (next == keys.size() || property == Property::Visible || property == Property::Picture)
        return from[1];
    const auto& to = keys[next];
    // `from` is at or before now and `to` after it, so the divisor is above 0. With the default
    // ease, halfway from -4 to 0 gives about -2.
    return Lerp(from[1], to[1], engine::Evaluate(ease, (seconds - from[0]) / (to[0] - from[0])));
}

void AnimationTrack::Describe(Fields& f)
{
    f("part", part);
    DescribeNamed(f, "property", property, kProperties);
    f("keys", keys, Fields::Replace)("pictures", pictures, Fields::Replace)("ease", ease);
}

void AnimationEvent::Describe(Fields& f)
{
    f("seconds", seconds)("name", name);
}

void AnimationState::Describe(Fields& f)
{
    f("name", name)("length", length)("speed", speed)("loops", loops)("blend", blend)("next", next);
    f("tracks", tracks, Fields::Replace)("events", events, Fields::Replace);
}

void AnimationRule::Describe(Fields& f)
{
    f("from", from)("to", to)("parameter", parameter);
    DescribeNamed(f, "test", test, kTests);
    f("value", value)("layer", layer);
}

const AnimationState* AnimationSet::Find(std::string_view name) const
{
    const auto found =
        std::find_if(states.begin(), states.end(), [&](const auto& state) { return state.name == name; });
    return found == states.end() ? nullptr : &*found;
}

void AnimationSet::Describe(Fields& f)
{
    f("states", states, Fields::Replace)("rules", rules, Fields::Replace)("start", start)("layers", layers,
                                                                                          Fields::Replace);
}

}  // namespace engine
