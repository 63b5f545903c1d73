/*
 * Checks object pools, things that are disposed of after a time, and events that reach only
 * listeners of the right type. The pool tests record the callbacks or destroy an object behind the
 * pool's back. The disposables move from an active list to a queue in one update, and the events
 * go through the untyped interface, so the sorting by type is tested as well.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/objects/World.h"
#include "foundation/pools/Disposables.h"
#include "foundation/pools/ObjectPool.h"
#include "foundation/pools/Pooling.h"
#include "foundation/pools/UtilityEvents.h"

namespace {

using namespace Tamsel;
using testing::ElementsAre;

TEST(ObjectPool, HandsOutWhatCameBackLast)
{
    int made = 0;
    std::vector<std::string> calls;
    // Makes a callback that records its name with the number of the item, so the order of all
    // calls can be compared in one list.
    const auto note = [&](const char* what) {
        return [&calls, what](int*& i) { calls.push_back(what + std::to_string(*i)); };
    };
    std::vector<std::unique_ptr<int>> items;
    // The items belong to the list above and the pool only handles their addresses, so being
    // destroyed is just a note here. The last argument is how many unused items the pool keeps.
    Pooling::ObjectPool<int*> pool(
        [&] {
            items.push_back(std::make_unique<int>(++made));
            return items.back().get();
        },
        note("get"), note("release"), note("destroy"), true, 10, 2);

    int *one = pool.Get(), *two = pool.Get(), *three = pool.Get();
    pool.Release(one);
    pool.Release(two);
    // One is already back in the pool. The refused call must not reach the callback, or "release1"
    // would appear twice below.
    EXPECT_THROW(pool.Release(one), std::logic_error);
    pool.Release(three);
    // Two unused items are the limit, so the third is released and then destroyed at once, and no
    // longer counts.
    EXPECT_THAT(calls, ElementsAre("get1", "get2", "get3", "release1", "release2", "release3", "destroy3"));
    EXPECT_EQ(pool.CountAll(), 2);
    EXPECT_EQ(pool.Get(), two);
    EXPECT_EQ(pool.CountActive(), 1);
    // Removing an item takes it out without destroying it. Once added again, it is destroyed by
    // Clear like any other unused one.
    EXPECT_TRUE(pool.Remove(one));
    pool.Add(one);
    pool.Clear();
    EXPECT_EQ(calls.back(), "destroy1");
    EXPECT_EQ(pool.CountInactive(), 0);

    // A pool needs a function that makes items and room for at least one.
    EXPECT_THROW(Pooling::ObjectPool<int*>(nullptr), std::invalid_argument);
    EXPECT_THROW(Pooling::ObjectPool<int*>([] { return nullptr; }, {}, {}, {}, true, 1, 0), std::invalid_argument);
}

TEST(ObjectPool, PassesOverThoseThatHaveGone)
{
    engine::World world;
    Pooling::ObjectPool<engine::Ref<engine::SceneObject>> pool([&] { return &world.Create("particle"); });
    const auto first = pool.Get(), second = pool.Get();
    pool.Release(first);
    pool.Release(second);
    second->Destroy();
    // The object is only gone for good once the frame has run. It came back last, so the pool
    // would hand it out first if it didn't check.
    world.Frame(0.02);
    EXPECT_EQ(pool.Get(), first);
    EXPECT_EQ(pool.CountAll(), 1);
}

class Spark : public IManagedDisposableDuration {
public:
    explicit Spark(float duration) : duration(duration) {}
    float Duration() const override { return duration; }
    void Dispose() override { ++disposed; }
    float duration;
    int disposed = 0;
};

// Holds the two lists that the update works on: the running ones and those whose time is up.
struct Sparks : IDisposableManager<Spark> {
    std::vector<SerInt<Spark>>& Active() override { return active; }
    std::vector<SerInt<Spark>>& RemoveQueue() override { return queue; }
    std::vector<SerInt<Spark>> active, queue;
    static std::vector<float> Durations(const std::vector<SerInt<Spark>>& sparks)
    {
        std::vector<float> durations;
        for (const SerInt<Spark>& spark : sparks)
            durations.push_back(spark->duration);
        return durations;
    }
};

TEST(Disposables, GoWhenTheirTimeIsUp)
{
    Sparks sparks;
    // A duration of -1 means no end, and a value within rounding of it counts as the same. Other
    // values of 0 or less have ended, so 0 and -0.5 go while 0.25 stays.
    for (const float duration : {0.0f, -1.0f, -0.5f, 0.25f, -1.0000001f})
        sparks.active.emplace_back(std::make_shared<Spark>(duration));
    sparks.active.emplace_back();  // has gone by itself
    // The references stay good because the entries are shared and the ended one lives on in the
    // queue.
    Spark &ended = *sparks.active[0], &running = *sparks.active[3];
    DisposableExtensions::UpdateRemovables(sparks);
    // The empty entry is dropped without reaching the queue, and the others keep their order.
    EXPECT_THAT(Sparks::Durations(sparks.active), ElementsAre(-1, 0.25f, -1.0000001f));
    EXPECT_THAT(Sparks::Durations(sparks.queue), ElementsAre(0, -0.5f));
    EXPECT_EQ(ended.disposed, 1);

    DisposableExtensions::ForceDispose(ended);
    DisposableExtensions::ForceDispose(running);
    // The update had already disposed of this one once. Having ended, it gets one more call, while
    // the running one gets two.
    EXPECT_EQ(ended.disposed, 2);
    EXPECT_EQ(running.disposed, 2) << "asked to be queued, then ended";
}

struct Whistle : Utility::IEventTrigger, Utility::IEventTriggerOf<int> {
    void Trigger() override { calls += "plain "; }
    void Trigger(int data) override { calls += std::to_string(data) + " "; }
    std::string calls;
};

struct Bell : Utility::IEvent {};
// Keeps plain addresses, so a listener has to be removed before it is destroyed. Events go through
// the untyped OnEvent of the listener, which passes them on to OnTypedEvent.
struct Door : Utility::EventType<Bell>::IPoster {
    using Listener = Utility::EventType<Bell>::IListener;
    void AddTypedListener(Listener& listener) override { listeners.push_back(&listener); }
    void RemoveTypedListener(Listener& listener) override { std::erase(listeners, &listener); }
    void PostTyped(Bell& event) override
    {
        for (Listener* listener : listeners)
            listener->OnEvent(*this, event);
    }
    std::vector<Listener*> listeners;
};
struct Guest : Door::Listener {
    void OnTypedEvent(Utility::IEventPoster&, Bell&) override { ++heard; }
    int heard = 0;
};
// Isn't a listener for bells, so it must never be called and fails the test if it is.
struct Deaf : Utility::IEventListener {
    void OnEvent(Utility::IEventPoster&, Utility::IEvent&) override { FAIL(); }
};

TEST(UtilityEvents, ReachThoseOfTheRightKind)
{
    Whistle trigger;
    Utility::EventExtensions::Activate(trigger);
    Utility::EventExtensions::Activate(trigger, 5);
    // There is no trigger for texts, so the plain one is used in its place.
    Utility::EventExtensions::Activate(trigger, std::string("other"));
    EXPECT_EQ(trigger.calls, "plain 5 plain ");

    Door door;
    Guest guest;
    Deaf deaf;
    Utility::IEventPoster& poster = door;
    poster.AddListener(guest);
    poster.AddListener(deaf);
    Bell bell;
    poster.Post(bell);
    // This isn't a bell, so the guest must not hear it and the count stays at 1.
    poster.Post(trigger);
    EXPECT_EQ(guest.heard, 1);
    poster.RemoveListener(guest);
    poster.Post(bell);
    EXPECT_EQ(guest.heard, 1);
}

}  // namespace
