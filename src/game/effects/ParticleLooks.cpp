/*
 * Builds the particle effects of the yard in code and publishes them as templates. The table
 * kEffects ties an id to a build function; RegisterParticleLooks turns its rows into templates,
 * and AddParticlePools later loads these again to give the particle manager one pool per id. The
 * build functions start from AddParticles or AddPayout and then override what differs, so their
 * order of assignment matters. The functions at the end skip the templates and add a system
 * straight to an object on the screen, for the caller to keep.
 */
#include "game/effects/ParticleLooks.h"

#include <string>

#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/draw/Sprite.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/view/Camera.h"
#include "engine/view/SortingLayers.h"
#include "engine/view/SpriteRenderer.h"
#include "game/effects/ParticleManager.h"
#include "game/effects/ScrumbleParticle.h"
#include "game/interface/Build.h"
#include "game/screens/garden/Garden.h"
#include "game/screens/widgets/OverlayMask.h"
#include "game/yard/MergeStar.h"

namespace Scrumble {

namespace {

using engine::Curve;
using engine::Gradient;
using engine::ParticleSystem;

/// Effects are shown at half their size, and measured in the world.
constexpr float kWorld = 2;
// Turns a length in canvas units into world units, with the doubling of kWorld included.
constexpr float kCanvas = kWorld * engine::kCanvasUnit;

// The longer side counts, so a picture of 40 by 60 gives 60 * kCanvas. A missing sprite is treated
// as 50 by 50, which keeps the size above zero.
float NativeSize(const SpritePtr& sprite)
{
    const Vector2 size = sprite ? sprite->NativeSize() : Vector2{50, 50};
    return std::max(size.x, size.y) * kCanvas;
}

// The common start of the effects here. Size, layer and order suit the yard, so effects on the
// screen or on another layer must set theirs after this call.
ParticleSystem& AddParticles(SceneObject& object, std::string_view picture)
{
    auto& particles = object.Add<ParticleSystem>();
    const SpritePtr sprite = Build::FindSprite(picture);
    particles.sprites = {sprite};
    particles.size = NativeSize(sprite);
    particles.sortingLayer = engine::SortingLayers::Find("Default");
    particles.sortingOrder = kOrderOfParticles;
    return particles;
}

// Stays opaque up to the given share of the life and then fades to nothing at its end.
// FadeOut(0.8f) on a life of 0.9 seconds holds for 0.72 seconds and fades during the last 0.18.
Gradient FadeOut(float from)
{
    return Gradient({{Color::White(), 0}}, {{1, 0}, {1, from}, {0, 1}});
}

/// They jump out of where they were won, and then hurry to their counter.
ParticleSystem& AddPayout(SceneObject& root, std::string_view picture)
{
    // Neither a burst nor an end is set here: the number of particles and the collider they fly to
    // differ with each pay-out, so ParticleManager fills them in before it plays the effect.
    ParticleSystem& particles = AddParticles(root, picture);
    particles.paysOut = true;
    particles.life = 4;
    particles.speed = {5 * kWorld, 8 * kWorld};
    particles.direction = {30, 150};
    particles.spin = {-220, 220};
    particles.drag = 5;
    particles.flightSeconds = 0.9f;
    // The particle pops up from 0.4 of its size to full size within the first 0.04 of its life,
    // which is 0.16 of 4 seconds.
    particles.sizeOverLife = Curve({{0, 0.4f, 0, 12}, {0.04f, 1, 0, 0}});
    root.Add<ScrumbleParticle>().killWhenNotEmitting = true;  // the next hand may wait for it
    return particles;
}

// SpawnMoney looks for this mask on the coin and switches its overlay id depending on whether the
// game is paused.
void BuildCoin(SceneObject& root)
{
    AddPayout(root, "particles/coin");
    root.Add<OverlayMask>("particle");
}

/// Nine rays that spread, and the points that rise. Large dogs make more of it.
void BuildMerge(SceneObject& root)
{
    // MergeStar gets pointers to the parts made below, while the animation finds them by name.
    // "Rays" and "Points" must therefore stay the same here and in the tracks.
    auto& star = root.Add<MergeStar>();
    SceneObject& fit = root.AddChild("Fit");
    star.rays = &fit;
    SceneObject& rays = fit.AddChild("Rays");
    rays.SetLocalScale(kWorld * 0.8f);  // their inner ends touch a dog of one unit
    auto& picture = rays.Add<engine::SpriteRenderer>();
    picture.sprite = Build::FindSprite("particles/merge");
    picture.sortingOrder = kOrderOfParticles;

    SceneObject& number = root.AddChild("Number");
    star.number = &number;
    // The number is laid out in canvas units, and this scale brings it into the world. The
    // animation scales the text inside it, so this factor stays untouched.
    number.SetLocalScale(kCanvas);
    number.MakeRect();
    auto& canvas = number.Add<engine::Canvas>();
    canvas.sortingOrder = kOrderOfParticles + 1;
    canvas.hitTesting = false;
    star.text =
        &Build::Text(number, Build::Area::Around({}, {400, 100}), "", Build::Title(60).In(Build::kYellow).Edged(8));
    star.text->Object().SetName("Points");

    using Track = engine::AnimationTrack;
    // Built on the first call and then shared by the animators of later stars, as the states are
    // the same for them.
    static const auto set = [] {
        constexpr float kLength = 0.95f;
        auto states = std::make_shared<engine::AnimationSet>();
        // The size is the final scale of both parts. The number overshoots it first: for 1.3 it
        // reaches 1.495 at 0.12 seconds and settles at 1.3 by 0.22.
        const auto add = [&](const char* name, float size) {
            engine::AnimationState state{.name = name, .length = kLength};
            state.tracks = {
                {.part = "Rays",
                 .property = Track::Property::Scale,
                 .keys = {{0, 0.7f}, {0.4f, size}},
                 .ease = engine::Ease::OutCubic},
                {.part = "Rays", .property = Track::Property::Alpha, .keys = {{0, 1}, {0.22f, 1}, {0.4f, 0}}},
                {.part = "Points",
                 .property = Track::Property::Scale,
                 .keys = {{0, 0.4f}, {0.12f, 1.15f * size}, {0.22f, size}}},
                {.part = "Points",
                 .property = Track::Property::Y,
                 .keys = {{0, 0}, {0.7f, 60}},
                 .ease = engine::Ease::OutCubic},
                {.part = "Points", .property = Track::Property::Alpha, .keys = {{0, 1}, {0.7f, 1}, {kLength, 0}}},
            };
            states->states.push_back(state);
        };
        // SpawnMergeStar picks these states by name, in the order of MergeStarType, so a renamed
        // state has to change there too.
        add("MergeA", 1);
        add("MergeB", 1.15f);
        add("MergeC", 1.3f);
        return states;
    }();
    root.Add<engine::Animator>(set);
    // Slightly longer than the 0.95 of the animation, so that the number has faded before the star
    // ends.
    root.Add<ScrumbleParticle>().lifetime = 1;
}

// A pay-out in looks only: SpawnDiscard attaches no payment to it, and replaces the sprite or the
// colour with that of the current deck.
void BuildDiscard(SceneObject& root)
{
    ParticleSystem& card = AddPayout(root, "decks/firstlitter/particle");
    card.spin = {-400, 400};
    card.sortingOrder = -1;  // it comes out from behind the dog that was on it
}

/// One card back, thrown up beside the kennel.
void BuildShuffle(SceneObject& root)
{
    ParticleSystem& particles = AddParticles(root, "decks/firstlitter/back");
    particles.size = 110 * kCanvas;
    // One burst with its default values. A shuffle of several cards is made by ParticleManager,
    // which spawns this effect once for each card.
    particles.bursts = {{}};
    particles.life = 0.9f;
    particles.speed = {4 * kWorld, 7 * kWorld};
    particles.direction = {65, 115};
    // The fastest card starts at 14 units a second against a pull of 28, so thrown straight up it
    // turns after 0.5 seconds at a height of 3.5 units and then falls.
    particles.gravity = {0, -14 * kWorld};
    particles.angle = {-40, 40};
    particles.spin = {-420, 420};
    particles.colorOverLife = FadeOut(0.8f);
    root.Add<ScrumbleParticle>().lifetime = 1;
}

// The rings don't move; they seem to spread because their size grows from 0.15 of 8 units to the
// full 8. The third starts after 0.24 seconds and is gone at 0.74, within the lifetime of 1.
void BuildBark(SceneObject& root)
{
    constexpr float kWidth = 4;
    ParticleSystem& rings = AddParticles(root, "particles/ring");
    rings.bursts = {{.cycles = 3, .interval = 0.12f}};
    rings.life = 0.5f;
    rings.speed = 0;
    rings.size = kWidth * kWorld;
    rings.sizeOverLife = Curve({{0, 0.15f, 0, 2}, {1, 1, 0.2f, 0}});
    rings.colorOverLife = FadeOut(0.3f);
    root.Add<ScrumbleParticle>().lifetime = 1;
}

/// Around a dog that comes out of another one; sits on the dog.
void BuildCloudPuff(SceneObject& root)
{
    ParticleSystem& cloud = AddParticles(root, "particles/puff");
    cloud.bursts = {{.count = 9}};
    // The longest puff ends at 0.8 seconds, before the lifetime of 1 is over.
    cloud.life = {0.4f, 0.8f};
    cloud.speed = {1.5f * kWorld, 3 * kWorld};
    cloud.radius = 0.3f * kWorld;
    cloud.drag = 4;
    cloud.angle = {0, 360};
    cloud.sizeOverLife = Curve({{0, 0.5f, 0, 3}, {1, 1.2f, 0.2f, 0}});
    cloud.colorOverLife = FadeOut(0.5f);
    root.Add<ScrumbleParticle>().lifetime = 1;
}

// Paws come in a steady stream instead of a burst, and no lifetime is set here. At 12 a second
// with a life of 0.9, about 11 are visible at once.
void BuildPack(SceneObject& root)
{
    ParticleSystem& paws = AddParticles(root, "particles/paw");
    paws.rate = 12;
    paws.life = 0.9f;
    paws.speed = {0, 0.4f * kWorld};
    paws.radius = 0.4f * kWorld;
    paws.angle = {-35, 35};
    paws.colorOverLife = FadeOut(0.4f);
    root.Add<ScrumbleParticle>();
}

/// Rains down between the shaded yard and the postcard.
void BuildConfetti(SceneObject& root)
{
    constexpr Color kPaper[] = {Color::Hex(0xFF6B62), Color::Hex(0xFFD558), Color::Hex(0x79CF8C), Color::Hex(0x7FC8F0),
                                Color::Hex(0xFFA6C1)};
    // A system has one colour, so each paper colour gets its own child. Together they drop about
    // 286 pieces: 5 colours, 22 a second, for 2.6 seconds.
    for (const Color& colour : kPaper) {
        SceneObject& object = root.AddChild("Paper");
        object.SetLocalPosition({0, 12 * kWorld, 0});
        ParticleSystem& paper = AddParticles(object, "particles/confetti");
        paper.color = colour;
        paper.rate = 22;
        paper.duration = 2.6f;
        paper.radius = 10 * kWorld;
        paper.life = 4;
        paper.speed = {0, 1.5f * kWorld};
        paper.gravity = {0, -7 * kWorld};
        paper.drag = 0.9f;
        paper.angle = {0, 360};
        paper.spin = {-300, 300};
        paper.colorOverLife = FadeOut(0.85f);
        // Keeps the confetti falling while the game's time stands still.
        paper.unscaled = true;
        paper.sortingLayer = engine::SortingLayers::Find("Highlight");
        paper.sortingOrder = kOrderOfConfetti;
    }
    root.Add<ScrumbleParticle>().lifetime = 6;
}

// The denomination is a template argument because the table holds plain function pointers that
// take nothing but the root. BuildPoints<100> shows "particles/points100".
template <int points>
void BuildPoints(SceneObject& root)
{
    AddPayout(root, "particles/points" + std::to_string(points));
}

struct Effect {
    const char* id;
    void (*build)(SceneObject& root);
};
// These ids are also what ParticleManager asks for. PayPoints composes its id from "points" and a
// denomination, so the four powers of ten here must match the steps in SpawnPoints.
constexpr Effect kEffects[] = {
    {"points10", BuildPoints<10>},
    {"points100", BuildPoints<100>},
    {"points1000", BuildPoints<1000>},
    {"points10000", BuildPoints<10000>},
    {"coin", BuildCoin},
    {"merge", BuildMerge},
    {"discard", BuildDiscard},
    {"shuffle", BuildShuffle},
    {"barky", BuildBark},
    {"cloudpuff", BuildCloudPuff},
    {"pack", BuildPack},
    {"confetti", BuildConfetti},
};

// Registering and loading both take the address from here, so the two can't drift apart.
std::string AddressOf(std::string_view id)
{
    return "effects/" + std::string(id);
}

}  // namespace

// Has to run before AddParticlePools, which loads the templates that are added here.
void RegisterParticleLooks()
{
    for (const Effect& effect : kEffects)
        engine::Assets::AddTemplate(AddressOf(effect.id), {}, effect.build);
}

Template* ParticleTemplate(std::string_view id)
{
    return engine::Assets::LoadNow<Template>(AddressOf(id)).get();
}

// A template that can't be loaded still gets a pool, but one with a null source, which creates no
// effects.
void AddParticlePools(ParticleManager& particles)
{
    for (const Effect& effect : kEffects)
        particles.AddPool(effect.id, ParticleTemplate(effect.id));
}

// On the screen everything is measured in canvas units.

ParticleSystem& AddProgressParticles(SceneObject& object)
{
    // The size that AddParticles worked out is in world units, so it is replaced here, as in the
    // two functions below.
    ParticleSystem& sparks = AddParticles(object, "particles/star");
    sparks.sortingOrder = 0;  // below the number
    sparks.size = {14, 26};
    sparks.life = 0.9f;
    sparks.speed = {30, 70};
    sparks.direction = {60, 120};
    sparks.radius = 16;
    sparks.spin = {-90, 90};
    sparks.colorOverLife = FadeOut(0.3f);
    return sparks;
}

ParticleSystem& AddWinParticles(SceneObject& object)
{
    ParticleSystem& bones = AddParticles(object, "particles/points10");
    bones.sortingOrder = 0;  // behind the bar
    bones.playsOnEnable = false;
    // Three volleys of 8, so 24 bones within 0.16 seconds. Nothing starts by itself, since
    // playsOnEnable is off: the owner has to play it.
    bones.bursts = {{.count = 8, .cycles = 3, .interval = 0.08f}};
    bones.duration = 0.5f;
    bones.size = {36, 60};
    bones.life = {0.7f, 1.1f};
    bones.speed = {260, 620};
    bones.gravity = {0, -1100};
    bones.spin = {-300, 300};
    bones.colorOverLife = FadeOut(0.7f);
    return bones;
}

ParticleSystem& AddDroplets(SceneObject& object)
{
    ParticleSystem& drops = AddParticles(object, "particles/drop");
    drops.sortingOrder = 0;
    drops.playsOnEnable = false;
    // A single splash of 14 drops, again started by the owner. It runs on unscaled time, so it
    // also plays while the game is paused.
    drops.bursts = {{.count = 14}};
    drops.duration = 0.1f;
    drops.size = {20, 34};
    drops.life = {0.4f, 0.7f};
    drops.speed = {240, 460};
    drops.gravity = {0, -900};
    drops.colorOverLife = FadeOut(0.6f);
    drops.unscaled = true;
    return drops;
}

}  // namespace Scrumble
