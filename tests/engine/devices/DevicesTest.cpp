/*
 * Pushes input events into `Devices` and checks what a game sees of them frame by frame. Events
 * wait in a queue until `Update`, which turns them into the state of one frame and calls the
 * listeners, so the tests push first, update, and then ask. The helper `Fingers` updates by
 * itself, which makes each call to it a new frame. The last test goes one level further down and
 * has SDL events translated by a real window.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/app/Window.h"
#include "engine/devices/Devices.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

/// What a game would see of the fingers in this frame: "1:Began 2:Moved".
std::string Fingers(Devices& devices)
{
    // Indexed by the phase, so the names have to stay in the order of that enum.
    constexpr const char* kPhases[] = {"Began", "Moved", "Stationary", "Ended", "Cancelled"};
    devices.Update();
    std::string all;
    for (const Touch& touch : devices.Touches())
        all += (all.empty() ? "" : " ") + std::to_string(touch.id) + ":" + kPhases[int(touch.phase)];
    return all;
}

TEST(Devices, ATouchIsSeenFromItsBeginToItsEnd)
{
    Devices devices;
    devices.Push(InputEvent::Touch(Kind::TouchBegan, 7, {10, 20}));
    EXPECT_EQ(Fingers(devices), "7:Began");
    EXPECT_EQ(Fingers(devices), "7:Stationary");
    devices.Push(InputEvent::Touch(Kind::TouchMoved, 7, {15, 20}));
    // Moves within one frame are merged: from (10, 20) to (30, 22) makes a delta of (20, 2).
    devices.Push(InputEvent::Touch(Kind::TouchMoved, 7, {30, 22}));
    devices.Push(InputEvent::Touch(Kind::TouchBegan, 8, {0, 0}));
    EXPECT_EQ(Fingers(devices), "7:Moved 8:Began");
    EXPECT_EQ(devices.Touches()[0].delta, (Vector2{20, 2}));
    devices.Push(InputEvent::Touch(Kind::TouchEnded, 7, {31, 22}));
    EXPECT_EQ(Fingers(devices), "7:Ended 8:Stationary");
    // An ended touch stays in the list for one more frame, with the place where the finger was
    // lifted.
    EXPECT_EQ(devices.Touches()[0].position, (Vector2{31, 22}));
    EXPECT_EQ(Fingers(devices), "8:Stationary");
}

TEST(Devices, QuickTapsAreNotLost)
{
    Devices devices;
    // Both taps are queued before the first update. A touch shows only one phase per frame, so the
    // four phases are spread over four frames, and the second tap waits for the first to end
    // although it has the same id.
    for (int i = 0; i < 2; ++i) {
        devices.Push(InputEvent::Touch(Kind::TouchBegan, 1, {1, 1}));
        devices.Push(InputEvent::Touch(Kind::TouchMoved, 1, {2, 1}));
        devices.Push(InputEvent::Touch(Kind::TouchEnded, 1, {2, 1}));
    }
    EXPECT_EQ(Fingers(devices), "1:Began");
    EXPECT_EQ(Fingers(devices), "1:Ended");
    EXPECT_EQ(Fingers(devices), "1:Began");
    EXPECT_EQ(Fingers(devices), "1:Ended");
    EXPECT_EQ(Fingers(devices), "");

    // Keys work differently from touches: press and release show in the same frame, and the key no
    // longer counts as held.
    devices.Push(InputEvent::KeyPress(Key::Escape, true));
    devices.Push(InputEvent::KeyPress(Key::Escape, false));
    devices.Update();
    EXPECT_TRUE(devices.Pressed(Key::Escape) && devices.Released(Key::Escape) && !devices.Held(Key::Escape));
    devices.Update();
    EXPECT_FALSE(devices.Pressed(Key::Escape) || devices.Released(Key::Escape));
}

TEST(Devices, AFastFingerIsSeenWhereItCameDown)
{
    Devices devices;
    devices.Push(InputEvent::Touch(Kind::TouchBegan, 1, {10, 20}));
    // The frame of the touch down keeps the place where it began, so a button under it can be hit.
    // The move is put off to the next frame: 90 - 20 = 70.
    devices.Push(InputEvent::Touch(Kind::TouchMoved, 1, {10, 90}));
    EXPECT_EQ(Fingers(devices), "1:Began");
    EXPECT_EQ(devices.Touches()[0].position, (Vector2{10, 20}));
    EXPECT_EQ(Fingers(devices), "1:Moved");
    EXPECT_EQ(devices.Touches()[0].delta, (Vector2{0, 70}));
}

TEST(Devices, TheLeftMouseButtonIsAFinger)
{
    Devices devices;
    // Without a button held, a moving mouse is no touch.
    devices.Push(InputEvent::MouseMove({5, 5}));
    EXPECT_EQ(Fingers(devices), "");
    // The mouse uses the id -1, apart from the ids pushed for real fingers here.
    devices.Push(InputEvent::Mouse(MouseButton::Left, true, {5, 5}));
    EXPECT_EQ(Fingers(devices), "-1:Began");
    devices.Push(InputEvent::MouseMove({9, 5}));
    EXPECT_EQ(Fingers(devices), "-1:Moved");
    devices.Push(InputEvent::Mouse(MouseButton::Left, false, {9, 5}));
    devices.Push(InputEvent::Mouse(MouseButton::Right, true, {9, 5}));
    // Turns of the wheel add up within a frame and are back at zero in the next one.
    devices.Push(InputEvent::Wheel({0, 1}));
    devices.Push(InputEvent::Wheel({0, 1}));
    EXPECT_EQ(Fingers(devices), "-1:Ended");
    EXPECT_TRUE(devices.Pressed(MouseButton::Right));
    EXPECT_EQ(devices.Wheel().y, 2);
    EXPECT_EQ(Fingers(devices), "");
    EXPECT_EQ(devices.Wheel().y, 0);
}

TEST(Devices, LosingTheFocusLetsGo)
{
    Devices devices;
    std::string told;
    devices.onFocusChanged.Add([&](bool gained) { told += gained ? "gained " : "lost "; });
    devices.Push(InputEvent::Touch(Kind::TouchBegan, 1, {1, 1}));
    devices.Push(InputEvent::Mouse(MouseButton::Left, true, {5, 5}));
    devices.Push(InputEvent::KeyPress(Key::A, true));
    devices.Push(InputEvent::Pad(PadButton::South, true));
    devices.Push(InputEvent::Stick(PadAxis::LeftX, 1));
    devices.Update();
    devices.Push(InputEvent::Focus(false));
    // The second report changes nothing, so the listener must hear "lost" only once.
    devices.Push(InputEvent::Focus(false));
    EXPECT_EQ(Fingers(devices), "1:Cancelled -1:Cancelled");
    // The system may not report what is let go while another window has the focus, so everything
    // held is released at once and the stick returns to 0.
    EXPECT_TRUE(devices.Released(Key::A) && devices.Released(MouseButton::Left));
    EXPECT_TRUE(devices.Gamepads()[0].Released(PadButton::South));
    EXPECT_EQ(devices.Gamepads()[0].Axis(PadAxis::LeftX), 0);

    // The finger is still on the glass when the player comes back.
    devices.Push(InputEvent::Focus(true));
    // These belong to touches that were already cancelled, so they are ignored until a new one
    // begins.
    devices.Push(InputEvent::Touch(Kind::TouchMoved, 1, {9, 9}));
    devices.Push(InputEvent::MouseMove({9, 9}));
    devices.Push(InputEvent::Touch(Kind::TouchEnded, 1, {9, 9}));
    EXPECT_EQ(Fingers(devices), "");
    EXPECT_EQ(told, "lost gained ");
}

TEST(Devices, TellWhichDeviceIsInUse)
{
    Devices devices;
    std::string told;
    // The number written is that of the device kind. The 3 in "moved3" is therefore `Gamepad`, not
    // the id 3 of the pad used below.
    devices.onControlMoved.Add([&](DeviceKind device) { told += "moved" + std::to_string(int(device)) + " "; });
    devices.onDeviceChanged.Add([&](DeviceKind, bool added) { told += added ? "added " : "removed "; });
    devices.onButtonPressed.Add([&](DeviceKind, int control) {
        told += "button" + std::to_string(control) + " ";
        devices.Push(InputEvent::Device(DeviceKind::Gamepad, false, 3));  // counts from the next frame
    });
    // One frame, and what the listeners heard in it.
    const auto hear = [&] {
        told.clear();
        devices.Update();
        return told;
    };
    devices.Push(InputEvent::Device(DeviceKind::Gamepad, true, 3));
    EXPECT_EQ(hear(), "added ");
    devices.Push(InputEvent::Stick(PadAxis::LeftY, 0.1f, 3));
    EXPECT_EQ(hear(), "") << "a stick at rest";
    // Two movements of a stick in one frame are reported once.
    devices.Push(InputEvent::Stick(PadAxis::LeftY, 0.2f, 3));
    devices.Push(InputEvent::Stick(PadAxis::LeftY, 0.4f, 3));
    EXPECT_EQ(hear(), "moved3 ");
    // A pressed button also counts as a moved control, and that is told first. Its listener queues
    // the removal during the update, so it shows only at the next `hear`.
    devices.Push(InputEvent::Pad(PadButton::West, true, 3));
    EXPECT_EQ(hear(), "moved3 button2 ");
    EXPECT_EQ(hear(), "removed ");
    EXPECT_TRUE(devices.Gamepads().empty());
}

TEST(Devices, TypingKeepsItsOrder)
{
    Devices devices;
    // Text and backspaces share one list, because two separate ones couldn't tell whether a letter
    // was typed before or after it was deleted. A backspace is an entry without text, and the one
    // with the additional flag counts too.
    devices.Push(InputEvent::Typed("ü"));
    devices.Push(InputEvent::KeyPress(Key::Backspace, true));
    devices.Push(InputEvent::KeyPress(Key::Backspace, true, true));
    devices.Push(InputEvent::Typed("b"));
    devices.Update();
    std::string all;
    for (const Typed& typed : devices.TypedText())
        all += typed.text.empty() ? "<" : typed.text;
    EXPECT_EQ(all, "ü<<b");
    devices.Update();
    EXPECT_TRUE(devices.TypedText().empty());
    // Text that is too long is cut between characters: the "ü" takes two bytes in UTF-8 and is
    // left out whole rather than split.
    EXPECT_STREQ(InputEvent::Typed(std::string(30, 'a') + "ü").text.data(), std::string(30, 'a').c_str());
    // Each key has to be found again by its own name, which also rules out two keys with the same
    // name.
    for (int key = 1; key < int(Key::Count); ++key)
        EXPECT_EQ(KeyByName(NameOf(Key(key))), Key(key));
    EXPECT_EQ(KeyByName("escape"), Key::Escape);
}

TEST(Devices, ACursorCanStandInForTheMouse)
{
    class Cursor final : public PointerSource {
        using PointerSource::PointerSource;
        Vector2 MousePosition() const override { return {42, 0}; }
    };
    Devices devices;
    auto cursor = std::make_shared<Cursor>(devices);
    devices.SetPointer(cursor);
    EXPECT_EQ(devices.Pointer().MousePosition().x, 42);
    // This has to be the last owner. `Devices` must not keep the cursor alive, and falls back to
    // the mouse once it is gone.
    cursor.reset();
    EXPECT_EQ(devices.Pointer().MousePosition().x, 0);
}

TEST(Window, PassesOnWhatTheSystemReports)
{
    const auto window = Window::Open("test", 400, 200);
    ASSERT_TRUE(window);
    Devices devices;
    // Takes away what opening the window has put into the queue, so that the next frame holds only
    // the events pushed below.
    window->Pump(devices);
    devices.Update();

    // The event starts out zeroed, so each caller fills in only the fields it needs. SDL copies it
    // into its queue.
    const auto push = [](auto fill) {
        SDL_Event event{};
        fill(event);
        SDL_PushEvent(&event);
    };
    push([](SDL_Event& e) {
        e.type = SDL_FINGERDOWN;
        e.tfinger.fingerId = 3;
        // SDL gives fingers as fractions of the window, counted from the top, while the engine
        // counts pixels from the bottom: 0.25 * 400 = 100 and 200 - 0.25 * 200 = 150.
        e.tfinger.x = 0.25f;
        e.tfinger.y = 0.25f;
    });
    push([](SDL_Event& e) {
        e.type = SDL_MOUSEBUTTONDOWN;
        e.button.button = SDL_BUTTON_RIGHT;
        // The mouse already comes in pixels, so only the height is turned over: 200 - 20 = 180.
        e.button.x = 10;
        e.button.y = 20;
    });
    push([](SDL_Event& e) {
        e.type = SDL_KEYDOWN;
        // The back button of Android, which has to arrive as Escape.
        e.key.keysym.scancode = SDL_SCANCODE_AC_BACK;
    });
    push([](SDL_Event& e) {
        e.type = SDL_CONTROLLERAXISMOTION;
        e.caxis.axis = SDL_CONTROLLER_AXIS_LEFTY;
        // The lowest value SDL reports, with the stick pushed up. The sign is turned, and the
        // result has to be exactly 1. No pad was announced before, so this event alone has to make
        // one appear.
        e.caxis.value = -32768;
    });
    EXPECT_TRUE(window->Pump(devices));
    devices.Update();
    ASSERT_EQ(devices.Touches().size(), 1u);
    EXPECT_EQ(devices.Touches()[0].position, (Vector2{100, 150}));
    EXPECT_TRUE(devices.Pressed(MouseButton::Right));
    EXPECT_EQ(devices.MousePosition(), (Vector2{10, 180}));
    EXPECT_TRUE(devices.Pressed(Key::Escape));
    ASSERT_EQ(devices.Gamepads().size(), 1u);
    EXPECT_EQ(devices.Gamepads()[0].Axis(PadAxis::LeftY), 1) << "up is positive";
    EXPECT_FALSE(window->Resolutions().empty());

    push([](SDL_Event& e) { e.type = SDL_QUIT; });
    // False tells the main loop to end.
    EXPECT_FALSE(window->Pump(devices));
}

}  // namespace
}  // namespace engine
