/*
 * Fills a garden layer with drifting pictures: snow from above, and fireflies over a lower band. A
 * clip describes how one picture moves and fades, Drifting wraps it in a template for single
 * particles, and AddSpawner makes the child object whose spawner receives that template. AddSnow
 * and AddFireflies then set durations, intervals and a cap. The particle durations are longer than
 * the clips, so a picture has faded out before its time is up.
 */
#include "game/screens/garden/GardenLife.h"

#include <memory>
#include <string>

#include "engine/animation/Animator.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "game/interface/Build.h"
#include "game/screens/widgets/OverlayMask.h"
#include "look/effects/ParticleSpawner.h"
#include "look/effects/TimerEvent.h"

namespace Scrumble {

namespace {

using Track = engine::AnimationTrack;

constexpr char kPicture[] = "Picture";

// Sinks 1200 units at an even speed in 9.5 seconds while swinging 30 to either side, with a turn
// every 1.6 seconds. Alpha is full from 0.4 to 9.1 seconds, so a flake neither pops in nor
// vanishes at once.
engine::AnimationState Fall()
{
    constexpr float kLength = 9.5f, kFade = 0.4f, kAside = 30;
    return {
        .name = "FALL",
        .length = kLength,
        .tracks = {
            {.part = kPicture,
             .property = Track::Property::Y,
             .keys = {{0, 0}, {kLength, -1200}},
             .ease = engine::Ease::Linear},
            {.part = kPicture,
             .property = Track::Property::X,
             .keys =
                 {{0, 0}, {1.6f, kAside}, {3.2f, -kAside}, {4.8f, kAside}, {6.4f, -kAside}, {8, kAside}, {kLength, 0}}},
            {.part = kPicture,
             .property = Track::Property::Alpha,
             .keys = {{0, 0}, {kFade, 1}, {kLength - kFade, 1}, {kLength, 0}}}}};
}

// Lights up twice: full at 1 second, down to 0.1 between 2.2 and 3.4, full again at 4.4 and gone
// at 6. X and Y turn at different times, which bends the path.
engine::AnimationState Glow()
{
    constexpr float kLength = 6;
    return {
        .name = "GLOW",
        .length = kLength,
        .tracks = {{.part = kPicture, .property = Track::Property::X, .keys = {{0, 0}, {2, 40}, {4, 8}, {kLength, 36}}},
                   {.part = kPicture,
                    .property = Track::Property::Y,
                    .keys = {{0, 0}, {1.5f, 18}, {3.5f, -14}, {kLength, 22}}},
                   {.part = kPicture,
                    .property = Track::Property::Alpha,
                    .keys = {{0, 0}, {1, 1}, {2.2f, 0.1f}, {3.4f, 0.1f}, {4.4f, 1}, {kLength, 0}}}}};
}

/// A picture that plays one clip and is over when its time is.
std::shared_ptr<Template> Drifting(std::string name, std::string picture, engine::AnimationState clip)
{
    // The function below holds a share of this set, so it outlives the call and serves all
    // particles made from the template.
    auto clips = std::make_shared<engine::AnimationSet>();
    clips->states = {std::move(clip)};
    return std::make_shared<Template>(std::move(name), [picture, clips](SceneObject& object) {
        object.MakeRect().SetSizeDelta({});
        engine::Image& image = Build::Picture(object, picture, Vector2{});
        // The tracks of both clips name their part by kPicture, so the animated object has to bear
        // that name.
        image.Object().SetName(kPicture);
        image.Object().Add<OverlayMask>();
        auto& particle = object.Add<Tamsel::Particle>();
        particle.animator = &object.Add<engine::Animator>(clips);
        particle.animStartTimer = nullptr;  // each begins at its beginning
        particle.startingAnimationChoice = {clips->states.front().name};
        object.Add<Tamsel::TimerEvent>().OnTimerEnded.Add([ended = Ref<Tamsel::Particle>(&particle)] {
            if (ended)
                ended->Dispose();
        });
    });
}

/// The rectangle is measured from the middle of the garden, y up.
Tamsel::ParticleSpawner& AddSpawner(SceneObject& layer, std::string name, engine::Rect area)
{
    SceneObject& object = layer.AddChild(std::move(name));
    object.MakeRect().SetSizeDelta(area.Size());
    object.Rect()->SetAnchoredPosition(area.Center());
    auto& spawner = object.Add<Tamsel::ParticleSpawner>();
    spawner.particleParent = &object;
    return spawner;
}

}  // namespace

void AddSnow(SceneObject& layer)
{
    Tamsel::ParticleSpawner& snow = AddSpawner(layer, "Snow", {-1300, 880, 2600, 0});
    snow.particlePrefab = Drifting("Flake", "particles/flake", Fall());
    snow.particleDuration = {12, 12};
    snow.particleInterval = {0.25f, 0.35f};
    // Even at the shortest interval, 12 / 0.25 = 48 flakes are alive at once, just under the cap.
    snow.maximumParticleCount = 50;
}

void AddFireflies(SceneObject& layer)
{
    Tamsel::ParticleSpawner& fireflies = AddSpawner(layer, "Fireflies", {-1300, -260, 2600, 320});
    fireflies.particlePrefab = Drifting("Firefly", "particles/firefly", Glow());
    fireflies.particleDuration = {7.5f, 7.5f};
    fireflies.particleInterval = {0.4f, 0.6f};
    // Here 7.5 / 0.4 gives about 19, again under the cap.
    fireflies.maximumParticleCount = 20;
}

}  // namespace Scrumble
