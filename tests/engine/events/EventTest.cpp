#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/objects/World.h"

using namespace engine;
using testing::ElementsAre;

TEST(Event, SkipsWhoLeavesAndLetsNewcomersWait)
{
    Event<int> event;
    std::vector<std::string> heard;
    Subscription last;
    event.Add([&](int) {
        heard.push_back("first");
        last.End();
        event.Add([&](int) { heard.push_back("new"); });
    });
    last = event.Add([&](int) { heard.push_back("last"); });
    event(1);
    EXPECT_THAT(heard, ElementsAre("first"));
    EXPECT_EQ(event.Count(), 2u);
}

TEST(Event, MayDieWhileItIsRaised)
{
    auto event = std::make_unique<Event<>>();
    int calls = 0;
    event->Add([&] { event.reset(); });
    event->Add([&] { ++calls; });
    event->Raise();
    EXPECT_EQ(calls, 1);
}

namespace {

class Ear : public Component {
public:
    void Hear(int value)
    {
        sum += value;
        if (value == 100)
            Object().DestroyNow();
    }
    int sum = 0;
};

}  // namespace

TEST(Event, EndsWithTheComponentThatListens)
{
    World world;
    Event<int> event;
    SceneObject& object = world.Create("ear");
    Ear& ear = object.Add<Ear>();
    ear.Listen(event, &Ear::Hear);
    ear.Listen(event, &Ear::Hear);
    event(1);
    EXPECT_EQ(ear.sum, 2);
    ear.Unlisten(event, &Ear::Hear);
    ear.SetEnabled(false);
    event(1);
    EXPECT_EQ(ear.sum, 3);
    ear.Listen(event, &Ear::Hear);
    event(100);  // destroys the component in the middle of the walk
    event(1);
    EXPECT_EQ(event.Count(), 0u);
    world.Frame(0.02);
    event(1);
}

TEST(Event, ForgetsWhoEndedWithoutAWord)
{
    World world;
    detail::ListenerList list;
    const auto add = [&](Ref<Tracked> owner) {
        auto listener = std::make_shared<detail::ListenerBase>();
        listener->owned = true;
        listener->owner = std::move(owner);
        list.Add(listener);
    };
    add(&world.Create("stays"));
    for (int i = 0; i < 1000; ++i) {
        SceneObject& object = world.Create("goes");
        add(&object);
        object.DestroyNow();
    }
    EXPECT_EQ(list.Count(), 1u);
    EXPECT_LT(list.listeners.size(), 10u);
}

TEST(Shared, TellsTheNewestValueOnceAndNobodyAnOldOne)
{
    Shared<int> score;
    score.clamp = [](int value) { return std::max(0, value); };
    std::vector<std::string> heard;
    score.Add([&](int value) { heard.push_back("a" + std::to_string(value)); });
    score.Add([&](int value) {
        heard.push_back("b" + std::to_string(value));
        if (value == 50)
            score -= 75;
    });
    score.Add([&](int value) { heard.push_back("c" + std::to_string(value)); });
    score = 50;
    EXPECT_THAT(heard, ElementsAre("a50", "b50", "c0", "a0", "b0"));
    score = 0;
    score = -3;
    EXPECT_EQ(heard.size(), 5u);
}
