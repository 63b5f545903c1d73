/*
 * Builds the animation sets for dogs, for a King's rays and for the petting hand out of keys
 * written in code. `Track` makes one curve for one part, the functions named after clips gather
 * such curves in a state, and `MakeSet` wraps the states together with the name of the one to
 * start in. Each of the three public functions builds its set on the first call and then hands out
 * the same read-only set. States refer to each other by name, so a renamed clip must be changed in
 * `next`, in the start name and wherever it is played.
 */
#include "game/yard/DogClips.h"

#include "engine/animation/AnimationSet.h"

namespace Scrumble {

namespace {

using engine::AnimationState;
using engine::AnimationTrack;
using Property = AnimationTrack::Property;
using Keys = std::vector<std::array<float, 2>>;

constexpr char kStill[] = "IDLE_Still";

AnimationTrack Track(std::string part, Property property, Keys keys, engine::Ease ease = engine::Ease::InOutSine)
{
    return {.part = std::move(part), .property = property, .keys = std::move(keys), .ease = ease};
}

/// Shows one part instead of another, which is switched off by itself, during some spans of time.
void Swap(AnimationState& state, const char* usual, const char* instead, const Keys& spans)
{
    // The values are written as keys of both Visible tracks: the usual part moves between 1 and 0,
    // the other one between 1 and 2.
    constexpr float kHidden = 0, kAsItIs = 1, kShown = 2;
    Keys off, on;
    // A first span that begins later needs a key at 0, or the time before it would have no value
    // of its own. `spans` must hold at least one entry, and in rising order, since the keys are
    // appended as they come.
    if (spans.front()[0] > 0) {
        off.push_back({0, kAsItIs});
        on.push_back({0, kAsItIs});
    }
    for (const auto& [from, to] : spans) {
        off.push_back({from, kHidden});
        on.push_back({from, kShown});
        // A span that reaches the end of the clip gets no closing key. With a length of 1.5,
        // {0.05, 0.15} gives keys at 0, 0.05 and 0.15; with a length of 0.14, {0, 1} gives only
        // the one at 0. The length must therefore be set before this is called.
        if (to < state.length) {
            off.push_back({to, kAsItIs});
            on.push_back({to, kAsItIs});
        }
    }
    state.tracks.push_back(Track(usual, Property::Visible, off));
    state.tracks.push_back(Track(instead, Property::Visible, on));
}

void ShutEyes(AnimationState& state, const Keys& spans)
{
    Swap(state, "eyes", "eyes_shut", spans);
}

void OpenMouth(AnimationState& state, const Keys& spans)
{
    Swap(state, "mouth", "mouth_open", spans);
}

AnimationState Once(const char* name, float length)
{
    // Naming the still state as `next` saves every short clip from doing it by itself.
    return {.name = name, .length = length, .blend = 0.08f, .next = kStill};
}

AnimationState Look(const char* name, float way)
{
    AnimationState state = Once(name, 1.5f);
    const Keys aside{{0, 0}, {0.2f, way}, {1.2f, way}, {1.5f, 0}};
    // The shut eyes move along with the open ones, so that the blink during the glance happens in
    // the same place.
    for (const char* part : {"eyes", "eyes_shut", "mouth"})
        state.tracks.push_back(Track(part, Property::X, aside));
    ShutEyes(state, {{0.05f, 0.15f}});
    return state;
}

/// A blink that is held at its end: sleepy dogs stay there.
AnimationState Blink()
{
    AnimationState state = Once("IDLE_Blink", 0.14f);
    // The blend of 0.08 from `Once` would take up more than half of a clip that lasts 0.14.
    state.blend = 0;
    ShutEyes(state, {{0, 1}});
    return state;
}

AnimationState Pant()
{
    constexpr int kBreaths = 7;
    constexpr float kBreath = 0.28f;
    AnimationState state = Once("IDLE_Panting", kBreaths * kBreath);
    Keys chest, tongue;
    // One round more than there are breaths: the last adds only the resting key at 7 * 0.28 =
    // 1.96, which is the end of the clip. The first breath has its keys at 0, 0.14 and 0.28.
    for (int i = 0; i <= kBreaths; ++i) {
        const float at = float(i) * kBreath;
        chest.push_back({at, 1});
        tongue.push_back({at, 0});
        if (i < kBreaths) {
            chest.push_back({at + kBreath / 2, 1.025f});
            tongue.push_back({at + kBreath / 2, -0.015f});
        }
    }
    state.tracks.push_back(Track("Look", Property::ScaleY, chest));
    state.tracks.push_back(Track("mouth_open", Property::Y, tongue));
    OpenMouth(state, {{0, state.length}});
    return state;
}

AnimationState Wag()
{
    AnimationState state = Once("IDLE_Wag", 1.2f);
    // Starts and ends at 0, so that the tail fits the still state on both sides.
    state.tracks.push_back(Track("tail", Property::Angle,
                                 {{0, 0}, {0.1f, 14}, {0.3f, -10}, {0.5f, 14}, {0.7f, -10}, {0.9f, 14}, {1.2f, 0}}));
    return state;
}

AnimationState Drop()
{
    AnimationState state{.name = "ACTIVATE_Drop", .length = 0.3f, .loops = true};
    // A single key holds the paws at one height for the whole clip.
    state.tracks.push_back(Track("paws", Property::Y, {{0, 0.05f}}));
    // The first and last keys are equal, here and for the tail, or the loop would jump each time
    // it begins again.
    const Keys flutter{{0, 0.03f}, {0.15f, 0.05f}, {0.3f, 0.03f}};
    state.tracks.push_back(Track("ears_back", Property::Y, flutter));
    state.tracks.push_back(Track("ears_front", Property::Y, flutter));
    state.tracks.push_back(Track("tail", Property::Angle, {{0, -20}, {0.15f, -28}, {0.3f, -20}}));
    // The span goes beyond the length of 0.3, so no key closes the mouth between two rounds.
    OpenMouth(state, {{0, 1}});
    return state;
}

AnimationState Jostle()
{
    AnimationState state{.name = "JOSTLE", .length = 0.36f, .loops = true, .blend = 0.08f};
    state.tracks.push_back(Track("ears_front", Property::Y, {{0, 0}, {0.09f, 0.025f}, {0.27f, -0.01f}, {0.36f, 0}}));
    state.tracks.push_back(Track("ears_back", Property::Y, {{0, 0}, {0.09f, 0.02f}, {0.27f, -0.01f}, {0.36f, 0}}));
    state.tracks.push_back(Track("tail", Property::Angle, {{0, 0}, {0.09f, 10}, {0.27f, -10}, {0.36f, 0}}));
    return state;
}

/// Flat in the direction of the blow and back; then it stays as it is until the dog has settled.
AnimationState Impact()
{
    AnimationState state{.name = "IMPACT", .length = 0.24f};
    // Height and width change against each other, which keeps the area nearly the same: 0.88 *
    // 1.12 is about 0.99. Half of the lost 0.12 is the 0.06 by which `Lean` shifts at that moment,
    // and half of the gained 0.04 is its 0.02 back.
    state.tracks.push_back(Track("Squash", Property::ScaleY, {{0, 1}, {0.05f, 0.88f}, {0.15f, 1.04f}, {0.24f, 1}}));
    state.tracks.push_back(Track("Squash", Property::ScaleX, {{0, 1}, {0.05f, 1.12f}, {0.15f, 0.97f}, {0.24f, 1}}));
    // The side that was hit stays where it is.
    state.tracks.push_back(Track("Lean", Property::Y, {{0, 0}, {0.05f, -0.06f}, {0.15f, 0.02f}, {0.24f, 0}}));
    ShutEyes(state, {{0, 0.18f}});
    return state;
}

AnimationState Bark()
{
    AnimationState state = Once("BARK", 1);
    OpenMouth(state, {{0, 0.2f}, {0.32f, 0.55f}});
    // Two barks: each swell peaks 0.05 after the mouth opens, at 0.05 and 0.37. The equal keys at
    // 0.2 and 0.32 keep the dog at rest in between, and the ears below use the same times.
    const Keys swell{{0, 1}, {0.05f, 1.1f}, {0.2f, 1}, {0.32f, 1}, {0.37f, 1.1f}, {0.6f, 1}};
    state.tracks.push_back(Track("Look", Property::Scale, swell));
    const Keys ears{{0, 0}, {0.05f, 0.04f}, {0.2f, 0}, {0.32f, 0}, {0.37f, 0.04f}, {0.6f, 0}};
    state.tracks.push_back(Track("ears_front", Property::Y, ears));
    state.tracks.push_back(Track("ears_back", Property::Y, ears));
    return state;
}

AnimationState Appear()
{
    AnimationState state{.name = "MERGE_Appear", .length = 0.32f};
    state.tracks.push_back(
        Track("Pop", Property::Scale, {{0, 0.6f}, {0.14f, 1.15f}, {0.32f, 1}}, engine::Ease::OutQuad));
    return state;
}

std::shared_ptr<const engine::AnimationSet> MakeSet(std::vector<AnimationState> states, std::string start)
{
    auto set = std::make_shared<engine::AnimationSet>();
    set->states = std::move(states);
    set->start = std::move(start);
    return set;
}

}  // namespace

std::shared_ptr<const engine::AnimationSet> DogClips()
{
    // The two `_Out` clips have no tracks: they only give 0.1 seconds in which to blend out of the
    // loop or the blow before the still state follows.
    static const auto clips = MakeSet(
        {
            AnimationState{.name = kStill, .blend = 0.1f},
            Blink(),
            Look("IDLE_LookLeft", -0.04f),
            Look("IDLE_LookRight", 0.04f),
            Wag(),
            Pant(),
            Drop(),
            Jostle(),
            Once("JOSTLE_Out", 0.1f),
            Impact(),
            Once("IMPACT_Out", 0.1f),
            Bark(),
            Appear(),
        },
        kStill);
    return clips;
}

std::shared_ptr<const engine::AnimationSet> KingClips()
{
    static const auto clips = [] {
        // `KingInstance::Win` plays the clip by this name.
        AnimationState state{.name = "KingMergeAppear", .length = 2.4f};
        state.tracks.push_back(Track("", Property::Scale, {{0, 0.2f}, {0.25f, 1.15f}, {0.4f, 1}, {2.4f, 1.1f}}));
        // An even turn of 60 in 2.4 seconds, or 25 per second; the default ease would start and
        // stop it softly.
        state.tracks.push_back(Track("", Property::Angle, {{0, 0}, {2.4f, 60}}, engine::Ease::Linear));
        state.tracks.push_back(Track("", Property::Alpha, {{0, 1}, {1.9f, 1}, {2.4f, 0}}));
        return MakeSet({state}, {});
    }();
    return clips;
}

std::shared_ptr<const engine::AnimationSet> HandClips()
{
    static const auto clips = [] {
        // The set starts here and comes back here after a pat, so the hand stays invisible until
        // it is called for.
        AnimationState away{.name = "away", .loops = true};
        away.tracks.push_back(Track("Look", Property::Alpha, {{0, 0}}));
        AnimationState pat{.name = "playerhand_pat", .length = 1.1f, .next = "away"};
        pat.tracks.push_back(Track("Look", Property::Alpha, {{0, 0}, {0.08f, 1}, {0.95f, 1}, {1.1f, 0}}));
        // The hand is down at 0.14, 0.44 and 0.74. The angle has its keys at the same times, so
        // that it tips to -4 whenever it is down.
        pat.tracks.push_back(
            Track("Look", Property::Y,
                  {{0, 0.5f}, {0.14f, 0}, {0.3f, 0.25f}, {0.44f, 0}, {0.6f, 0.25f}, {0.74f, 0}, {1.1f, 0.5f}}));
        pat.tracks.push_back(Track("Look", Property::Angle,
                                   {{0, 14}, {0.14f, -4}, {0.3f, 8}, {0.44f, -4}, {0.6f, 8}, {0.74f, -4}, {1.1f, 10}}));
        return MakeSet({away, pat}, "away");
    }();
    return clips;
}

}  // namespace Scrumble
