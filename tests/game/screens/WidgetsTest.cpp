/*
 * Tries the small interface widgets one at a time, each on bare objects that the fixture places in
 * a world. A test sets the fields of a widget, lets some frames pass or calls the widget directly,
 * and then reads the effect from the object, the camera or the event system. Widgets that need
 * their fields before they start are added disabled and enabled once these are filled in.
 */
#include <algorithm>

#include "engine/interface/Dropdown.h"
#include "engine/objects/RectTransform.h"
#include "engine/view/LineRenderer.h"
#include "game/interface/InterfaceTest.h"
#include "game/screens/widgets/FillEmptyNavigation.h"
#include "game/screens/widgets/IgnoreParentRotation.h"
#include "game/screens/widgets/LineMatchLine.h"
#include "game/screens/widgets/OrthoScaler.h"
#include "game/screens/widgets/RectScaleTool.h"
#include "game/screens/widgets/RewardFailedTextEdit.h"
#include "game/screens/widgets/SequentialActivator.h"
#include "game/screens/widgets/SetAsFirstSelected.h"
#include "game/screens/widgets/UIFitterUtility.h"
#include "game/screens/widgets/UIScrollSelectable.h"

namespace Scrumble {
namespace {

class WidgetsTest : public InterfaceTest {
protected:
    SceneObject& Place(const char* name, Vector3 position = {})
    {
        SceneObject& object = runtime.world.Create(name);
        object.SetPosition(position);
        return object;
    }
};

TEST_F(WidgetsTest, ScrollingCountsInWholeSteps)
{
    auto& element = Place("Element").Add<UIScrollSelectable>();
    // Both start at 9, which no case expects, so a callback that is not called shows up in the
    // first case.
    float exact = 9;
    int steps = 9;
    element.onScroll.Add([&](float value) { exact = value; });
    element.onScrollInt.Add([&](int value) { steps = value; });
    struct Case {
        float range, scrolled, exact;
        int steps;
    };
    // The value is clamped first and then rounded away from zero. With a range of 3, 2.5 stays 2.5
    // and counts as 3 steps, while -7 becomes -3 in both; with a range of 1 even 0.2 is a whole
    // step and -0.1 a whole step back.
    for (const Case& c :
         {Case{1, 0.2f, 0.2f, 1}, {1, -0.1f, -0.1f, -1}, {1, 0, 0, 0}, {3, 2.5f, 2.5f, 3}, {3, -7, -3, -3}}) {
        element.clampToRange = {-c.range, c.range};
        element.OnScroll(c.scrolled);
        EXPECT_EQ(exact, c.exact);
        EXPECT_EQ(steps, c.steps);
    }
    auto& everywhere = Place("Everywhere").AddDisabled<UIScrollSelectable>();
    // Set while the widget is still disabled, so that it is known when the widget is enabled.
    everywhere.listenForGlobalScroll = true;
    everywhere.onScrollInt.Add([&](int value) { steps = 10 * value; });
    everywhere.SetEnabled(true);
    Frame();
    // Nothing points at the element, yet it hears the scroll. The 4 arrives as a single step, and
    // ten times that is the 10 expected below.
    input->ProcessScroll({0, 4});
    EXPECT_EQ(steps, 10);
}

TEST_F(WidgetsTest, OnlyMissingNeighboursAreFound)
{
    const auto button = [&](const char* name, Vector3 position) -> engine::Selectable& {
        SceneObject& object = Place(name);
        object.MakeRect();
        object.SetPosition(position);
        return object.Add<engine::Selectable>();
    };
    engine::Selectable &left = button("Left", {-3, 0, 0}), &right = button("Right", {3, 0, 0});
    engine::Selectable &far = button("Far", {0, 9, 0}), &middle = button("Middle", {});
    // One neighbour is given by hand, so that the filler has something it must keep.
    middle.neighbours[std::size_t(engine::MoveDirection::Right)] = &far;
    auto& filler = middle.Object().Add<FillEmptyNavigation>();
    const auto neighbour = [&](engine::MoveDirection direction) {
        return middle.neighbours[std::size_t(direction)].Get();
    };
    EXPECT_EQ(neighbour(engine::MoveDirection::Left), nullptr) << "those of the engine are found when they are needed";
    middle.navigation = engine::Selectable::Navigation::Explicit;
    // Fills only the empty directions: Left is found, while Right keeps pointing at Far.
    filler.UpdateNavigation();
    EXPECT_EQ(neighbour(engine::MoveDirection::Left), &left);
    EXPECT_EQ(neighbour(engine::MoveDirection::Right), &far);
    // With true the neighbour that was set by hand is replaced as well, and Right now leads to the
    // button that really lies there.
    filler.UpdateNavigation(true);
    EXPECT_EQ(neighbour(engine::MoveDirection::Right), &right);
}

TEST_F(WidgetsTest, SomeFollowOthers)
{
    SceneObject& parent = Place("Parent", {1, 2, 0});
    SceneObject& child = parent.AddChild("Child");
    // One unit above the parent. After the parent has turned by 90 and moved to (5, 2), a plain
    // child would lie beside it at height 2; this one is still above it, at (5, 3), and upright.
    child.SetPosition({1, 3, 0});
    child.Add<IgnoreParentRotation>();
    Frame();
    parent.SetAngle(90);
    parent.SetPosition({5, 2, 0});
    Frame();
    EXPECT_NEAR(child.Position().x, 5, 1e-4);
    EXPECT_NEAR(child.Position().y, 3, 1e-4);
    EXPECT_NEAR(child.Angle(), 0, 1e-3);
    // Without a parent there is nothing to ignore. Three frames give one problem, so it is
    // reported once and not in each frame.
    Place("Orphan").Add<IgnoreParentRotation>();
    Frame(3);
    EXPECT_EQ(TakeProblems().size(), 1u);

    auto& model = Place("Model").Add<engine::LineRenderer>();
    model.points = {{0, 0}, {4, 5}};
    SceneObject& other = Place("Other");
    auto& line = other.Add<engine::LineRenderer>();
    line.points = {{1, 1}, {2, 2}};
    // The end of the line follows the model, while its first point stays where it was.
    other.Add<LineMatchLine>().MatchLine = &model;
    Frame();
    EXPECT_EQ(line.points.back(), (Vector2{4, 5}));
    EXPECT_EQ(line.points.front(), (Vector2{1, 1}));
}

TEST_F(WidgetsTest, ScreensOfAllShapes)
{
    SceneObject& frame = Place("Frame");
    frame.MakeRect().SetSize({700, 500});
    auto& fitter = frame.Add<RectScaleTool>();
    fitter.targetRect = &frame;
    auto& camera = *runtime.world.Find<ScrumbleCamera>();
    auto& scaler = frame.Add<OrthoScaler>();
    scaler.targetCamera = &camera;
    struct Case {
        int width, height;
        float orthoSize, frameWidth;
    };
    // At 16:9 and wider the camera keeps its size of 5.53. At 4:3 it grows so that the same width
    // stays in view: 5.53 * (16 / 9) / (4 / 3) = 7.3733. The frame is 1920 wide in the first two
    // cases and gets a width delta of 0 in the narrow one.
    for (const Case& c : {Case{1920, 1080, 5.53f, 1920}, {2520, 1080, 5.53f, 1920}, {1440, 1080, 7.3733f, 0}}) {
        engine::Screen::SetSize(c.width, c.height);
        // The scaler does its work in a frame; the fitter is called by hand after it.
        Frame();
        EXPECT_NEAR(camera.OrthoSize(), c.orthoSize, 0.01f);
        fitter.UpdateAspect();
        EXPECT_EQ(frame.Rect()->SizeDelta().x, c.frameWidth) << c.width;
    }
}

TEST_F(WidgetsTest, ThingsThatHappenByThemselves)
{
    SceneObject& first = Place("First");
    first.Add<SetAsFirstSelected>();
    auto& activator = Place("Row").AddDisabled<SequentialActivator>();
    for (const char* name : {"A", "B", "C"}) {
        activator.objectsToActivate.push_back(&Place(name));
        // All start switched off, otherwise the count below would be 3 from the beginning.
        activator.objectsToActivate.back()->SetActive(false);
    }
    const auto there = [&] {
        return std::ranges::count_if(activator.objectsToActivate, [](const auto& one) { return one->IsActive(); });
    };
    activator.SetEnabled(true);
    Frame();
    EXPECT_EQ(engine::EventSystem::Current()->Selected(), &first);
    // The first comes on right after enabling, the others one after another within the next 60
    // frames.
    EXPECT_EQ(there(), 1);
    Frame(60);
    EXPECT_EQ(there(), 3);

    SceneObject& counter = Place("Counter");
    counter.Add<engine::Text>();
    auto& words = counter.Add<RewardFailedTextEdit>();
    words.RewardTextManager = &counter.Add<DisplayIntVariableString>();
    // The name of the shared variable that the loop below writes.
    words.HandsRemaining = "handsToReward";
    // The words change between 0 and -1: from 0 on there is something to get, below it a wait.
    for (const auto& [hands, text] : {std::pair{0, "Get "}, {-1, "Refresh in "}}) {
        SharedVariables::Int("handsToReward") = hands;
        Frame();
        EXPECT_EQ(words.RewardTextManager->beforeInt, text);
    }
}

TEST_F(WidgetsTest, ADropDownListOffersItsOptions)
{
    SceneObject& object = Place("Dropdown");
    auto& list = Place("List").Add<engine::ScrollView>();
    list.Object().MakeRect().SetSize({200, 300});
    list.content = &list.Object().AddChild("Content");
    auto& dropdown = object.AddDisabled<engine::Dropdown>();
    dropdown.tintsTarget = false;
    dropdown.list = &list;
    dropdown.options = {"Ace", "King"};
    // Each row is named after its option, which is how the test finds the one for King.
    dropdown.makeRow = [](SceneObject& content, const std::string& option) -> engine::Button& {
        return content.AddChild(option).Add<engine::Button>();
    };
    std::string chosen;
    dropdown.onChosen.Add([&](const std::string& option) { chosen += option; });
    dropdown.SetEnabled(true);
    EXPECT_FALSE(dropdown.IsOpen());
    // The second round shows that rows do not pile up: there are two of them again, not four.
    for (int i = 0; i < 2; ++i) {
        dropdown.onClick();
        ASSERT_TRUE(dropdown.IsOpen());
        Frame();
        ASSERT_EQ(list.content->ChildCount(), 2);
        // A click on a row reports its option and closes the list. The reports are strung
        // together, so "KingKing" means exactly one for each opening.
        list.content->FindChild("King")->Get<engine::Button>()->onClick();
        EXPECT_FALSE(dropdown.IsOpen());
    }
    EXPECT_EQ(chosen, "KingKing");
}

}  // namespace
}  // namespace Scrumble
