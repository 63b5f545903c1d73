/*
 * Builds the fixed objects of the yard as children of one "Yard" object, and the spawner on an
 * object "Dogs" of its own. AddYard calls one helper for each part; a helper creates the child,
 * places it, adds its components and fills their fields with sounds, animators or areas. The edges
 * at the top are shared: walls, overflow zone, stripe and the detector's areas are derived from
 * them, so moving an edge there moves whatever depends on it.
 */
#include "game/yard/Yard.h"

#include "audio/AudioPlayHelper.h"
#include "audio/assets/AudioPicker.h"
#include "audio/assets/SoundCue.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/SpriteRenderer.h"
#include "game/yard/DogClips.h"
#include "game/yard/DogSpawner.h"
#include "game/yard/DropLine.h"
#include "game/yard/MergeManager.h"
#include "game/yard/PlayerHand.h"
#include "game/yard/TopDogDetector.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "game/yard/overflow/RunningLine.h"

namespace Scrumble {

namespace {

// In world units, see also the picture of the garden, which has its walls and its grass in the same places.
constexpr float kSide = 4.9f;
constexpr float kFloor = -2.9f;
constexpr float kLine = 3.4f;
constexpr float kSky = 9;
// A Rect is left, bottom, width and height: this one starts at (-4.9, -2.9) and is 9.8 wide and
// 6.3 high, so it ends at the overflow line, 3.4.
constexpr Rect kBucketArea{-kSide, kFloor, 2 * kSide, kLine - kFloor};
constexpr Rect kDropArea{-4.4f, 4, 8.8f, 0.4f};
// It reaches from the floor to 4.4, which is also the top of the drop area (4 + 0.4). Change both
// together.
constexpr Rect kPlayableArea{-4.4f, kFloor, 8.8f, 4.4f - kFloor};

/// Thick, so that nobody is pushed through.
engine::BoxCollider& AddBlock(SceneObject& parent, const char* name, const char* tag, Rect area)
{
    SceneObject& block = parent.AddChild(name);
    block.tag = tag;
    block.isStatic = true;
    block.SetLocalPosition(Vector3(area.Center()));
    return block.Add<engine::BoxCollider>(area.Size());
}

// The object is placed at its pivot, so the rectangle covers the same area whatever the pivot is.
// The playable area with pivotY 1 sits at its top edge, -2.9 + 7.3 = 4.4; with 0.5 it would sit in
// the middle.
SceneObject& AddArea(SceneObject& parent, const char* name, Rect area, float pivotY)
{
    SceneObject& object = parent.AddChild(name);
    engine::RectTransform& rect = object.MakeRect();
    rect.SetPivot({0.5f, pivotY});
    rect.SetSize(area.Size());
    object.SetLocalPosition({area.Center().x, area.y + pivotY * area.height});
    return object;
}

void AddOverflowZone(SceneObject& yard)
{
    SceneObject& object = yard.AddChild("OverflowZone");
    // The origin of the zone lies on the line itself. The collider is therefore shifted up by half
    // its height, 2.8, to cover 3.4 to 9, while the stripe can stay at local height 0.
    object.SetLocalPosition({0, kLine});
    auto& area = object.Add<engine::BoxCollider>(Vector2{2 * kSide, kSky - kLine});
    area.SetOffset({0, (kSky - kLine) / 2});
    area.SetTrigger(true);
    auto& zone = object.Add<DogOverflowingZone>();
    zone.overflowActivate = Sonwick::AudioPlayHelper::Find("sfx_overflow_alarm_loop");
    zone.overflowDeactivate = Sonwick::AudioPlayHelper::Find("sfx_overflow_clear_cue");
    // The cast gives null if the asset found is no SoundCue.
    zone.overflowCountdownTick =
        dynamic_cast<Sonwick::SoundCue*>(Sonwick::AudioPlayHelper::Find("sfx_overflow_tick_cue"));

    SceneObject& stripe = object.AddChild("ScrollingLine");
    auto& line = stripe.Add<engine::LineRenderer>();
    line.points = {{-kSide, 0}, {kSide, 0}};
    line.width = 0.09f;
    line.dash = 0.3f;
    line.gap = 0.19f;
    line.sortingOrder = -1;  // behind the dogs
    stripe.Add<RunningLine>();
    zone.scrollingLine = &stripe;
}

void AddDropLine(SceneObject& yard)
{
    SceneObject& object = yard.AddChild("DropLine");
    auto& line = object.Add<engine::LineRenderer>();
    line.color = Color::Hex(0x2B1D33, 0.35f);
    line.width = 0.07f;
    line.dash = 0.005f;
    line.gap = 0.2f;
    line.sortingOrder = -1;  // behind the dogs
    object.Add<DropLine>();
}

void AddHand(SceneObject& yard)
{
    // The sprite has a child of its own, which keeps its scale, tilt and offset apart from the
    // object that PlayerHand and the animator sit on.
    SceneObject& object = yard.AddChild("PlayerHand");
    auto& look = object.AddChild("Look").Add<engine::SpriteRenderer>();
    look.sprite = engine::Assets::LoadNow<Sprite>("hud/hand_patting");
    look.sortingOrder = 5;  // before the dogs
    look.Object().SetLocalScale(0.75f);
    look.Object().SetLocalAngle(150);  // it reaches down from the player's side
    look.Object().SetLocalPosition({0.22f, 0.32f, 0});
    auto& hand = object.Add<PlayerHand>();
    hand.animator = &object.Add<engine::Animator>(HandClips());
}

void AddDetector(SceneObject& yard)
{
    SceneObject& object = yard.AddChild("TopDogDetector");
    // Switched off until the fields are filled, so that whatever it does on activation finds its
    // areas and ray settings in place.
    object.SetActive(false);
    object.SetLocalPosition({0, 8});
    auto& detector = object.Add<TopDogDetector>();
    detector.resolution = 25;
    detector.width = 9.4f;
    detector.rayLength = 12;
    // The areas are children of the yard and not of the detector, whose height of 8 would
    // otherwise shift them.
    detector.bucketArea = &AddArea(yard, "BucketArea", kBucketArea, 0.5f);
    detector.dropArea = &AddArea(yard, "DropArea", kDropArea, 0.5f);
    detector.playableArea = &AddArea(yard, "PlayableArea", kPlayableArea, 1);
    object.SetActive(true);
}

void AddMerges(SceneObject& yard)
{
    auto& merges = yard.AddChild("Merges").Add<MergeManager>();
    merges.mergeDogsSFX = dynamic_cast<Sonwick::AudioPicker*>(Sonwick::AudioPlayHelper::Find("sfx_merge_picker"));
    merges.mergeFriendlyDogsSFX = Sonwick::AudioPlayHelper::Find("sfx_merge_2_random");
    merges.mergeExtraGoodDogsSFX = Sonwick::AudioPlayHelper::Find("sfx_merge_3_random");
    merges.mergeShowDogsSFX = Sonwick::AudioPlayHelper::Find("sfx_merge_4_random");
    merges.mergeDigDogsSFX = Sonwick::AudioPlayHelper::Find("sfx_merge_5_random");
}

}  // namespace

void AddYard(Scene& scene)
{
    SceneObject& yard = scene.Create("Yard");
    // So deep that whoever is pressed in comes out where he went in.
    constexpr float kDepth = 50;
    // The top of the floor is at kFloor: it starts at -52.9 and is 50 high. The walls likewise
    // touch the yard with their inner edges, at -4.9 and 4.9, and reach from -52.9 to 47.1.
    AddBlock(yard, "Floor", "YardFloor", {-kDepth, kFloor - kDepth, 2 * kDepth, kDepth});
    // Smooth, or dogs hang on them.
    constexpr engine::PhysicsMaterial kWall{.friction = 0.02f};
    AddBlock(yard, "LeftWall", "YardWalls", {-kSide - kDepth, kFloor - kDepth, kDepth, 2 * kDepth}).SetMaterial(kWall);
    AddBlock(yard, "RightWall", "YardWalls", {kSide, kFloor - kDepth, kDepth, 2 * kDepth}).SetMaterial(kWall);
    AddOverflowZone(yard);
    AddDropLine(yard);
    AddHand(yard);
    AddDetector(yard);
    AddMerges(yard);
    scene.Create("Dogs").Add<DogSpawner>();
}

}  // namespace Scrumble
