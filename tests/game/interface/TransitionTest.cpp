/*
 * Steps screen transitions frame by frame and checks their length, what they cover, and the flag
 * that says one is active; it also checks how a scene swaps its menu for the gameplay interface.
 * The fixture places the manager in the lasting scene and counts the transition events it raises.
 * A move is a task that advances only while frames run, so tests hold on to it and let Length
 * drive it to its end.
 */
#include "InterfaceTest.h"
#include "engine/base/Time.h"
#include "game/interface/SceneRoot.h"
#include "game/interface/TransitionManager.h"
#include "support/Listening.h"

namespace Scrumble {

using State = TransitionManager::TransitionState;

class Transitions : public InterfaceTest {
protected:
    Transitions() : transition(AddTransition(runtime.world.LastingScene().Create("Manager"))) {}
    // Runs frames until the move is done and counts a sixtieth of a second for each, so 120 frames
    // make 2 seconds. A finished move gives 0, and one that never ends stops near 10, which fails
    // the expected length instead of hanging.
    double Length(const Task<void>& move)
    {
        double seconds = 0;
        for (; !move.IsDone() && seconds < 10; seconds += 1.0 / 60)
            Frame();
        return seconds;
    }

    TransitionManager& transition;
    int told = 0;
    // Declared after the counter it raises, so it is also destroyed before it.
    const Listening listening = GameEvents::OnTransition.AddListener([this](Ref<TransitionManager>) { ++told; });
};

TEST_F(Transitions, CoverAndUncoverTheScreen)
{
    int clicks = 0;
    SceneObject& screen = Build::Screen(runtime.world.Create("screen"));
    Build::Button(screen, "Play", {100, 100, 400, 200}, "green", "ui.play").onClick.Add([&] { ++clicks; });
    Frame();

    engine::Time::SetPaused(true);  // a paused match can be left too
    const Task<void> enter = transition.MoveToState(State::Enter);
    EXPECT_TRUE(TransitionManager::TransitionActive());
    // The full 2 seconds must pass although game time is paused, so the move cannot depend on the
    // paused clock.
    EXPECT_NEAR(Length(enter), 2, 0.05);
    engine::Time::SetPaused(false);
    EXPECT_EQ(transition.underlay->alpha, 1);
    // The button lies under this point, but the covering underlay has to swallow the tap. The same
    // tap gets through once the screen is uncovered.
    Tap({300, 200});
    EXPECT_EQ(clicks, 0);

    EXPECT_NEAR(Length(transition.MoveToState(State::Exit)), 0.4, 0.05);
    EXPECT_NEAR(transition.underlay->alpha, 0, 0.05);
    Tap({300, 200});
    EXPECT_EQ(clicks, 1);
    // One event for entering and one for leaving.
    EXPECT_EQ(told, 2);

    EXPECT_TRUE(transition.MoveToState(State::Exit).IsDone()) << "it is there already";
    EXPECT_FALSE(TransitionManager::TransitionActive());
}

TEST_F(Transitions, AnyPressEndsTheLogo)
{
    using engine::InputEvent;
    EXPECT_NEAR(Length(transition.MoveToState(State::LogoEnter)), 4, 0.05);
    for (const InputEvent& press :
         {InputEvent::Pad(engine::PadButton::South, true), InputEvent::KeyPress(engine::Key::Space, true),
          InputEvent::Touch(InputEvent::Kind::TouchBegan, 1, {100, 100})}) {
        // Asking for the state it is already in would finish at once, so the state is reset before
        // each round.
        transition.transitionState = State::None;
        const Task<void> logo = transition.MoveToState(State::LogoEnter);
        // Half a second into a logo of 4 seconds, so a finished task afterwards can only come from
        // the press.
        Frame(30);
        EXPECT_FALSE(logo.IsDone());
        runtime.devices.Push(press);
        Frame();
        EXPECT_TRUE(logo.IsDone()) << int(press.kind);
        Frame(2);
        EXPECT_EQ(transition.Object().FindChild("Logo"), nullptr);
    }
}

TEST_F(Transitions, TheFlagEndsWithAMoveThatIsCutShort)
{
    // The manager is destroyed in the middle of its move. The flag is asked of the class and not
    // of an object, so it has to be lowered even though the move never reaches its end.
    transition.MoveToState(State::Enter);
    transition.Object().Destroy();
    Frame(2);
    EXPECT_FALSE(TransitionManager::TransitionActive());
}

TEST_F(Transitions, TheInterfaceOfTheSceneIsReplaced)
{
    // Without a root in the scene the task ends immediately and leaves one logged problem, which
    // is taken here.
    const Task<void> none = SceneRoot::InitialiseMainMenu();
    EXPECT_TRUE(none.IsDone());
    EXPECT_THAT(TakeProblems(), testing::ElementsAre(testing::StartsWith("Could not find SceneRoot in scene")));

    auto& root = runtime.world.Create("root").Add<SceneRoot>();
    // Counts how often either interface is built: once for the menu, not again for the repeated
    // menu call, and once for gameplay, which makes 2.
    int built = 0;
    for (const char* address : {"uimenu", "uimain"})
        engine::Assets::AddTemplate(address, {}, [&](SceneObject&) { ++built; });
    Length(SceneRoot::InitialiseMainMenu());
    const Ref<SceneObject> menu = root.UIRoot;
    ASSERT_TRUE(menu);
    Length(SceneRoot::InitialiseMainMenu());
    EXPECT_EQ(root.UIRoot, menu) << "the same interface stays";
    Length(SceneRoot::InitialiseGameplay());
    Frame(2);
    ASSERT_TRUE(root.UIRoot);
    // The reference turns empty when its object is destroyed, which proves that the old menu is
    // gone and not merely detached.
    EXPECT_FALSE(menu);
    EXPECT_EQ(built, 2);
    EXPECT_EQ(root.Object().ChildCount(), 1);
}

}  // namespace Scrumble
