/*
 * Checks which highlight is in force and which parts of the interface a lock closes. Owners and a
 * bus listener write into one log, so a test can compare the order of an owner's calls with the
 * posts that tell others about them. Take hands out the log and empties it, so each expectation
 * covers what happened since the last one. The lock test uses real taps on two nested layers and
 * counts clicks.
 */
#include "InterfaceTest.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/RectTransform.h"
#include "game/interface/FindUICamera.h"
#include "game/interface/InteractionLocks.h"

using testing::ElementsAre;

namespace Scrumble {

namespace {

// A highlight owner that records its calls. The log must be set before it is pushed, since
// entering and leaving write through the pointer unchecked; Add does this.
class Owner : public Component, public UIHighlight::IHighlighter {
public:
    int priority = 0;
    bool wants = true;
    std::vector<std::string>* log = nullptr;

    std::string ID() const override { return Object().Name(); }
    bool EnableHighlight() const override { return wants; }
    void EnterHighlight(UIHighlight::HighlightData& data) override
    {
        log->push_back(ID() + " enter");
        data.highlightedComponents.insert(ID() + " part");
    }
    void ExitHighlight(UIHighlight::HighlightData&) override { log->push_back(ID() + " exit"); }
    int Priority() const override { return priority; }
    bool HighlightActive() const override { return true; }
};

}  // namespace

class Highlights : public InterfaceTest {
protected:
    Highlights()
    {
        subscription = bus.AddListener<UIHighlight::HighlightData>([this](UIHighlight::HighlightData& data) {
            // A record that is off has an empty ID here, which is why the tests expect "post  off"
            // with two blanks.
            log.push_back("post " + data.highlightID + (data.enabled ? "" : " off"));
            return ListenerResponse::Continue;
        });
    }
    // The callback writes to log, so listening ends before the members are destroyed.
    ~Highlights() override { subscription.End(); }
    Owner& Add(const char* name, int priority = 0)
    {
        auto& owner = runtime.world.Create(name).Add<Owner>();
        owner.priority = priority;
        owner.log = &log;
        return owner;
    }
    std::vector<std::string> Take() { return std::exchange(log, {}); }

    std::vector<std::string> log;
    engine::Subscription subscription;
};

TEST_F(Highlights, TheTopRecordIsInForce)
{
    Owner &low = Add("low", 1), &high = Add("high", 2), &guide = Add("guide", 2);
    // A record below the top's priority is refused (1 under 2), while an equal one goes on top (2
    // on 2).
    highlight->PushHighlight(high);
    highlight->PushHighlight(low);  // refused
    highlight->PushHighlight(guide);
    EXPECT_THAT(Take(), ElementsAre("high enter", "post high", "guide enter", "post guide"));
    EXPECT_TRUE(UIHighlight::ActiveHighlight().ContainsHighlight("guide part"));

    // Switching off keeps the records: the active priority is -1 meanwhile, and switching on
    // enters guide again without a new push.
    highlight->ToggleHighlights(false);
    EXPECT_EQ(UIHighlight::ActiveHighlight().priority, -1);
    Frame();
    highlight->ToggleHighlights(true);
    EXPECT_THAT(Take(), ElementsAre("post  off", "guide enter", "post guide"));

    // Popping guide enters high again and logs no exit. The exit comes with the last record, when
    // none is left to take over, and an unknown ID changes nothing.
    highlight->PopHighlight(guide);
    highlight->PopHighlight("no such id");
    highlight->PopHighlight("high");
    EXPECT_THAT(Take(), ElementsAre("high enter", "post high", "high exit", "post  off"));
}

TEST_F(Highlights, AnOwnerThatGoesTakesItsRecordAlong)
{
    Owner &first = Add("first"), &second = Add("second");
    first.wants = false;
    highlight->PushHighlight(first);  // doesn't want it
    EXPECT_THAT(Take(), testing::IsEmpty());
    // EnableHighlight is asked when the owner itself is pushed, but not for a record with its own
    // ID. Such a record still enters through its owner, hence "first enter" and then "post step"
    // below.
    highlight->PushHighlight("step", first, 0, {"Money"});  // nobody asks here
    highlight->PushHighlight(second);
    Take();
    second.Object().Destroy();
    Frame(2);
    EXPECT_THAT(Take(), ElementsAre("first enter", "post step"));
    EXPECT_TRUE(UIHighlight::ActiveHighlight().ContainsHighlight("Money"));
}

TEST_F(Highlights, LocksCloseWhatNamesThem)
{
    SceneObject& root = runtime.world.Create("uimain");
    Build::Screen(root, {.lock = "gameplay"});
    SceneObject& deck = Build::Box(root, "deck", {100, 100, 200, 200});
    Build::Layer(deck, {.lock = "deck"});
    int hand = 0, drawn = 0;
    // Only the width and height of the area are used; the button sits in the middle of its parent.
    // It is enabled last, when its image and size are there.
    const auto add = [&](SceneObject& parent, Build::Area area, int& count) {
        UIButton& button = parent.AddChild("button").AddDisabled<UIButton>();
        button.Object().Add<engine::Image>();
        button.Object().MakeRect().SetSize({area.width, area.height});
        button.SetEnabled(true);
        button.onClick.Add([&count] { ++count; });
        return button.Object().Position();
    };
    Frame();
    add(root, {0, 0, 100, 100}, hand);
    add(deck, {0, 0, 100, 100}, drawn);
    const Vector2 handPlace{960, 540}, deckPlace{200, 200};

    // Locks are counted: two added and one removed leave gameplay closed, and removing an unknown
    // one does no harm. The deck lies inside the locked root but answers to its own lock, so its
    // tap counts.
    IRaycaster::AddRaycasterLock({"gameplay", "gameplay"});
    IRaycaster::RemoveRaycasterLock({"gameplay", "unknown"});
    IRaycaster::UpdateLocks(&root);
    Tap(handPlace);
    Tap(deckPlace);
    EXPECT_EQ(hand, 0);
    EXPECT_EQ(drawn, 1);

    IRaycaster::RemoveRaycasterLock({"gameplay"});
    {
        // Now the other way round: the hand is open, the deck is closed, and the lock ends with
        // this block.
        const InteractionLocks lock({"deck"});
        IRaycaster::UpdateLocks(&root);
        Tap(handPlace);
        Tap(deckPlace);
    }
    EXPECT_EQ(hand, 1);
    EXPECT_EQ(drawn, 1);
    EXPECT_FALSE(IRaycaster::LockActive("deck"));

    // Locks of a table that was cleared are not given back from the new one.
    InteractionLocks old({"ui"});
    IRaycaster::ClearLocks();
    const InteractionLocks current({"ui"});
    old.Release();
    // The count went from 1 to 0 with the clearing and to 1 with current; the late Release left it
    // there.
    EXPECT_EQ(IRaycaster::CountLocks("ui"), 1);
}

}  // namespace Scrumble
