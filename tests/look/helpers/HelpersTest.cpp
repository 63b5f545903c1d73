#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Rigidbody.h"
#include "look/helpers/ChildActivator.h"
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
    const auto shown = [&] {
        std::string all;
        for (int i = 0; i < 4; ++i)
            all += parent.Child(i).IsActive() ? '1' : '0';
        return all;
    };
    EXPECT_EQ(shown(), "1000");
    children.ActivatePreviousChild();
    EXPECT_EQ(shown(), "0001");
    children.ActivateNextChild();
    EXPECT_EQ(shown(), "1000");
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
    lock.lockPosition.lockY = true;
    lock.lockRotation = {.lockInSpace = LockSpace::Fixed,
                         .lockX = true,
                         .lockY = true,
                         .lockZ = true,
                         .lockW = true,
                         .fixedRotationValue = {0, 0, 90}};
    lock.SetLock();
    parent.SetPosition({0, 3, 0});
    child.SetPosition({7, 9, 0});
    child.SetAngle(12);
    runtime.Frame(0.02);
    EXPECT_EQ(child.Position(), Vector3(7, 5, 0));
    EXPECT_NEAR(child.Angle(), 90, 0.01f);
}

TEST(PrefabAlternator, ShowsOneVariantAfterAnother)
{
    engine::Runtime runtime({.draws = false});
    SceneObject& object = runtime.world.Create("object");
    object.SetActive(false);
    auto& variants = object.Add<PrefabAlternatorChild>();
    variants.Action = PrefabAlternatorChild::AlternateAction::Cycle;
    for (int i = 0; i < 3; ++i)
        variants.Variants.emplace_back(&object.AddChild("variant"));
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
    center.Add<engine::CircleCollider>(4.0f).SetTrigger(true);
    auto& vacuum = center.Add<RadialVacuum>();
    vacuum.VacuumTarget = RadialVacuum::VacuumSetting::Others;
    vacuum.vacuumTransform = &center;
    vacuum.targetTags = {"Dust"};
    const auto add = [&](const char* tag, float y) -> SceneObject& {
        SceneObject& object = runtime.world.Create("object");
        object.tag = tag;
        object.SetPosition({2, y, 0});
        object.Add<engine::Rigidbody>().SetGravityScale(0);
        object.Add<engine::CircleCollider>(0.2f);
        return object;
    };
    const SceneObject &dust = add("Dust", 0), &stone = add("Stone", 1);
    for (int i = 0; i < 20; ++i)
        runtime.Frame(0.02);
    EXPECT_LT(dust.Position().x, 1.9f);
    EXPECT_FLOAT_EQ(stone.Position().x, 2);
}
