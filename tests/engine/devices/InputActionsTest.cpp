/*
 * Checks how named actions follow the buttons, keys and sticks bound to them. In each frame the
 * devices take in their events first, then the actions read the devices and call their listeners
 * for started, performed and cancelled. The tests write these calls down as letters, so that one
 * string shows both their number and their order. Maps and schemes decide which actions and
 * controls take part, and both can change while a button is held.
 */
#include <gtest/gtest.h>

#include "engine/devices/Devices.h"
#include "engine/devices/InputActions.h"

namespace engine {
namespace {

class InputActionsTest : public testing::Test {
protected:
    // The actions that `Get` looks up belong to this map and answer only while it is on.
    InputActionsTest() { actions.SetEnabled("gameplay", true); }

    void Frame(float seconds = 0.1f)
    {
        // The order matters: the actions read the state that this update has just made, and a
        // listener of the devices can still switch a map on in time for them.
        devices.Update();
        actions.Update(devices, seconds);
    }

    // `Find` returns null for an unknown name, which isn't checked here, so the name has to exist.
    InputAction& Get(const char* name) { return *actions.Find(std::string("gameplay/") + name); }

    /// "SP-C": a letter for each moment heard.
    void Write(InputAction& action, std::string& into)
    {
        // The string is captured by reference and has to live as long as events can still come.
        action.onStarted.Add([&into](const InputAction&) { into += 'S'; });
        action.onPerformed.Add([&into](const InputAction&) { into += 'P'; });
        action.onCancelled.Add([&into](const InputAction&) { into += 'C'; });
    }

    Devices devices;
    InputActions actions = InputActions::Usual();
};

TEST_F(InputActionsTest, AButtonIsSteadyForAFrame)
{
    InputAction& confirm = Get("button_confirm");
    std::string heard;
    Write(confirm, heard);
    devices.Push(InputEvent::Pad(PadButton::South, true));
    Frame();
    EXPECT_TRUE(confirm.Pressed() && confirm.Held() && confirm.Performed());
    Frame();
    EXPECT_TRUE(!confirm.Pressed() && confirm.Held() && !confirm.Performed());
    devices.Push(InputEvent::Pad(PadButton::South, false));
    Frame();
    EXPECT_TRUE(confirm.Released() && !confirm.Held());
    EXPECT_EQ(heard, "SPC");

    // The devices report press and release in the same frame. The action spreads them over two, so
    // a game that asks once per frame sees both.
    devices.Push(InputEvent::Pad(PadButton::South, true));
    devices.Push(InputEvent::Pad(PadButton::South, false));
    Frame();
    EXPECT_TRUE(confirm.Pressed()) << "a tap between two frames";
    Frame();
    EXPECT_TRUE(confirm.Released());
    EXPECT_EQ(actions.Find("gameplay/button_nothing"), nullptr);
    // The name alone isn't enough; the map belongs to it.
    EXPECT_EQ(actions.Find("button_confirm"), nullptr);
}

TEST_F(InputActionsTest, AHeldConfirmTakesItsTime)
{
    InputAction& hold = Get("button_heldconfirm");
    std::string heard;
    Write(hold, heard);
    devices.Push(InputEvent::Pad(PadButton::West, true));
    Frame();
    // Pressing starts the action but doesn't perform it. That takes until the third frame, after
    // at most 0.1 + 0.1 + 0.15 seconds, and lasts for one frame although the button stays down.
    EXPECT_TRUE(hold.Pressed() && hold.InProgress() && !hold.Performed());
    Frame();
    Frame(0.15f);
    EXPECT_TRUE(hold.Performed());
    Frame();
    EXPECT_FALSE(hold.Performed());
    devices.Push(InputEvent::Pad(PadButton::West, false));
    Frame();
    EXPECT_EQ(heard, "SPC");
    // Let go too early: started and cancelled, without a "P" between them.
    devices.Push(InputEvent::Pad(PadButton::West, true));
    Frame();
    devices.Push(InputEvent::Pad(PadButton::West, false));
    Frame();
    EXPECT_EQ(heard, "SPCSC");
}

TEST_F(InputActionsTest, SticksIgnoreDriftAndReachTheRim)
{
    struct Case {
        float x, y, length;
    };
    // The limits apply to the length, not to each axis: (0.8, 0.8) is 1.13 long and is cut to 1.
    // Small values become 0, 0.95 already counts as the rim, and what lies between is stretched,
    // so 0.525 gives 0.5.
    for (const Case& c : {Case{0.1f, 0.05f, 0}, Case{0.95f, 0, 1}, Case{0.8f, 0.8f, 1}, Case{0.525f, 0, 0.5f}}) {
        devices.Push(InputEvent::Stick(PadAxis::LeftX, c.x));
        devices.Push(InputEvent::Stick(PadAxis::LeftY, c.y));
        Frame();
        EXPECT_NEAR(Get("stick_move").Value().Length(), c.length, 1e-4f) << c.x;
    }
    devices.Push(InputEvent::KeyPress(Key::Up, true));
    devices.Push(InputEvent::Pad(PadButton::Left, true));
    Frame();
    // A key and a pad button together steer one action. Left and up would be 1.41 long, so each
    // part is shortened to 0.7071.
    EXPECT_NEAR(Get("button_nav").Value().x, -0.7071f, 1e-3f);
    EXPECT_NEAR(Get("button_nav").Value().y, 0.7071f, 1e-3f);
}

TEST_F(InputActionsTest, AMapSwitchedOffLetsGo)
{
    InputAction& confirm = Get("button_confirm");
    std::string heard;
    Write(confirm, heard);
    // One listener leaves with the first press and takes the map along, so nobody hears of it being done.
    Subscription once;
    // `Write` was called first, so its "S" is noted before this listener switches the map off. The
    // action is then cancelled instead of performed. `once` is declared on its own because the
    // listener refers to it.
    once = confirm.onStarted.Add([&](const InputAction&) {
        once.End();
        actions.SetEnabled("gameplay", false);
    });
    devices.Push(InputEvent::KeyPress(Key::Enter, true));
    Frame();
    EXPECT_EQ(heard, "SC");
    // Switching off isn't a release by the player, so `Released` stays false as well.
    EXPECT_FALSE(confirm.Held() || confirm.Pressed() || confirm.Released());

    // Enter is still down here. It has to be let go and pressed again before it counts.
    actions.SetEnabled("gameplay", true);
    Frame();
    EXPECT_FALSE(confirm.Pressed()) << "the same press must not count for the next screen as well";
    devices.Push(InputEvent::KeyPress(Key::Enter, false));
    Frame();
    devices.Push(InputEvent::KeyPress(Key::Enter, true));
    Frame();
    EXPECT_TRUE(confirm.Pressed());

    actions.SetEnabled("gameplay", false);
    devices.Push(InputEvent::KeyPress(Key::Enter, false));
    Frame();
    // This listener runs during `devices.Update`, before the actions are updated in the same
    // frame. Enter was released while the map was off, so the press is a new one and counts at
    // once.
    const Subscription wakes = devices.onControlMoved.Add([&](DeviceKind) { actions.SetEnabled("gameplay", true); });
    devices.Push(InputEvent::KeyPress(Key::Enter, true));
    Frame();
    EXPECT_TRUE(confirm.Pressed()) << "the press that wakes the map counts";
}

TEST_F(InputActionsTest, SchemesLimitTheControls)
{
    // Enter belongs to neither of these schemes and is ignored.
    actions.SetSchemes({"Gamepad", "Piano"});
    devices.Push(InputEvent::KeyPress(Key::Enter, true));
    Frame();
    EXPECT_FALSE(Get("button_confirm").Held());
    // With no scheme left that has any controls, the limit falls away. The key still held then
    // counts without a new press.
    actions.SetSchemes({"Piano"});
    Frame();
    EXPECT_TRUE(Get("button_confirm").Held());
}

}  // namespace
}  // namespace engine
