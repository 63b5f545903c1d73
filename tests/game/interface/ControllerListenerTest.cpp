/*
 * Checks how a gamepad button reaches a listener on an object, when the listener rests, and how
 * gamepad focus is shown. The fixture binds one action, takes up the gamepad and collects the
 * calls as words in a string, so a test compares both which calls came and in what order. Time
 * passes in frames of 1/60 second, which is what separates a press from a hold.
 */
#include "engine/interface/Selectable.h"
#include "game/interface/InterfaceTest.h"
#include "game/interface/UIShowInputHighlight.h"
#include "game/interface/UIShowTooltip.h"
#include "game/interface/gamepad/ControllerListener.h"

namespace Scrumble {
namespace {

using engine::InputEvent;
using engine::PadButton;

class ControllerListenerTest : public InterfaceTest {
protected:
    ControllerListenerTest()
    {
        auto& selectable = object.Add<engine::Selectable>();
        selectable.tintsTarget = false;
        // Added disabled, so that the binding, its timer and its calls are complete before the
        // listener first wakes.
        listener = &object.AddDisabled<ControllerListener>();
        listener->disableNavigationOnController = true;
        ControllerListenerEvent& event = listener->Bind("button_select");
        event.holdTimer = 0.5f;
        event.fillImage = &object.AddChild("Fill").Add<engine::Image>();
        // Makes a call that ignores the float it is given and appends its word to the shared
        // string.
        const auto note = [this](const char* what) { return [this, what](float) { heard += what; }; };
        event.onActionStarted.Add(note("started "));
        event.onActionReleased.Add(note("released "));
        event.onActionHeld.Add(note("held "));
        listener->SetEnabled(true);
        Push(PadButton::South, true);  // somebody takes up the gamepad
        Push(PadButton::South, false);
    }
    void Push(PadButton button, bool down)
    {
        runtime.devices.Push(InputEvent::Pad(button, down));
        Frame();
    }
    // Pushing the button down already runs one frame, so it is held for frames + 1. Taking the
    // string also empties it, and the next press starts clean.
    std::string Press(int frames)
    {
        Push(PadButton::Select, true);
        Frame(frames);
        Push(PadButton::Select, false);
        return std::exchange(heard, {});
    }

    SceneObject& object = runtime.world.Create("Button");
    Ref<ControllerListener> listener;
    std::string heard;
};

TEST_F(ControllerListenerTest, TellsAPressFromAHold)
{
    // 4 frames are about 0.07 s and 41 are about 0.68 s, on either side of the 0.5 s timer. The
    // string shows held coming after released. The last short press proves that no hold time is
    // carried over.
    EXPECT_EQ(Press(3), "started released ");
    EXPECT_EQ(Press(40), "started released held ");
    EXPECT_EQ(Press(3), "started released ");
}

TEST_F(ControllerListenerTest, RestsWithItsPanelItsObjectAndLocks)
{
    listener->OnPanelStateChange(false);
    EXPECT_EQ(Press(40), "");
    listener->OnPanelStateChange(true);
    IRaycaster::AddRaycasterLock({"ui"});
    EXPECT_EQ(Press(3), "");
    IRaycaster::RemoveRaycasterLock({"ui"});
    EXPECT_EQ(Press(3), "started released ");
    // Switching the object off and on outweighs the panel's last word: the listener hears again
    // although the panel never said so.
    listener->OnPanelStateChange(false);
    object.SetActive(false);
    EXPECT_EQ(Press(3), "");
    object.SetActive(true);
    EXPECT_EQ(Press(3), "started released ");
}

TEST_F(ControllerListenerTest, TakesItsObjectOutOfTheWayOfTheSticks)
{
    using Navigation = engine::Selectable::Navigation;
    const auto& selectable = *object.Get<engine::Selectable>();
    EXPECT_EQ(selectable.navigation, Navigation::None);
    // A finger on the screen ends gamepad use, so the object gets its navigation back; the next
    // pad button takes it away again.
    Tap({900, 500});
    EXPECT_EQ(selectable.navigation, Navigation::Automatic);
    Push(PadButton::South, true);
    EXPECT_EQ(selectable.navigation, Navigation::None);
    // Disabling must give the navigation back even while the gamepad is in use.
    listener->SetEnabled(false);
    EXPECT_EQ(selectable.navigation, Navigation::Automatic);
}

TEST_F(ControllerListenerTest, AMarkerShowsWhereTheFocusIs)
{
    const auto target = [&](const char* name, float x) -> UIShowTooltip& {
        SceneObject& place = runtime.world.Create(name);
        place.MakeRect();
        place.SetPosition({x, 0, 0});
        return place.Add<UIShowTooltip>();
    };
    UIShowTooltip &money = target("Money", -2), &goal = target("Goal", 3);
    auto& marker = runtime.world.Create("Marker").Add<UIShowInputHighlight>();
    marker.highlighter = &runtime.world.Create("Arrow");
    marker.target = &money;
    marker.snapToTargetTransform = true;
    // The marker needs a frame to follow a change of focus or targets before it can be read.
    const auto shown = [&] {
        Frame();
        return marker.highlighter->IsActive();
    };
    EXPECT_FALSE(shown());
    input->SetInputTarget(&money);
    EXPECT_TRUE(shown());
    EXPECT_EQ(marker.highlighter->Position().x, -2);
    // The focus is still on Money, which the marker now ignores because Goal alone is in the list.
    marker.targetList = {&goal};
    EXPECT_FALSE(shown()) << "a list stands for the single one";
    input->SetInputTarget(&goal);
    EXPECT_TRUE(shown());
    EXPECT_EQ(marker.highlighter->Position().x, 3);
    // The focus has not been moved, but a touch takes over from the gamepad and the marker goes.
    Tap({900, 500});
    EXPECT_FALSE(shown());
}

}  // namespace
}  // namespace Scrumble
