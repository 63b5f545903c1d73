/*
 * Checks the stack of open panels: which one is in front, what wakes and sleeps as others come and
 * go, and how panels are made from templates. Panels and their elements write to one list at file
 * level, while the fixture collects the posts about the panel in front, so tests can compare both
 * in order. Panels below the front one stay open but sleep, with their locks released. A base
 * panel is awake when no other is open and is not part of the stack.
 */
#include "InterfaceTest.h"
#include "game/interface/HighlightedPanel.h"
#include "game/interface/InteractionLocks.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace Scrumble {

namespace {

// Outside the fixture, because panels can still write to it while the world is destroyed after a
// test. The fixture's constructor empties what is left.
std::vector<std::string> calls;

// Records its calls and holds three locks while it is in front. Going to sleep gives the locks
// back, so several open panels do not add theirs up.
class TestPanel : public UIPanel {
public:
    std::string ID() const override { return Object().Name(); }
    bool EnableHighlight() const override { return true; }
    bool IgnoreExitRequests() const override { return stays; }
    void OnActivated() override
    {
        calls.push_back(ID() + " on");
        UIPanel::OnActivated();
        locks = InteractionLocks({"gameplay", "deck", "physics"});
    }
    void OnDeactivated() override
    {
        calls.push_back(ID() + " off");
        // Release can come twice, since a sleeping panel that is closed is deactivated again; the
        // second must change nothing.
        locks.Release();
        UIPanel::OnDeactivated();
    }
    bool stays = false;
    InteractionLocks locks;
};

class Element : public Component, public IUIPanelElement {
public:
    void OnPanelStateChange(bool active) override { calls.push_back(active ? "element on" : "element off"); }
};

// A type of its own, so that looking a panel up by type finds those made from the templates and no
// plain TestPanel.
class SecondPanel : public TestPanel {};

std::vector<std::string> Take()
{
    return std::exchange(calls, {});
}

}  // namespace

class PanelStack : public InterfaceTest {
protected:
    PanelStack()
    {
        fronts = bus.AddListener<UIPanel::PanelChanged>([this](UIPanel::PanelChanged& change) {
            // A change without a panel is noted as "none"; this also happens when just the base
            // panel remains.
            posts.push_back(change.panel ? change.panel->ID() : "none");
            return ListenerResponse::Continue;
        });
        Take();
    }
    ~PanelStack() override { fronts.End(); }

    // The object is switched off before the panel is added, so nothing opens until a test asks for
    // it.
    template <class T = TestPanel>
    T& Add(std::string name)
    {
        SceneObject& object = runtime.world.Create(std::move(name));
        object.SetActive(false);
        return object.Add<T>();
    }
    std::vector<std::string> TakePosts() { return std::exchange(posts, {}); }

    std::vector<std::string> posts;
    engine::Subscription fronts;
};

TEST_F(PanelStack, OneIsInFrontAndTheOthersSleep)
{
    TestPanel &base = Add("base"), &a = Add("a"), &b = Add("b"), &c = Add("c");
    UIPanel::AddBasePanel(base);
    // The null entry shows that gaps in the list are skipped.
    a.panelElements = {&a.Object().AddChild("element").Add<Element>(), nullptr};

    a.SetActive(true);
    EXPECT_THAT(Take(), ElementsAre("base off", "a on", "element on"));
    b.SetActive(true);
    c.SetActive(true);
    EXPECT_THAT(Take(), ElementsAre("a off", "element off", "b on", "b off", "c on"));
    EXPECT_THAT(TakePosts(), ElementsAre("a", "b", "c"));

    a.SetActive(true);  // is open already, though not in front
    EXPECT_THAT(Take(), IsEmpty());
    // A panel in the middle leaves without a post, as the front one stays the same. Its place is
    // closed up: when c goes, a wakes.
    b.SetActive(false);  // from the middle
    EXPECT_EQ(UIPanel::ActivePanel(), &c);
    EXPECT_THAT(TakePosts(), IsEmpty());
    Take();

    c.SetActive(false);
    EXPECT_THAT(Take(), ElementsAre("c off", "a on"));
    a.Hide();
    EXPECT_THAT(Take(), ElementsAre("a off", "base on"));
    EXPECT_THAT(TakePosts(), ElementsAre("a", "none"));
}

TEST_F(PanelStack, LeavesNoLockBehind)
{
    TestPanel &a = Add("a"), &b = Add("b");
    // Three rounds, so that a lock left behind or given back twice would show in the counts.
    for (int i = 0; i < 3; ++i) {
        a.SetActive(true);
        b.SetActive(true);
        a.SetActive(false);  // asleep: it closes a second time
        b.SetActive(false);
    }
    a.SetActive(true);
    // Destroyed while in front and holding its locks, which nobody closes by hand.
    a.Object().Destroy();
    Frame(2);
    for (const char* lock : {"gameplay", "deck", "physics", "ui"})
        EXPECT_EQ(IRaycaster::CountLocks(lock), 0) << lock;
}

TEST_F(PanelStack, WhatLiesBelowADestroyedPanelWakes)
{
    TestPanel &base = Add("base"), &a = Add("a"), &b = Add("b");
    UIPanel::AddBasePanel(base);
    a.SetActive(true);
    b.SetActive(true);
    Take();
    // DestroyNow works without a frame, so the panel below has to wake within the call.
    b.Object().DestroyNow();
    EXPECT_THAT(Take(), ElementsAre("b off", "a on"));
    a.Object().DestroyNow();
    EXPECT_THAT(Take(), ElementsAre("a off", "base on"));
    // The base panel is awake again, yet the stack is empty.
    EXPECT_THAT(UIPanel::ActivePanelStack(), IsEmpty());
}

TEST_F(PanelStack, ExitsAskThePanel)
{
    TestPanel &a = Add("a"), &shop = Add("shop"), &c = Add("c");
    // With nothing open there is nothing to leave, and the answer is false.
    EXPECT_FALSE(UIPanel::ExitActivePanel());
    for (TestPanel* panel : {&a, &shop, &c})
        panel->SetActive(true);
    shop.stays = true;
    // Being kept on top stops the single exit below, while the exit from all panels passes over
    // it.
    c.keepOnTop = true;
    EXPECT_FALSE(UIPanel::ExitActivePanel());
    UIPanel::ExitAllPanels();  // locked ones too, but not those that ignore it, nor what lies below
    EXPECT_EQ(UIPanel::ActivePanel(), &shop);
    // A panel counts as active while it is open, even asleep below another.
    EXPECT_TRUE(a.Active());
    EXPECT_FALSE(UIPanel::ExitActivePanel());
}

TEST_F(PanelStack, PanelsAreMadeFromTheirTemplates)
{
    // The object's name decides the priority: 1 for "low", 3 for the others. The template under
    // "late" also makes an object named "low", so it gets 1 as well.
    const auto build = [](SceneObject& object) { object.Add<SecondPanel>().priority = object.Name() == "low" ? 1 : 3; };
    engine::Assets::AddTemplate("uipanel/secondpanel", {}, build, "second");
    engine::Assets::AddTemplate("uipanel/first", {}, build, "first");
    engine::Assets::AddTemplate("uipanel/other", {}, build, "other");
    engine::Assets::AddTemplate("uipanel/low", {}, build, "low");
    engine::Assets::AddTemplate("uipanel/late", {}, build, "low");
    problems.clear();

    // Without a name the type's own, in lower case, leads to the template. The second request
    // comes before the first is done and must end with the same panel, not another on the stack.
    const auto shown = UIPanel::ShowPanel<SecondPanel>();
    const auto tappedTwice = UIPanel::ShowPanel<SecondPanel>();
    Frame(3);
    ASSERT_TRUE(shown.HasSucceeded());
    SecondPanel* panel = shown.Result().Get();
    ASSERT_TRUE(panel);
    EXPECT_EQ(tappedTwice.Result().Get(), panel);
    EXPECT_EQ(UIPanel::ActivePanelStack().size(), 1u);
    EXPECT_EQ(UIPanel::ActivePanel(), panel);
    EXPECT_EQ(UIPanel::GetPanel<SecondPanel>(), panel);

    // One that matters as much lies on top, also if both are asked for in the same moment.
    panel->SetActive(false);
    const auto first = UIPanel::ShowPanel<SecondPanel>("first"), other = UIPanel::ShowPanel<SecondPanel>("other");
    Frame(3);
    ASSERT_TRUE(first.Result() && other.Result());
    EXPECT_EQ(UIPanel::ActivePanelStack().size(), 2u);
    EXPECT_EQ(UIPanel::ActivePanel(), other.Result().Get());
    other.Result()->SetActive(false);
    first.Result()->SetActive(false);
    panel->SetActive(true);

    // Priority 1 cannot go above the open panel with 3: the request ends without a panel and
    // leaves a message in the log.
    const auto low = UIPanel::ShowPanel<SecondPanel>("low");
    Frame(3);
    EXPECT_FALSE(low.Result());
    EXPECT_THAT(TakeProblems(), ElementsAre("Panel low could not be instantiated"));

    UIPanel::TogglePanel<SecondPanel>();
    EXPECT_FALSE(panel->Active());
    // Nothing is open when this is asked for, but the panel with priority 3 opens before it is
    // ready. It is overtaken, which is no error, so nothing is logged.
    const auto overtaken = UIPanel::ShowPanel<SecondPanel>("late");
    panel->SetActive(true);
    Frame(3);
    EXPECT_FALSE(overtaken.Result());
    EXPECT_THAT(TakeProblems(), IsEmpty());
    panel->SetActive(false);
    // The panel exists already, so the task is done without a frame.
    const auto again = UIPanel::ShowPanel<SecondPanel>();  // the same one, at once
    ASSERT_TRUE(again.IsDone());
    EXPECT_EQ(again.Result().Get(), panel);

    panel->keepOnTop = true;
    // Refused before anything is made, because the front panel is kept on top. Unlike the case
    // above there is no wait and no message.
    const auto refused = UIPanel::ShowPanel<SecondPanel>("low");
    EXPECT_TRUE(refused.IsDone() && !refused.Result());
    EXPECT_THAT(TakeProblems(), IsEmpty());
    UIPanel::TogglePanel<SecondPanel>();  // asks no lock
    EXPECT_FALSE(panel->Active());
}

TEST_F(PanelStack, WaitsEndWhenAPanelCloses)
{
    TestPanel& a = Add("a");
    a.SetActive(true);
    const Task<void> wait = a.WaitForDeactivation();
    Frame(2);
    EXPECT_FALSE(wait.IsDone());
    a.SetActive(false);
    // The wait is resumed by a frame, not by the closing itself.
    Frame();
    EXPECT_TRUE(wait.HasSucceeded());
}

TEST_F(PanelStack, HighlightedPanelsFollowTheirObject)
{
    SceneObject& object = runtime.world.Create("glossary");
    object.SetActive(false);
    auto& panel = object.Add<HighlightedPanel>();
    panel.highlightedComponents = {"Money"};
    // With this off the object leads: switching it on opens the panel and switching it off closes
    // it.
    panel.setObjectActiveState = false;
    object.SetActive(true);
    EXPECT_TRUE(panel.Active());
    EXPECT_TRUE(UIHighlight::ActiveHighlight().ContainsHighlight("Money"));

    // Empty lists of calls replace what a panel does when it falls asleep and wakes.
    TestPanel& other = Add("other");
    // An empty list is not the same as none: with none the panel would do its usual work, with an
    // empty one it does nothing, and the highlight stays in force.
    panel.onSleep.emplace();
    panel.onWake.emplace();
    other.SetActive(true);
    other.SetActive(false);
    EXPECT_TRUE(UIHighlight::ActiveHighlight().ContainsHighlight("Money"));

    object.SetActive(false);
    EXPECT_FALSE(panel.Active());
    // A priority of -1 stands for no highlight in force.
    EXPECT_EQ(UIHighlight::ActiveHighlight().priority, -1);

    // Now the panel leads and switches its object on. The object going off does not close it, but
    // destroying the object does.
    panel.setObjectActiveState = true;
    panel.SetActive(true);
    EXPECT_TRUE(object.IsActive());
    object.SetActive(false);  // from outside: stays open
    EXPECT_TRUE(panel.Active());
    object.Destroy();
    Frame();
    EXPECT_EQ(UIPanel::ActivePanel(), nullptr);
}

}  // namespace Scrumble
