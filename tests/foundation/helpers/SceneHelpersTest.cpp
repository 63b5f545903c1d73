/*
 * Checks the helpers for rectangles and for objects in a scene. The rectangle tests are plain
 * arithmetic. The others use a fixture that fixes the size of the screen and owns a world, in
 * which At creates the objects that a test then equips with components. Canvas and camera results
 * are in pixels, so they rest on that screen size.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/interface/Canvas.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/view/Screen.h"
#include "foundation/helpers/ListExtensions.h"
#include "foundation/helpers/ObjectExtensions.h"
#include "foundation/helpers/RectExtensions.h"
#include "foundation/helpers/TransformExtensions.h"
#include "foundation/helpers/UIExtensions.h"
#include "foundation/input/InputExtensions.h"

namespace {

using namespace Tamsel;
using engine::Rect;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
using testing::ElementsAre;

TEST(Rectangles, AreCut)
{
    Rect rest;
    // A negative amount is cut from the far side: the 2 at the right come back and the 8 before
    // them are the rest.
    EXPECT_EQ(RectExtensions::SnipRectH({0, 0, 10, 4}, -2, &rest), (Rect{8, 0, 2, 4}));
    EXPECT_EQ(rest, (Rect{0, 0, 8, 4}));
    EXPECT_EQ(RectExtensions::SnipRectV({1, 2, 10, 4}, 1, &rest), (Rect{1, 2, 10, 1}));
    EXPECT_EQ(rest, (Rect{1, 3, 10, 3}));
    // An amount of 0 gives back the whole rectangle, and the rest may be left out.
    EXPECT_EQ(RectExtensions::SnipRectH({0, 0, 10, 4}, 0), (Rect{0, 0, 10, 4}));
    // The arguments are the number of parts, the first one and how many to join: 12 / 3 = 4 high,
    // so parts 1 and 2 start at 4 and are 8 high.
    EXPECT_EQ(RectExtensions::SplitRectV({0, 0, 10, 12}, 3, 1, 2), (Rect{0, 4, 10, 8}));
    EXPECT_EQ(RectExtensions::SplitRectH({0, 0, 12, 10}, 4, 3, 1), (Rect{9, 0, 3, 10}));
}

TEST(Rectangles, FindPoints)
{
    struct Case {
        Rect box;
        Vector2 point, edge, clamped;
    };
    // The two results differ only for points inside, which clamping leaves alone. In the middle
    // all sides are equally near and the left one wins; (3, 3.5) is 0.5 from the top and 1 from
    // the right, so it goes to the top. A rectangle without size gives its own corner.
    const Case cases[] = {
        {{0, 0, 4, 4}, {-3, 1}, {0, 1}, {0, 1}},      {{0, 0, 4, 4}, {2, 2}, {0, 2}, {2, 2}},
        {{0, 0, 4, 4}, {3, 3.5f}, {3, 4}, {3, 3.5f}}, {{0, 0, 4, 4}, {9, 9}, {4, 4}, {4, 4}},
        {{1, 2, 0, 0}, {5, 5}, {1, 2}, {1, 2}},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(RectExtensions::ClosestEdgePoint(c.box, c.point), c.edge);
        EXPECT_EQ(RectExtensions::Clamp(c.point, c.box), c.clamped);
    }

    float distance = 0;
    const Vector2 corner[] = {{100, 100}};
    // The corner already taken pushes the result to the opposite one, 20 and 10 away, hence the
    // root of 400 + 100.
    EXPECT_EQ(RectExtensions::FindSeparatedPoint({100, 100, 20, 10}, corner, distance), (Vector2{120, 110}));
    EXPECT_FLOAT_EQ(distance, std::sqrt(500.0f));
    // With no points to keep away from, the middle is taken.
    EXPECT_EQ(RectExtensions::FindSeparatedPoint({0, 0, 20, 10}, {}, distance, 10, 8), (Vector2{10, 5}));
}

class SceneHelpers : public testing::Test {
protected:
    // The screen is global, so each test sets it anew before it builds its scene.
    SceneHelpers() { engine::Screen::SetSize(1920, 1080); }
    // The world owns the object, so the reference is good only while the fixture lives.
    SceneObject& At(Vector3 place, const char* name = "object")
    {
        SceneObject& object = world.Create(name);
        object.SetPosition(place);
        return object;
    }
    engine::World world;
};

TEST_F(SceneHelpers, MeasureElements)
{
    SceneObject& mask = At({0, 0});
    mask.MakeRect().SetSize({100, 50});
    SceneObject& entry = mask.AddChild("entry");
    entry.MakeRect().SetSize({20, 20});
    EXPECT_TRUE(RectExtensions::IsFullyContained(*entry.Rect(), *mask.Rect()));
    EXPECT_EQ(RectExtensions::GetWorldRect(*entry.Rect()), (Rect{-10, -10, 20, 20}));
    // The world rectangle is the upright box around the turned element. At 45 degrees its side is
    // the diagonal of the 20 wide square, about 28.3, around the same middle.
    entry.SetAngle(45);
    const Rect turned = RectExtensions::GetWorldRect(*entry.Rect());
    EXPECT_NEAR(turned.width, 20 * std::sqrt(2.0f), 1e-3f);
    EXPECT_NEAR(turned.Center().x, 0, 1e-3f);
    // The mask ends at x = 50, and the element reaches beyond it on its right.
    entry.SetPosition({45, 0});
    EXPECT_FALSE(RectExtensions::IsFullyContained(*entry.Rect(), *mask.Rect()));

    // The direction is first divided by its larger part, which makes (1, 0.5), and then multiplied
    // by half the size, 50 and 25. A ray at the true angle would meet the edge at y = 25 instead.
    // A zero direction gives the middle without dividing.
    EXPECT_EQ(TransformExtensions::GetPointOnRectEdge(*mask.Rect(), {2, 1}), (Vector3{50, 12.5f}));
    EXPECT_EQ(TransformExtensions::GetPointOnRectEdge(*mask.Rect(), {}), Vector3());
}

TEST_F(SceneHelpers, TurnPlacesIntoThoseOfACanvas)
{
    At({0, 0, -10}).Add<engine::Camera>();
    engine::Canvas& canvas = At({0, 0}).Add<engine::Canvas>();
    canvas.space = engine::Canvas::Space::Camera;
    canvas.Fit();
    // Canvas places are counted from the middle of the screen, so its corner at (1920, 1080) is
    // (960, 540).
    EXPECT_EQ(UIExtensions::ScreenToCanvasPosition(canvas, {960, 540}), Vector3());
    const Vector3 corner = UIExtensions::ScreenToCanvasPosition(canvas, {1920, 1080});
    EXPECT_NEAR(corner.x, 960, 0.5f);
    EXPECT_NEAR(corner.y, 540, 0.5f);
    // The pixel 1440 lies 480 right of the middle, and the way through the world and back has to
    // keep that.
    const Vector3 world = engine::Camera::Main()->ScreenToWorld({1440, 540});
    EXPECT_NEAR(UIExtensions::WorldToCanvasPosition(canvas, world).x, 480, 0.5f);
}

TEST_F(SceneHelpers, FollowAPath)
{
    // The missing point is skipped and the path runs on from 1 to 3. The share is one of the whole
    // length: a quarter of 3 is 0.75, where equal time for both pieces would give 0.5. Shares
    // outside 0 to 1 stop at the ends.
    std::vector<engine::Ref<SceneObject>> points{&At({0, 0}), &At({1, 0}), nullptr, &At({3, 0})};
    for (const auto& [t, x] : std::map<float, float>{{-1, 0}, {0, 0}, {0.25f, 0.75f}, {0.5f, 1.5f}, {1, 3}, {2, 3}})
        EXPECT_NEAR(TransformExtensions::PositionOnPath(points, t).x, x, 1e-5f) << t;
    EXPECT_EQ(TransformExtensions::PositionOnPath({}, 0.5f), Vector3());
    EXPECT_EQ(TransformExtensions::PositionOnPath(std::span(points).last(1), 0.5f), (Vector3{3, 0}));
}

struct Bone : engine::Component {};
// Stands in for a bone that sits on another object. It doesn't own the bone.
struct BoneHolder : engine::Component, IRef<Bone> {
    explicit BoneHolder(Bone* bone) : bone(bone) {}
    Bone* Value() const override { return bone; }
    Bone* bone;
};

TEST_F(SceneHelpers, FindComponentsAndWhatStandsInForThem)
{
    SceneObject& parent = At({0, 0});
    SceneObject& near = parent.AddChild("near");
    Bone& far = At({5, 0}).Add<Bone>();
    near.Add<BoneHolder>(&far);
    // The parent has no bone in or below it, so the one named by the holder is taken, although it
    // lies outside.
    EXPECT_EQ(ObjectExtensions::GetComponentRef<Bone>(parent), &far);
    EXPECT_EQ(ObjectExtensions::GetComponentRef<engine::Canvas>(parent), nullptr);

    Bone& own = near.AddChild("deep").Add<Bone>();
    // A real component comes before one that is only referred to, even when it sits deeper.
    EXPECT_EQ(ObjectExtensions::GetComponentRef<Bone>(parent), &own);
    EXPECT_THAT(ObjectExtensions::GetComponentRefs<Bone>(parent), ElementsAre(&own, &far));
    // Without the flag only direct children are searched. With it the deeper bone is found, but
    // the holder isn't followed, so the far one doesn't count.
    EXPECT_TRUE(ObjectExtensions::GetChildComponents<Bone>(parent).empty());
    EXPECT_EQ(ObjectExtensions::GetChildComponents<Bone>(parent, true).size(), 1u);
    EXPECT_EQ(ListExtensions::Closest(std::vector<Bone*>{&far, &own}, {1, 0}), &own);

    engine::CanvasGroup& group = parent.Add<engine::CanvasGroup>();
    // Without the second argument the group is switched off.
    ObjectExtensions::EnableGroup(group);
    EXPECT_EQ(group.alpha, 0);
    EXPECT_FALSE(group.blocksTouches || group.interactable);
    ObjectExtensions::EnableGroup(group, true);
    EXPECT_TRUE(group.alpha == 1 && group.blocksTouches && group.interactable);
}

TEST_F(SceneHelpers, SendAGamepadToTheNextElement)
{
    const engine::Camera& camera = At({0, 0, -10}).Add<engine::Camera>();
    const Vector2 origin = camera.WorldToScreen({0, 0});
    const auto add = [&](Vector3 place) { return &At(place).Add<engine::Selectable>(); };
    const auto find = [&](Vector2 direction, float range = std::numeric_limits<float>::infinity()) {
        return InputExtensions::FindClosestSelectable(origin, direction, camera, 60, range);
    };
    // This one lies exactly at the starting point, so it has no direction and must not be chosen.
    add({0, 0});
    auto* right = add({2, 0});
    auto* aside = add({1, 1.8f});
    auto* farther = add({4, 0});
    EXPECT_EQ(find({1, 0}), right);
    // Only the direction matters, not its length. Seen from straight up, the one aside is about 29
    // degrees off; seen from the right it is about 61.
    EXPECT_EQ(find({0, 5}), aside);
    EXPECT_EQ(find({-1, 0}), nullptr);
    // The range is measured on the screen, and 10 pixels don't reach the nearest element.
    EXPECT_EQ(find({1, 0}, 10), nullptr);
    right->SetInteractable(false);
    EXPECT_EQ(find({1, 0}), farther);
    farther->navigation = engine::Selectable::Navigation::None;
    EXPECT_EQ(find({1, 0}), nullptr) << "the one aside is more than 60 degrees off";

    farther->neighbours[std::size_t(engine::MoveDirection::Right)] = right;
    // A neighbour set by hand is returned as it is, although it can't be used at the moment. The
    // same direction pushed only halfway finds nothing.
    EXPECT_EQ(UIExtensions::FindSelectable(*farther, {1, 0.3f}), right);
    EXPECT_EQ(UIExtensions::FindSelectable(*farther, {0.5f, 0}), nullptr);
    EXPECT_EQ(UIExtensions::FindSelectable(*farther, {-0.7f, 0.7f}), nullptr);
}

}  // namespace
