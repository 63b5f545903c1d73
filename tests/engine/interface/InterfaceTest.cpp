#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/EventSystem.h"
#include "engine/interface/Layout.h"
#include "engine/interface/ScrollView.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "engine/view/Screen.h"

using namespace engine;
using testing::ElementsAre;

namespace {

std::vector<std::string> events;
/// Whether the listener that notes this event should do something about it.
std::function<void(const std::string&)> onEvent;

/// Notes every event of a pointer that reaches it.
class Listener : public Component,
                 public IPointerEnter,
                 public IPointerExit,
                 public IPointerDown,
                 public IPointerUp,
                 public IPointerClick,
                 public IBeginDrag,
                 public IDrag,
                 public IEndDrag {
public:
    void OnPointerEnter(PointerEvent&) override { Note("enter"); }
    void OnPointerExit(PointerEvent&) override { Note("exit"); }
    void OnPointerDown(PointerEvent&) override { Note("down"); }
    void OnPointerUp(PointerEvent&) override { Note("up"); }
    void OnPointerClick(PointerEvent&) override { Note("click"); }
    void OnBeginDrag(PointerEvent&) override { Note("begin"); }
    void OnDrag(PointerEvent&) override { Note("drag"); }
    void OnEndDrag(PointerEvent& event) override { Note(event.dragging ? "end" : "false end"); }

private:
    void Note(const char* event)
    {
        events.push_back(Object().Name() + " " + event);
        if (onEvent)
            onEvent(event);
    }
};

class Interface : public testing::Test {
protected:
    Interface()
    {
        events.clear();
        onEvent = nullptr;
        Screen::SetSize(1920, 1080);
        runtime.world.Create("camera").Add<Camera>();
        SceneObject& system = runtime.world.Create("events");
        system.Add<EventSystem>();
        system.Add<PointerModule>();
        canvas = &runtime.world.Create("canvas");
        canvas->Add<Canvas>().space = Canvas::Space::Camera;
        canvas->Get<Canvas>()->Fit();
    }

    SceneObject& AddImage(const char* name, Rect area, SceneObject* parent = nullptr)
    {
        SceneObject& object = (parent ? parent : canvas)->AddChild(name);
        object.Add<Image>();
        object.Rect()->SetAnchors({0, 0});
        object.Rect()->SetPivot({0, 0});
        object.Rect()->SetAnchoredPosition(area.Min());
        object.Rect()->SetSize(area.Size());
        return object;
    }
    void Touch(InputEvent::Kind kind, Vector2 place)
    {
        runtime.devices.Push(InputEvent::Touch(kind, 1, place));
        runtime.Frame(1.0 / 60);
    }
    void Down(Vector2 place) { Touch(InputEvent::Kind::TouchBegan, place); }
    void Move(Vector2 place) { Touch(InputEvent::Kind::TouchMoved, place); }
    void Up(Vector2 place) { Touch(InputEvent::Kind::TouchEnded, place); }
    std::vector<std::string> Take() { return std::exchange(events, {}); }

    Runtime runtime{{.draws = false}};
    SceneObject* canvas;
};

}  // namespace

TEST_F(Interface, ATapClicksAndADragDoesNot)
{
    AddImage("card", {100, 100, 200, 200}).Add<Listener>();
    Down({150, 150});
    EXPECT_THAT(Take(), ElementsAre("card enter", "card down"));
    Up({150, 150});
    EXPECT_THAT(Take(), ElementsAre("card up", "card click", "card exit"));

    Down({150, 150});
    Move({154, 150});  // still within the threshold
    EXPECT_THAT(Take(), ElementsAre("card enter", "card down"));
    Move({250, 150});
    EXPECT_THAT(Take(), ElementsAre("card begin", "card drag"));
    Move({900, 900});
    EXPECT_THAT(Take(), ElementsAre("card exit", "card drag"));
    Up({900, 900});
    EXPECT_THAT(Take(), ElementsAre("card up", "card end"));
}

TEST_F(Interface, AFingertipMayRollWhereACursorDrags)
{
    AddImage("card", {100, 100, 200, 200}).Add<Listener>();
    const struct {
        std::int64_t pointer;
        float way;
        bool isClick;
    } cases[] = {{1, 17, true}, {1, 24, false}, {Devices::kMouseFinger, 8, true}, {Devices::kMouseFinger, 12, false}};
    for (const auto& c : cases) {
        const Vector2 begin{150, 150}, end{150, 150 + c.way};
        for (const auto& [kind, place] : {std::pair{InputEvent::Kind::TouchBegan, begin},
                                          {InputEvent::Kind::TouchMoved, end},
                                          {InputEvent::Kind::TouchEnded, end}}) {
            runtime.devices.Push(InputEvent::Touch(kind, c.pointer, place));
            runtime.Frame(1.0 / 60);
        }
        EXPECT_THAT(Take(), testing::Contains(c.isClick ? "card click" : "card end")) << c.pointer << ", " << c.way;
    }
}

TEST_F(Interface, ADoubleClickIsOneAlsoIfTheNextScreenTakesItsTime)
{
    AddImage("card", {100, 100, 200, 200}).Add<Listener>();
    Down({150, 150});
    Up({150, 150});
    EventSystem::EndDoubleClicks();
    Take();
    runtime.devices.Push(InputEvent::Touch(InputEvent::Kind::TouchBegan, 1, {150, 930}));
    runtime.Frame(0.5);
    EXPECT_THAT(Take(), testing::IsEmpty());
}

TEST_F(Interface, LosingTheFocusOrTheModuleLetsGoOfACard)
{
    AddImage("card", {100, 100, 200, 200}).Add<Listener>();
    for (const bool focus : {true, false}) {
        Down({150, 150});
        Move({250, 150});
        EXPECT_THAT(Take(), ElementsAre("card enter", "card down", "card begin", "card drag"));
        PointerModule& module = *runtime.world.Find<PointerModule>();
        if (focus) {
            runtime.devices.Push({.kind = InputEvent::Kind::FocusLost});
            runtime.Frame(1.0 / 60);
        } else {
            module.SetEnabled(false);
        }
        EXPECT_THAT(Take(), ElementsAre("card up", "card false end", "card exit"));
        runtime.devices.Push({.kind = InputEvent::Kind::FocusGained});
        module.SetEnabled(true);
        Up({250, 150});
        EXPECT_THAT(Take(), ElementsAre());
    }
}

// Cards play, sell and replace themselves in the middle of every event.
TEST_F(Interface, WhatIsTouchedMayEndInEveryEvent)
{
    enum class Way { Marked, AtOnce, Off, Broken };
    for (const std::string wanted : {"enter", "down", "begin", "drag", "up", "click", "end", "exit"}) {
        for (const Way way : {Way::Marked, Way::AtOnce, Way::Off, Way::Broken}) {
            SCOPED_TRACE(wanted + " " + std::to_string(int(way)));
            const Ref<SceneObject> card = &AddImage("card", {100, 100, 200, 200});
            card->Add<Listener>();
            bool done = false;
            onEvent = [&](const std::string& event) {
                if (event != wanted || std::exchange(done, true))
                    return;
                if (way == Way::Marked)
                    card->Destroy();
                else if (way == Way::AtOnce)
                    card->DestroyNow();
                else if (way == Way::Off)
                    card->SetActive(false);
                else
                    throw std::runtime_error("a mistake of this card");
            };
            Log::SetEcho(false);
            Down({150, 150});
            Up({150, 150});
            Down({150, 150});
            Move({200, 150});
            Move({250, 150});
            Up({250, 150});
            Log::SetEcho(true);
            EXPECT_TRUE(done);
            if (way == Way::Broken)
                EXPECT_THAT(Take(), ElementsAre("card enter", "card down", "card up", "card click", "card exit",
                                                "card enter", "card down", "card begin", "card drag", "card drag",
                                                "card up", "card end", "card exit"));
            Take();
            if (card)
                card->DestroyNow();
        }
    }
}

TEST_F(Interface, TheForemostElementGetsTheTouch)
{
    AddImage("behind", {0, 0, 400, 400}).Add<Listener>();
    SceneObject& front = AddImage("front", {100, 100, 200, 200});
    front.Add<Listener>();
    Down({150, 150});
    Up({150, 150});
    EXPECT_THAT(Take(), testing::Each(testing::StartsWith("front")));

    canvas->Child(0).SetSiblingIndex(1);
    Down({150, 150});
    Up({150, 150});
    EXPECT_THAT(Take(), testing::Each(testing::StartsWith("behind")));

    // A canvas of its own lifts an element above later ones.
    Canvas& own = front.Add<Canvas>();
    own.overrideSorting = true;
    own.sortingOrder = 5;
    Down({150, 150});
    EXPECT_THAT(Take(), testing::Each(testing::StartsWith("front")));
    own.hitTesting = false;
    Up({150, 150});
    Take();
    Down({150, 150});
    EXPECT_THAT(Take(), testing::Each(testing::StartsWith("behind")));
    own.hitTesting = true;
    own.SetEnabled(false);  // with all that lies on it
    Up({150, 150});
    Take();
    Down({150, 150});
    EXPECT_THAT(Take(), testing::Each(testing::StartsWith("behind")));
}

TEST_F(Interface, ButtonsObeyTheGroupsAboveThem)
{
    int clicks = 0;
    SceneObject& panel = canvas->AddChild("panel");
    panel.MakeRect().Stretch();
    CanvasGroup& group = panel.Add<CanvasGroup>();
    Button& button = AddImage("play", {100, 100, 200, 200}, &panel).Add<Button>();
    button.onClick.Add([&] { ++clicks; });
    const auto tap = [&] {
        Down({150, 150});
        Up({150, 150});
    };
    tap();
    EXPECT_EQ(clicks, 1);
    group.interactable = false;
    runtime.Frame(0.01);
    EXPECT_EQ(button.CurrentState(), Selectable::State::Disabled);
    tap();
    group.interactable = true;
    group.blocksTouches = false;
    tap();
    EXPECT_EQ(clicks, 1);
    // A button that destroys itself in its own click.
    group.blocksTouches = true;
    button.onClick.Add([&] { panel.DestroyNow(); });
    tap();
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(Selectable::All().size(), 0u);
}

TEST_F(Interface, AScrollViewIsDraggedThrownAndComesBack)
{
    SceneObject& window = AddImage("window", {100, 100, 300, 400});
    ScrollView& view = window.Add<ScrollView>();
    SceneObject& content = window.AddChild("content");
    content.MakeRect().SetAnchors({0, 1}, {1, 1});
    content.Rect()->SetPivot({0.5f, 1});
    content.Rect()->SetSizeDelta({0, 1000});
    view.content = &content;
    SceneObject& item = AddImage("item", {}, &content);
    item.Rect()->Stretch();
    int clicks = 0;
    item.Add<Button>().onClick.Add([&] { ++clicks; });
    SceneObject& bar = AddImage("bar", {500, 100, 20, 400});
    view.scrollbar = &bar.Add<Scrollbar>();
    runtime.Frame(1.0 / 60);
    view.ToTop();
    EXPECT_NEAR(view.NormalizedPosition().y, 1, 1e-3);
    Down({200, 200});
    for (int i = 1; i <= 6; ++i)
        Move({200, 200 + float(i) * 40});
    const float dragged = view.NormalizedPosition().y;
    EXPECT_NEAR(dragged, 1 - 240.0f / 600, 0.01);
    Up({200, 440});
    runtime.Advance(0.2);
    EXPECT_LT(view.NormalizedPosition().y, dragged);  // goes on by itself
    for (const int expected : {0, 1}) {                // the first tap only stops it
        Down({200, 200});
        Up({200, 200});
        EXPECT_EQ(clicks, expected);
    }
    content.Rect()->SetAnchoredPosition({0, -300});   // far beyond the top
    view.StopMovement();
    runtime.Advance(1.5);
    EXPECT_NEAR(view.NormalizedPosition().y, 1, 0.01);

    EXPECT_NEAR(view.scrollbar->Value(), 1, 0.01);
    Down({510, 300});
    Up({510, 300});
    EXPECT_NEAR(view.NormalizedPosition().y, 0.5, 0.01);
}

TEST_F(Interface, RowsPlaceTheirChildrenWhenSomethingChanged)
{
    SceneObject& row = AddImage("row", {100, 100, 640, 276});
    LinearLayout& layout = row.Add<LinearLayout>();
    layout.spacing = -20;
    layout.alignment = {0, 0.5f};
    SceneObject* cards[3];
    for (SceneObject*& card : cards)
        card = &AddImage("card", {0, 0, 196, 276}, &row);
    runtime.Frame(0.01);
    EXPECT_NEAR(cards[2]->Position().x - cards[0]->Position().x, 2 * 176 * kCanvasUnit, 1e-3);
    // Moving a child by hand lasts until the row changes.
    cards[1]->Rect()->SetAnchoredPosition({500, 0});
    runtime.Frame(0.01);
    EXPECT_EQ(cards[1]->Rect()->AnchoredPosition(), (Vector2{500, 0}));
    cards[0]->SetActive(false);
    Layout::Rebuild(row);
    EXPECT_NEAR(cards[1]->Rect()->AnchoredPosition().x, 0, 1e-3);
    EXPECT_NEAR(Layout::Wish(row, 0).preferred, 2 * 196 - 20, 1e-3);
}

TEST_F(Interface, ADogAppearsWhereItsCardIs)
{
    // One canvas unit is the same length everywhere, whatever the screen.
    for (const Vector2 size : {Vector2{1920, 1080}, Vector2{2400, 1080}, Vector2{1280, 720}}) {
        Screen::SetSize(int(size.x), int(size.y));
        canvas->Get<Canvas>()->Fit();
        EXPECT_NEAR(canvas->Rect()->Height(), 1080, 0.1);
        EXPECT_NEAR(canvas->Rect()->Width(), 1080 * size.x / size.y, 0.1);
        const Camera* camera = Camera::Main();
        EXPECT_NEAR(camera->ScreenToWorld(camera->WorldToScreen({3, -2, 0})).x, 3, 1e-4);
    }
    Screen::SetSize(1920, 1080);
}
