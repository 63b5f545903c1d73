/*
 * Drives a button and a draggable part with touches and checks what the player sees and which
 * calls arrive. Both tests use one screen built by the fixture, with places in canvas units. The
 * button test walks through the states on a single click count, so each step builds on what the
 * one before left behind.
 */
#include "InterfaceTest.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/EventSystem.h"
#include "engine/objects/RectTransform.h"
#include "game/interface/UIDraggableCanvas.h"

namespace Scrumble {

class Buttons : public InterfaceTest {
protected:
    Buttons() : screen(Build::Screen(runtime.world.Create("screen"))) { Frame(); }
    SceneObject& screen;
};

TEST_F(Buttons, ShowWhatTheFingerDoes)
{
    UIButton& button = Build::Button(screen, "Play", {100, 100, 400, 200}, "green", "ui.play");
    int clicks = 0;
    button.onClick.Add([&] { ++clicks; });
    const SceneObject& face = Build::FaceOf(button);
    const auto depth = [&] { return face.LocalPosition().y; };

    // The plates must differ, or the sprite checks below could not tell a pressed button from a
    // disabled one.
    ASSERT_TRUE(button.pressedState.plate && button.pressedState.plate != button.disabledState.plate);
    Down({300, 200});
    EXPECT_LT(depth(), 0);
    EXPECT_EQ(button.backgroundImage->sprite, button.pressedState.plate);
    Up({300, 200});
    EXPECT_EQ(depth(), 0);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(engine::EventSystem::Current()->Selected(), nullptr);

    // Locked as pressed, the face stays down after the finger has left, yet the tap still counts:
    // 1 becomes 2.
    button.LockToState(UIButton::ButtonState::Pressed);
    Tap({300, 200});
    EXPECT_LT(depth(), 0);
    EXPECT_EQ(clicks, 2);

    button.LockToState(UIButton::ButtonState::Disabled);
    Tap({300, 200});
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(button.backgroundImage->sprite, button.disabledState.plate);

    button.LockToState(UIButton::ButtonState::Normal);
    auto& panel = screen.Add<engine::CanvasGroup>();
    panel.interactable = false;
    Tap({300, 200});
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(button.backgroundImage->sprite, button.normalState.plate) << "a panel that fades out must not turn grey";
    // The group is opened again so that the next tap is stopped by the button's own switch alone.
    panel.interactable = true;

    button.SetInteractable(false);
    Tap({300, 200});
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(button.backgroundImage->sprite, button.disabledState.plate) << "a tap must not make it look usable";
}

TEST_F(Buttons, ADraggedPartComesToTheFront)
{
    SceneObject& object = Build::Box(screen, "part", {100, 100, 200, 200});
    object.Add<engine::Image>();
    auto& canvas = object.Add<engine::Canvas>();
    canvas.sortingOrder = 3;
    auto& part = object.Add<UIDraggableCanvas>();
    part.onHoverSorting = {true, 0, 5};
    part.onDragSorting = {true, 0, 9};

    // The order goes 3, 5, 9, 3: the touch applies the last number of onHoverSorting, the drag
    // that of onDragSorting, and the release restores the canvas's own.
    Down({200, 200});
    EXPECT_EQ(canvas.sortingOrder, 5);
    Move({400, 400});
    EXPECT_EQ(canvas.sortingOrder, 9);
    Up({400, 400});
    EXPECT_EQ(canvas.sortingOrder, 3);
    EXPECT_EQ(part.state, UIElementState::None);

    // Calling the handler directly, past the event system, shows that the right button starts no
    // drag.
    engine::PointerEvent second;
    second.button = engine::MouseButton::Right;
    part.OnBeginDrag(second);
    EXPECT_EQ(part.state, UIElementState::None);
}

}  // namespace Scrumble
