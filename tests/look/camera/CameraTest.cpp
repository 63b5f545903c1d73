/*
 * Checks camera shakes, following, anchoring to the picture, and the comparison of refresh rates.
 * Shakes change the camera's shake and shakeAngle but not the position of its object, so the tests
 * can watch both apart. Following goes through Eye, which stores what it is told without
 * smoothing, so that what UpdateCamera decides can be read at once. Frames and manager updates are
 * stepped by hand.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "look/camera/CameraBehaviours.h"
#include "look/camera/CameraShake.h"
#include "look/camera/Resolution.h"
#include "look/effects/EffectManager.h"
#include "look/effects/EffectTrigger.h"

using namespace Tamsel;
using engine::Vector2;
using engine::Vector3;

namespace {

/// Looks wherever it is told at once.
struct Eye final : engine::Component, ICamera {
    engine::Camera* Camera() const override { return Object().Get<engine::Camera>(); }
    Vector3 TrackingPosition() const override { return Object().Position(); }
    void SetTrackingPosition(Vector3 position) override { Object().SetPosition(position); }
    Vector3 Velocity() const override { return velocity; }
    void SetVelocity(Vector3 value) override { velocity = value; }
    engine::Rect Rect() const override { return {0, 0, 1, 1}; }
    Vector3 velocity;
};

// The goal is followed in the plane; its depth is dropped.
struct Follow final : CameraTrackingData<engine::SceneObject> {
    using CameraTrackingData::CameraTrackingData;
    Vector2 Position() const override { return trackingObject->Position().XY(); }
};

struct CameraTest : testing::Test {
    CameraTest() { engine::Screen::SetSize(1920, 1080); }
    engine::Runtime runtime{{.draws = false}};
    engine::Camera& camera = runtime.world.Create("camera").Add<engine::Camera>();
    Eye& eye = camera.Object().Add<Eye>();
};

}  // namespace

TEST_F(CameraTest, ShakesComeToRestWhereTheyBegan)
{
    EffectManager manager(nullptr);
    EffectTrigger trigger;
    trigger.SetData(Vector3{1, 0, 0}, "direction");
    CameraKick kick;
    // Has strength in position alone, which is why this case expects no turning.
    kick.strength.position = {0.5f, 0.5f, 0};
    Presets presets(*CameraShaker::Main());
    // The cases run one after another on the same camera, so one that left a rest behind would
    // also spoil the next.
    const struct {
        const char* name;
        std::function<void()> start;
        float seconds;  // at most
        // Whether the angle moves as well as the position.
        bool turns;
    } cases[] = {
        {"bounce", [&] { CameraBounce().ApplyEffect(&trigger, &manager); }, 0.3f, true},
        {"kick", [&] { kick.ApplyEffect(&trigger, &manager); }, 0.3f, false},
        {"short", [&] { presets.ShortShake2D(); }, 0.3f, true},
        {"knockback",
         [&] {
             presets.Knockback({2, 1});
         },
         0.3f, false},
        {"explosion", [&] { presets.Explosion2D(); }, 0.7f, true},
        {"explosion in depth", [&] { presets.Explosion3D(); }, 0.9f, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        c.start();
        float farthest = 0, mostTurned = 0;
        // The limit is also the deadline: at 0.3 a shake has about 30 frames to start, fade and be
        // gone.
        for (float seconds = 0; seconds < c.seconds; seconds += 0.01f) {
            runtime.Frame(0.01);
            manager.Update();
            farthest = std::max(farthest, camera.shake.Length());
            mostTurned = std::max(mostTurned, std::abs(camera.shakeAngle));
        }
        // Without this a shake that never started would pass, as the camera is at rest in that
        // case too.
        EXPECT_TRUE(farthest > 0.001f || mostTurned > 0.001f);
        EXPECT_EQ(mostTurned > 0, c.turns);
        // Compared exactly, since a small leftover would add up over many shakes.
        EXPECT_EQ(camera.shake, Vector3());
        EXPECT_EQ(camera.shakeAngle, 0);
        EXPECT_TRUE(manager.Active().empty());
        EXPECT_EQ(camera.Object().Position(), Vector3()) << "only the picture moves";
    }
}

TEST_F(CameraTest, ShakesEndWithIt)
{
    EffectManager manager(nullptr);
    CameraBounce().ApplyEffect(nullptr, &manager);
    runtime.Frame(0.01);
    // The first bounce loses its camera while running and the second starts when there is none.
    // One update has to clear both away.
    camera.Object().DestroyNow();
    CameraBounce().ApplyEffect(nullptr, &manager);
    manager.Update();
    EXPECT_TRUE(manager.Active().empty());
}

TEST_F(CameraTest, FollowsWhatIsFarEnoughAway)
{
    engine::SceneObject& goal = runtime.world.Create("goal");
    goal.SetPosition({1, 0, 0});
    // The goal is ignored up to a distance of 2: at 1 the eye stays at the origin, at 5 it sets
    // off.
    Follow follow(&goal, 2);
    follow.trackingSpeed = std::make_shared<Float::MultiplyValue>();  // 0: at once
    runtime.Frame(0.02);
    follow.UpdateCamera(eye);
    EXPECT_EQ(eye.TrackingPosition(), Vector3());
    goal.SetPosition({5, 0, 0});
    follow.UpdateCamera(eye);
    // No frame runs between the two updates, so the step does not have to wait for new frame time.
    EXPECT_GT(eye.TrackingPosition().x, 1);

    auto& anchor = runtime.world.Create("sign").Add<AnchorToCameraPoint>();
    anchor.AttachToCamera(SerInt<ICamera>(&eye));
    // Middle of the picture across, and its upper edge.
    anchor.anchorPoint = {0.5f, 1};
    runtime.Frame(0.02);
    EXPECT_NEAR(anchor.Object().Position().x, eye.TrackingPosition().x, 0.001f);
    // The eye is still at height 0, so the upper edge lies orthographicSize above it, which is
    // half the height of the picture.
    EXPECT_NEAR(anchor.Object().Position().y, camera.orthographicSize, 0.001f);
}

TEST(RefreshRate, ComparesFractions)
{
    // Equal as fractions: 60000 * 2002 and 120000 * 1001 both give 120120000.
    EXPECT_EQ((RefreshRate{60000, 1001}), (RefreshRate{120000, 2002}));
    EXPECT_LT((RefreshRate{60000, 1001}), (RefreshRate{60, 1}));
    // A denominator of 0 counts as endless, above the largest finite rate here and equal to
    // another such rate whatever stands on top.
    EXPECT_GT((RefreshRate{1, 0}), (RefreshRate{4000000000u, 1}));
    EXPECT_EQ((RefreshRate{1, 0}), (RefreshRate{7, 0}));
    EXPECT_EQ((Resolution{1920, 1080, {60, 1}}).ToString(), "1920 x 1080 @ 60Hz");
}
