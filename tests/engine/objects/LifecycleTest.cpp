/*
 * Fixes the order in which a World calls the hooks of its components, and what happens when hooks
 * create, move or destroy objects. Witness components, systems and waiting coroutines all write
 * their names into one shared list. A test changes the world, runs a frame, and compares the list
 * with the order it expects. Take empties the list, so each comparison covers only what was heard
 * since the last one.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/objects/World.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// Has to outlive the world: the fixture destroys its world after TearDown, and witnesses that are
// left still write here from their destructors.
std::vector<std::string> calls;

/// Writes down every hook that it hears, and can act inside one of them.
class Witness : public Component {
public:
    explicit Witness(std::string name, std::function<void(const std::string&)> react = {})
        : name_(std::move(name)), react_(std::move(react))
    {
    }
    // The reaction hears "gone" too, possibly when the test function has returned. It should
    // therefore look at the name of the hook before it touches anything captured by reference.
    ~Witness() override { Note("gone"); }

    // Gives access to the reaction after the component was made, for reactions that are set in the
    // middle of a test.
    std::function<void(const std::string&)>& React() { return react_; }

private:
    void Note(const char* hook)
    {
        // Noted before the reaction runs, so whatever the reaction sets off stands behind its
        // cause in the list.
        calls.push_back(name_ + " " + hook);
        if (react_)
            react_(hook);
    }
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnStep(float) override { Note("step"); }
    void OnFrame(float) override { Note("frame"); }
    void OnLateFrame(float) override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }

    std::string name_;
    std::function<void(const std::string&)> react_;
};

class Lifecycle : public testing::Test {
protected:
    void SetUp() override { calls.clear(); }
    void TearDown() override { calls.clear(); }
    std::vector<std::string> Take() { return std::exchange(calls, {}); }

    World world;
};

}  // namespace

namespace {

// Goes on after its wait even though the tests drop the returned Task. The name is taken by value
// because the caller's text is gone by the time the coroutine continues.
Task<void> Wait(TimeWait::Kind kind, std::string name)
{
    TimeWait wait(kind);
    co_await wait;
    calls.push_back(name);
}

}  // namespace

// The rules of the game rest on this order: change it only together with all that is built on it.
TEST_F(Lifecycle, CallsEverythingInTheOrderOfAFrame)
{
    // In the order of Phase, with one name for each value below Count, since the loop uses the
    // number of the phase as index.
    const char* phases[] = {"devices", "solve",      "contacts", "payout",    "interface",
                            "tweens",  "animations", "layout",   "particles", "draw"};
    for (int i = 0; i < int(Phase::Count); ++i)
        world.AddSystem(Phase(i), [name = phases[i]] { calls.push_back(name); });

    SceneObject& object = world.Create("dog");
    object.Add<Witness>("a");
    EXPECT_THAT(Take(), ElementsAre("a create", "a enable"));
    object.AddDisabled<Witness>("silent");
    EXPECT_THAT(Take(), ElementsAre("silent create"));
    // The tail is added first, yet the puppy hears its hooks first: an object comes before its
    // children, whatever the order of building.
    Template puppy("puppy", [](SceneObject& root) {
        root.AddChild("tail").Add<Witness>("tail");
        root.Add<Witness>("puppy");
    });
    world.Spawn(puppy, &object);
    EXPECT_THAT(Take(), ElementsAre("puppy create", "puppy enable", "tail create", "tail enable"));

    // Begun in another order than they end, so that the list shows the moment of each wait and not
    // the order of these calls.
    Wait(TimeWait::Kind::Frame, "waited for a frame");
    Wait(TimeWait::Kind::GameTime, "waited for a delay");
    Wait(TimeWait::Kind::Step, "waited for a step");
    Wait(TimeWait::Kind::EndOfFrame, "waited for the end");
    // Long enough for two steps. Everything starts before the first of them, and whoever waits for
    // a step goes on after one full step with its payout, not after both.
    world.Frame(0.04);
    EXPECT_THAT(Take(),
                ElementsAre("devices",                                                           //
                            "a start", "puppy start", "tail start",                              //
                            "a step", "puppy step", "tail step", "solve", "contacts", "payout",  //
                            "waited for a step",                                                 //
                            "a step", "puppy step", "tail step", "solve", "contacts", "payout",  //
                            "interface", "a frame", "puppy frame", "tail frame",                 //
                            "waited for a frame", "waited for a delay", "tweens", "animations",  //
                            "a late", "puppy late", "tail late", "waited for the end",           //
                            "layout", "particles", "draw"));

    // What comes in a hook starts before the next one of its own; what is marked in a hook goes on until the sweep.
    object.FindChild("puppy")->Destroy();
    // Set off only once, as done lives in the lambda and is changed there, hence mutable. The
    // newcomer misses the frame hook that is under way, but starts in time for the late one.
    object.Get<Witness>()->React() = [&, done = false](const std::string& hook) mutable {
        if (hook != "frame" || std::exchange(done, true))
            return;
        world.Create("newcomer").Add<Witness>("b");
        object.Destroy();
        EXPECT_TRUE(object.IsDestroyed());
    };
    world.Frame(0.001);  // no step is due
    // The sweep goes through all that is marked in three rounds: first every disable, then every
    // destroy, and only then the destructors. So in its last hook a component still finds the
    // others. "silent" was never enabled and hears no disable.
    EXPECT_THAT(Take(), ElementsAre("devices", "interface", "a frame", "b create", "b enable", "puppy frame",
                                    "tail frame", "tweens", "animations",                            //
                                    "b start", "a late", "puppy late", "tail late", "b late",        //
                                    "a disable", "puppy disable", "tail disable",                    //
                                    "a destroy", "silent destroy", "puppy destroy", "tail destroy",  //
                                    "puppy gone", "tail gone", "a gone", "silent gone",              //
                                    "layout", "particles", "draw"));
}

TEST_F(Lifecycle, TemplatesSetTheirValuesBeforeAnyHookRuns)
{
    Template dog("dog", [](SceneObject& root) {
        root.Add<Witness>("root 1");
        root.AddChild("tail").Add<Witness>("tail");
        root.Add<Witness>("root 2");
        SceneObject& sleeping = root.AddChild("trait");
        sleeping.SetActive(false);
        sleeping.Add<Witness>("trait");
    });
    // The function given here runs after the template has built everything and before the first
    // create, so it can still set values that the hooks will read.
    SceneObject& object = world.Spawn(dog, nullptr, [](SceneObject&) { calls.push_back("prepared"); });
    EXPECT_THAT(Take(), ElementsAre("prepared", "root 1 create", "root 1 enable", "root 2 create", "root 2 enable",
                                    "tail create", "tail enable"));
    EXPECT_EQ(object.Name(), "dog");

    // What lies in an inactive object hasn't even heard create; both hooks come when it is first
    // activated.
    object.FindChild("trait")->SetActive(true);
    EXPECT_THAT(Take(), ElementsAre("trait create", "trait enable"));

    world.Prototype(dog);
    // True includes what is inactive: two on the root, one on the tail and one on the trait. None
    // of the four has heard a hook, as a prototype is built but not brought to life.
    EXPECT_EQ(world.Prototype(dog).GetAllInChildren<Witness>(true).size(), 4u);
    EXPECT_THAT(Take(), ElementsAre());
}

TEST_F(Lifecycle, StartComesLateAndOnlyOnce)
{
    SceneObject& object = world.Create("dog");
    Witness& a = object.AddDisabled<Witness>("a");
    // A frame passes while the component is disabled, and that must not count as its start.
    world.Frame(0.001);
    Take();
    a.SetEnabled(true);
    EXPECT_THAT(Take(), ElementsAre("a enable"));
    // Switched off and on again before its first frame, it must still start just once. The same is
    // repeated below after the start, when no second one may follow.
    a.SetEnabled(false);
    a.SetEnabled(true);
    Take();
    world.Frame(0.001);
    EXPECT_THAT(Take(), ElementsAre("a start", "a frame", "a late"));
    a.SetEnabled(false);
    a.SetEnabled(true);
    Take();
    world.Frame(0.001);
    EXPECT_THAT(Take(), ElementsAre("a frame", "a late"));

    object.Add<Witness>("marked").Destroy();
    world.Frame(0.001);
    EXPECT_THAT(calls, testing::Not(testing::Contains("marked start")));
    EXPECT_THAT(calls, testing::Contains("marked destroy"));
}

// Whatever a hook does to the objects around it, nothing may be called twice, forgotten or touched after its end.
TEST_F(Lifecycle, SurvivesSpawningAndDestroyingInsideEveryHook)
{
    // Sixteen rounds: each of the eight hooks once with Destroy, which only marks, and once with
    // DestroyNow, which ends the object while its own hook is still running.
    for (const std::string hook : {"create", "enable", "start", "step", "frame", "late", "disable", "destroy"}) {
        for (const bool now : {false, true}) {
            SCOPED_TRACE(hook + (now ? " now" : ""));
            Take();
            SceneObject& owner = world.Create("owner");
            Ref<SceneObject> other = &world.Create("other");
            other->Add<Witness>("other");
            // Has to be set before the witness is added, because Add already calls create and
            // enable, and the reaction uses it there.
            Ref<SceneObject> self = &owner;
            bool done = false;
            owner.Add<Witness>("owner", [&, hook, now](const std::string& heard) {
                if (heard != hook || std::exchange(done, true))
                    return;
                self->AddChild("born").Add<Witness>("child");
                world.Create("born too").Add<Witness>("newcomer");
                if (now) {
                    other->DestroyNow();
                    // In these two hooks the owner is already ending, so it isn't asked to end
                    // once more.
                    if (hook != "disable" && hook != "destroy")
                        self->DestroyNow();
                } else {
                    other->Destroy();
                    self->Destroy();
                }
            });
            world.Frame(0.02);
            // Still there if the hook in question is disable or destroy, which come only with the
            // end. Destroying it now sets them off in the next frame.
            if (self)
                self->Destroy();
            world.Frame(0.02);
            EXPECT_TRUE(done);
            EXPECT_FALSE(self);
            EXPECT_FALSE(other);
            for (const char* name : {"owner", "other", "child"}) {
                EXPECT_EQ(std::count(calls.begin(), calls.end(), name + std::string(" destroy")), 1) << name;
                EXPECT_EQ(std::count(calls.begin(), calls.end(), name + std::string(" gone")), 1) << name;
            }
            // The newcomer belongs to nobody who ends, so it is removed by hand. Otherwise the
            // next round would find two of that name, and the count at the end wouldn't be 0.
            world.FindObject("born too")->DestroyNow();
        }
    }
    EXPECT_EQ(world.CountObjects(), 0);
}

// Panels come to the front when they open, and some take others away.
TEST_F(Lifecycle, NobodyIsForgottenWhenHooksReorderAndRemove)
{
    SceneObject& menu = world.Create("menu");
    // Inactive while it is being built, so that all hooks come together in the one call of
    // SetActive below.
    menu.SetActive(false);
    menu.Add<Witness>("single", [&](const std::string& hook) {
        // Get finds the first witness, which is this one. It removes itself while the components
        // of the menu are being gone through, and "menu" must not be skipped for it.
        if (hook == "enable")
            menu.Get<Witness>()->DestroyNow();
    });
    menu.Add<Witness>("menu");
    for (const char* name : {"a", "b", "c"}) {
        SceneObject& panel = menu.AddChild(name);
        panel.Add<Witness>(name, [&panel](const std::string& hook) {
            // Moves the panel to the end while its siblings are still being enabled. Going by
            // index alone would fail here: after a has moved, the order is b, c, a, and index 1 is
            // c, so b would be left out.
            if (hook == "enable")
                panel.SetSiblingIndex(2);
        });
    }
    menu.SetActive(true);
    EXPECT_THAT(Take(),
                ElementsAre("single create", "single enable", "single disable", "single destroy", "menu create",
                            "menu enable", "a create", "a enable", "b create", "b enable", "c create", "c enable"));
}

TEST_F(Lifecycle, WhatIsAddedToAnEndedObjectEndsToo)
{
    SceneObject& object = world.Create("dog");
    object.DestroyNow();
    // The object has ended but isn't freed before the sweep, so the reference can still be used.
    // The child lives through create and enable, and the next frame ends it before it can start.
    object.AddChild("late").Add<Witness>("late");
    world.Frame(0.02);
    EXPECT_THAT(Take(), ElementsAre("late create", "late enable", "late disable", "late destroy", "late gone"));
    world.Frame(0.02);
    EXPECT_THAT(Take(), ElementsAre());
}

TEST_F(Lifecycle, ATemplateThatFailsLeavesNothing)
{
    // Fails when the child already exists, so there is something half built to clear away.
    Template broken("broken", [](SceneObject& root) {
        root.AddChild("half").Add<Witness>("half");
        throw std::runtime_error("no such bone");
    });
    EXPECT_THROW(world.Spawn(broken), std::runtime_error);
    EXPECT_THROW(world.Prototype(broken), std::runtime_error);
    EXPECT_THROW(world.Prototype(broken), std::runtime_error);
    EXPECT_EQ(world.CountObjects(), 0);
    world.Frame(0.02);
    // One for each attempt. Their hooks had not begun, so they hear neither create nor destroy.
    // Three and not two shows that the failed prototype wasn't kept but built again.
    EXPECT_THAT(Take(), ElementsAre("half gone", "half gone", "half gone"));
}

TEST_F(Lifecycle, ReferencesReadAsNullAfterTheLastHook)
{
    Ref<Witness> ref;
    bool answered = false;
    SceneObject& object = world.Create("dog");
    // The reference is set only when Add returns, which is early enough, as the reaction reads it
    // no sooner than in destroy. There it must still lead to the component and its object.
    ref = &object.Add<Witness>("a", [&](const std::string& hook) {
        if (hook == "destroy")
            answered = ref && ref->Object().Name() == "dog";
    });
    const Ref<Component> base = ref;
    const Ref<SceneObject> other = &world.Create("other");
    object.Destroy();
    // Destroy only marks, so the reference holds until the sweep in the next frame.
    EXPECT_TRUE(ref);
    world.Frame(0.001);
    EXPECT_TRUE(answered);
    EXPECT_FALSE(ref);
    EXPECT_EQ(ref.Get(), nullptr);
    // Both read as null by now, but they still know whom they meant: they equal each other and not
    // a reference to something else. The exact type can still be asked for as well.
    EXPECT_TRUE(base == ref);
    EXPECT_FALSE(base == other);
    EXPECT_TRUE(base.IsExactly<Witness>());
    EXPECT_FALSE(base.IsExactly<Component>());
}

TEST_F(Lifecycle, ScenesComeAndGoAsAWhole)
{
    // Static, because the last yard is still open when the test function returns, and its destroy
    // hook may write here after that. It is set anew below in case the test runs more than once.
    static bool closing;
    closing = false;
    world.RegisterScene("Gameplay", [&](Scene& scene) {
        SceneObject& yard = scene.Create("yard");
        // The address is copied, since the local reference yard ends with this function, long
        // before the hook runs.
        yard.Add<Witness>("yard", [&, object = &yard](const std::string& hook) {
            if (hook == "destroy")
                closing = object->GetScene().IsClosing();
        });
        scene.Create("hand").Add<Witness>("hand");
    });
    SceneObject& manager = world.Create("manager");
    world.KeepAcrossScenes(manager);
    const int before = world.CountObjects();
    for (int i = 0; i < 20; ++i) {
        const Task<void> loading = world.LoadScene("Gameplay");
        // A scene isn't changed in the middle of things: the call only asks for it, and the next
        // frame does it.
        EXPECT_FALSE(loading.IsDone());
        world.Frame(0.02);
        EXPECT_TRUE(loading.HasSucceeded());
        EXPECT_EQ(world.ActiveScene().Name(), "Gameplay");
        // The two objects of the scene are replaced and don't pile up, while the manager stays: 1
        // + 2 each time.
        EXPECT_EQ(world.CountObjects(), before + 2);
    }
    EXPECT_TRUE(closing);
    EXPECT_TRUE(world.FindObject("manager"));
}

TEST_F(Lifecycle, WhatLastHooksDoToSceneThatIsLeftGoesWithIt)
{
    world.RegisterScene("Shop", [&](Scene& scene) {
        scene.Create("crate").Add<Witness>("crate", [&](const std::string& hook) {
            if (hook == "destroy") {
                world.Create("gift").Add<Witness>("gift");
                // Asks for a third scene while the second is on its way. Both changes happen in
                // the same frame: Gameplay counts as loaded, but Menu is the one that remains.
                world.LoadScene("Menu");
            }
        });
    });
    world.RegisterScene("Gameplay", [](Scene&) {});
    world.RegisterScene("Menu", [](Scene& scene) { scene.Create("title"); });
    world.LoadScene("Shop");
    world.Frame(0.02);
    Take();
    const Task<void> loading = world.LoadScene("Gameplay");
    world.Frame(0.001);
    EXPECT_TRUE(loading.HasSucceeded());
    EXPECT_EQ(world.ActiveScene().Name(), "Menu");
    EXPECT_TRUE(world.FindObject("title"));
    EXPECT_EQ(world.CountObjects(), 1);
    // The gift was made while the shop was closing. It still belongs to the shop and ends with it,
    // without ever starting, so the title is the one object left.
    EXPECT_THAT(Take(),
                ElementsAre("crate start", "crate frame", "crate late", "crate disable", "crate destroy", "gift create",
                            "gift enable", "crate gone", "gift disable", "gift destroy", "gift gone"));
}

TEST_F(Lifecycle, PlacesFollowTheirParents)
{
    SceneObject& parent = world.Create("parent");
    parent.SetPosition({1, 2, 3});
    parent.SetAngle(90);
    parent.SetLocalScale(2);
    SceneObject& child = parent.AddChild("child");
    // Scaled by 2 this is (2, 0), turned by 90 degrees (0, 2), and moved by the parent's (1, 2) it
    // ends at (1, 4).
    child.SetLocalPosition({1, 0, 0});
    EXPECT_NEAR(child.Position().x, 1, 1e-5);
    EXPECT_NEAR(child.Position().y, 4, 1e-5);
    // Keeps the place in the world, so the angle and scale of the parent pass into the child's own
    // values.
    child.SetParent(nullptr);
    EXPECT_NEAR(child.Position().y, 4, 1e-5);
    EXPECT_NEAR(child.Angle(), 90, 1e-3);
    EXPECT_NEAR(child.LocalScale().x, 2, 1e-5);
    // With false the local numbers stay as they are, here a y of 4, and the place in the world
    // changes instead.
    child.SetParent(&parent, false);
    EXPECT_NEAR(child.LocalPosition().y, 4, 1e-5);
}
