/*
 * Checks how the camera and the interface adapt to the shape of the window, and how the camera
 * measures a swipe. The tests change global state, the window size and the settings instance; the
 * fixture sets the size anew for each test.
 */
#include <cmath>

#include "InterfaceTest.h"
#include "engine/objects/RectTransform.h"
#include "game/common/Settings.h"
#include "game/interface/CameraScaleByLandscape.h"
#include "game/interface/ScrumbleCamera.h"

namespace Scrumble {

using Cameras = InterfaceTest;

TEST_F(Cameras, TheYardFitsEveryScreen)
{
    struct Case {
        int width, height;
        float size;
    };
    // The shapes 1.78 and 2.22 share the size 5.53; the narrower ones, 1.6, 1.33 and 1.125, need
    // more and more, up to about 8.79.
    const ScrumbleCamera* camera = runtime.world.Find<ScrumbleCamera>();
    for (const Case& screen : {Case{1920, 1080, 5.53f},
                               {2400, 1080, 5.53f},
                               {1280, 800, 6.152f},
                               {1024, 768, 7.401f},
                               {1152, 1024, 9.8434f / 1.12f}}) {
        engine::Screen::SetSize(screen.width, screen.height);
        Frame();
        EXPECT_NEAR(camera->OrthoSize(), screen.size, 0.001f) << screen.width << " x " << screen.height;
    }
}

TEST_F(Cameras, InterfaceStaysInTheMiddleOfWideScreens)
{
    SceneObject& root = runtime.world.Create("parent");
    root.MakeRect().SetSizeDelta({3000, 1500});
    engine::RectTransform& rect = root.AddChild("area").MakeRect();
    rect.SetSize({2500, 900});
    // One state serves both windows: the wide one cuts the width from 2500 to 1920 and keeps the
    // height of 900, the narrow one makes the area fill its parent's 3000 x 1500.
    CameraScaleByLandscape state;
    engine::Screen::SetSize(2400, 1080);
    state.ApplyTo(&rect);
    EXPECT_EQ(rect.Size(), Vector2(1920, 900));
    engine::Screen::SetSize(1024, 768);
    state.ApplyTo(&rect);
    EXPECT_EQ(rect.Size(), Vector2(3000, 1500));
}

TEST_F(Cameras, AThrowKnowsOnlyItsOwnGesture)
{
    SettingsAsset settings;
    Settings::SetInstance(&settings);
    const ScrumbleCamera* camera = runtime.world.Find<ScrumbleCamera>();
    // The velocity is read before the finger lifts. The zero check after Down proves that nothing
    // is left of an earlier swipe.
    const auto swipe = [&](Vector2 from, Vector2 by) {
        Down(from);
        EXPECT_EQ(camera->MouseVelocity(), Vector3());
        for (int i = 1; i <= 6; ++i)
            Move(from + by * float(i));
        const Vector3 velocity = camera->MouseVelocity();
        Up(from + by * 6);
        return velocity;
    };
    // World units per canvas unit: the view is 2 * 5.53 = 11.06 high on 1080 units. One unit per
    // frame is 60 a second, so about 0.614.
    const float unit = 11.06f / 1080;
    // 1 canvas unit in each frame, which is slower than the limit
    const Vector3 slow = swipe({500, 500}, {1, -1});
    EXPECT_NEAR(slow.x, 60 * unit, 0.01f);
    EXPECT_NEAR(slow.y, 60 * unit * 0.35f, 0.01f) << "the vertical part counts less";
    // 60 units per frame would be about 36.9, so this one is cut to a length of 1.
    EXPECT_NEAR(swipe({500, 500}, {60, 0}).Length(), 1, 0.001f);
    Frame(30);
    EXPECT_NEAR(swipe({500, 500}, {-1, 0}).x, -60 * unit, 0.01f);
    // The asset is a local of this test, so the instance must not point to it any longer.
    Settings::SetInstance(nullptr);
}

}  // namespace Scrumble
