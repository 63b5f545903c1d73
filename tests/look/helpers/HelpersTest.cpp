/*
 * Tries out small scene helpers one by one, each in a world of its own. Most tests build a few
 * objects, set up one component and read back positions or which objects are active. Components
 * that act on being enabled are set up on an inactive object, and those that act over time get a
 * number of frames first. GroupByProximity also uses a static target, which its test has to clear
 * again.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Rigidbody.h"
#include "look/helpers/AttractVolume.h"
#include "look/helpers/ChildActivator.h"
#include "look/helpers/ContentSizeHorizontalGroup.h"
#include "look/helpers/GroupByProximity.h"
#include "look/helpers/PrefabAlternator.h"
#include "look/helpers/RadialVacuum.h"
#include "look/helpers/SceneHelpers.h"
#include "look/helpers/Spawns.h"
#include "look/helpers/TransformLock.h"

using namespace Tamsel;
using engine::SceneObject;
using engine::Vector3;

TEST(ChildActivator, ShowsOneChildAtATime)
{
    engine::Runtime runtime({.draws = false});
    SceneObject& parent = runtime.world.Create("parent");
    for (int i = 0; i < 4; ++i)
        parent.AddChild("child");
    auto& children = parent.Add<ChildActivator>();
    // One digit for each child, so a failure shows the whole row and not just one child.
    const auto shown = [&] {
        std::string all;
        for (int i = 0; i < 4; ++i)
            all += parent.Child(i).IsActive() ? '1' : '0';
        return all;
    };
    EXPECT_EQ(shown(), "1000");
    // Going back from the first child wraps round to the last, and going on from there leads to
    // the first.
    children.ActivatePreviousChild();
    EXPECT_EQ(shown(), "0001");
    children.ActivateNextChild();
    EXPECT_EQ(shown(), "1000");
    // An index of -1 hides them all, while the active index still reads as 0.
    children.SetChildActive(-1);
    EXPECT_EQ(shown(), "0000");
    EXPECT_EQ(children.GetActiveChildIndex(), 0);
}

TEST(TransformLock, KeepsTheHeightAboveAMovingParent)
{
    engine::Runtime runtime({.draws = false});
    SceneObject& parent = runtime.world.Create("parent");
    SceneObject& child = parent.AddChild("child");
    child.SetPosition({1, 2, 0});
    auto& lock = child.Add<TransformLock>();
    lock.lockPosition.lockInSpace = LockSpace::OffsetFromParent;
    // Just the height is locked, so the child keeps the 7 it is given in x.
    lock.lockPosition.lockY = true;
    lock.lockRotation = {.lockInSpace = LockSpace::Fixed,
                         .lockX = true,
                         .lockY = true,
                         .lockZ = true,
                         .lockW = true,
                         .fixedRotationValue = {0, 0, 90}};
    // Takes the offset from where things are now, 2 above the parent, so it must follow the
    // placing and come before the moves.
    lock.SetLock();
    parent.SetPosition({0, 3, 0});
    child.SetPosition({7, 9, 0});
    child.SetAngle(12);
    runtime.Frame(0.02);
    // The parent is at 3 and the offset is 2, so the height goes from 9 back to 5.
    EXPECT_EQ(child.Position(), Vector3(7, 5, 0));
    EXPECT_NEAR(child.Angle(), 90, 0.01f);
}

TEST(PrefabAlternator, ShowsOneVariantAfterAnother)
{
    engine::Runtime runtime({.draws = false});
    SceneObject& object = runtime.world.Create("object");
    // The variant changes when the object is enabled, so it stays off until they are listed.
    object.SetActive(false);
    auto& variants = object.Add<PrefabAlternatorChild>();
    variants.Action = PrefabAlternatorChild::AlternateAction::Cycle;
    for (int i = 0; i < 3; ++i)
        variants.Variants.emplace_back(&object.AddChild("variant"));
    // With three variants the fourth turn begins again at 0.
    for (const int expected : {0, 1, 2, 0}) {
        object.SetActive(true);
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(object.Child(i).IsActive(), i == expected);
        object.SetActive(false);
    }
}

TEST(RadialVacuum, PullsWhatBearsTheTag)
{
    engine::Runtime runtime({.draws = false});
    SceneObject& center = runtime.world.Create("center");
    // A trigger finds bodies inside it without pushing them away.
    center.Add<engine::CircleCollider>(4.0f).SetTrigger(true);
    auto& vacuum = center.Add<RadialVacuum>();
    vacuum.VacuumTarget = RadialVacuum::VacuumSetting::Others;
    vacuum.vacuumTransform = &center;
    vacuum.targetTags = {"Dust"};
    const auto add = [&](const char* tag, float y) -> SceneObject& {
        SceneObject& object = runtime.world.Create("object");
        object.tag = tag;
        object.SetPosition({2, y, 0});
        // Without gravity the vacuum is the one thing that could move them.
        object.Add<engine::Rigidbody>().SetGravityScale(0);
        object.Add<engine::CircleCollider>(0.2f);
        return object;
    };
    // Both lie inside the radius of 4, at about 2 and 2.24 from the center, so the tag alone makes
    // the difference.
    const SceneObject &dust = add("Dust", 0), &stone = add("Stone", 1);
    for (int i = 0; i < 20; ++i)
        runtime.Frame(0.02);
    EXPECT_LT(dust.Position().x, 1.9f);
    EXPECT_FLOAT_EQ(stone.Position().x, 2);
}

TEST(AttractVolume, PullsBodiesThatCameInside)
{
    engine::Runtime runtime({.draws = false});
    SceneObject& center = runtime.world.Create("center");
    auto& area = center.Add<engine::SpaceCollider>();
    area.shape = engine::SpaceCollider::Shape::Capsule;
    area.radius = 4;
    area.height = 8;
    area.isTrigger = true;
    auto& volume = center.Add<AttractVolume>();
    volume.attractTransform = &center;
    volume.targetTags = {"Dust"};
    const auto add = [&](Vector3 place) -> SceneObject& {
        SceneObject& object = runtime.world.Create("dust");
        object.tag = "Dust";
        object.SetPosition(place);
        object.Add<engine::SpaceBody>();
        object.Add<engine::SpaceCollider>();
        return object;
    };
    // Both bear the tag; one lies within the radius of 4 and the other far outside.
    const SceneObject &near = add({0, 0, 2}), &far = add({0, 0, 9});
    for (int i = 0; i < 20; ++i)
        runtime.Frame(0.02);
    EXPECT_LT(near.Position().z, 1.9f);
    EXPECT_EQ(far.Position().z, 9);
}

TEST(GroupByProximity, GathersNeighboursAndKeepsTheOthers)
{
    engine::Runtime runtime({.draws = false});
    SceneObject& parent = runtime.world.Create("parent");
    // The first two are near enough to form a group, centred on 3. The last finds no partner left
    // and stays directly under the parent.
    for (const float x : {0.0f, 6.0f, 12.0f})
        parent.AddChild("tree").SetPosition({x, 0, 0});
    auto& groups = parent.Add<GroupByProximity>();
    groups.GroupChildrenByProximity();
    ASSERT_EQ(groups.Groups.size(), 1u);
    EXPECT_EQ(groups.Groups[0]->Name(), "Group_0 - (3.00, 0.00, 0.00)");
    EXPECT_EQ(groups.Groups[0]->ChildCount(), 2);

    groups.Enable();
    GroupByProximity::Target = &runtime.world.Create("player");
    const auto isShown = [&] {
        // Half a second, so the groups need not check the distance in every frame.
        for (int i = 0; i < 25; ++i)
            runtime.Frame(0.02);
        return groups.Groups[0]->IsActive();
    };
    EXPECT_TRUE(isShown());
    GroupByProximity::Target->SetPosition({50, 0, 0});
    EXPECT_FALSE(isShown());
    // The target is static and belongs to this test's world, so it must not be left for later
    // tests.
    GroupByProximity::Target = nullptr;

    // At a distance of 1 no two trees belong together. The old group is dissolved and its trees
    // return, which makes three children again.
    groups.GroupChildrenByProximity(1, "Group_");
    EXPECT_TRUE(groups.Groups.empty());
    EXPECT_EQ(parent.ChildCount(), 3);
}

TEST(ContentSizeHorizontalGroup, MeasuresWithoutArranging)
{
    engine::Runtime runtime({.draws = false});
    SceneObject& row = runtime.world.Create("row");
    row.MakeRect();
    auto& group = row.Add<ContentSizeHorizontalGroup>();
    group.spacing = 5;
    group.padding = {.left = 2, .right = 3, .top = 1, .bottom = 1};
    for (const float width : {10.0f, 20.0f, 30.0f}) {
        SceneObject& child = row.AddChild("child");
        child.MakeRect();
        child.Add<engine::LayoutElement>().preferred = {width, width / 2};
    }
    // Widths 10 + 20 + 30, two gaps of 5 and padding of 2 + 3 give 75.
    EXPECT_EQ(group.Wish(0).preferred, 75);
    // Across the row the tallest child counts, not the sum: 15 plus padding of 1 + 1.
    EXPECT_EQ(group.Wish(1).preferred, 17);
}
