/*
 * Tests two kinds of events. Posted events are objects that go through their listeners in order,
 * may be changed or aborted on the way and give a combined answer. Named events pass a value to
 * their listeners and remember it. The fixture's listeners write their names to one string, so
 * most tests read the order of calls from it. Listeners that wait make progress when the runtime
 * runs a frame.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "game/common/GameEvents.h"
#include "game/shops/CardShop.h"
#include "game/shops/TagShop.h"
#include "support/Listening.h"

using namespace Scrumble;

namespace {

// An event of the match. Its listeners are removed when the gameplay events are cleared.
struct Sale : IEvent {
    int price = 10;
};
// An event of the application, whose listeners survive that.
struct Newspaper : IMetaEvent {};

/// Notes its name whenever it hears of a sale, and answers as told.
class Listener : public Component {
public:
    Listener(std::string name, std::string& heard, ListenerResponse answer = ListenerResponse::Continue)
        : name(std::move(name)), heard(heard), answer(answer)
    {
    }

    ListenerResponse OnSale(Sale& sale)
    {
        // The name is written before anything else, so a listener that throws or leaves still
        // shows that it was called.
        heard += name;
        if (leaves)
            GameEvents::RemoveListener(this, &Listener::OnSale);
        if (throws)
            throw std::runtime_error("no money");
        if (answer == ListenerResponse::EventUpdated)
            ++sale.price;
        return answer;
    }
    // Takes shared ownership because the event has to live across several frames. The name is
    // written after the wait, so the string shows when it finished, not when it was called.
    Task<ListenerResponse> OnSaleLater(std::shared_ptr<Sale> sale)
    {
        for (int i = 0; i < 3; ++i)
            co_await GameEvents::GameplayYield();
        ++sale->price;
        heard += name;
        co_return answer;
    }
    void OnNewspaper(Newspaper&) { heard += name; }
    void OnMoney(int amount) { heard += name + std::to_string(amount); }
    // An empty reference means that no shop is open.
    void OnShop(const Ref<Shop>& shop) { heard += shop ? "open" : "gone"; }

    std::string name;
    std::string& heard;
    ListenerResponse answer;
    bool throws = false, leaves = false;
};

class GameEventsTest : public testing::Test {
protected:
    // Gives each listener an object of its own, so one can be destroyed without the others. The
    // order of these calls is the order of subscription.
    Listener& Add(std::string name, ListenerResponse answer = ListenerResponse::Continue)
    {
        Listener& listener = runtime.world.Create(name).Add<Listener>(name, heard, answer);
        GameEvents::AddListener(&listener, &Listener::OnSale);
        return listener;
    }
    // Takes the answer without running a frame, so it suits listeners that answer at once.
    ListenerResponse PostSale() { return GameEvents::Post(Sale()).Result(); }

    engine::Runtime runtime{{.draws = false}};
    GameEvents bus;
    std::string heard;
};

}  // namespace

TEST_F(GameEventsTest, AnswersAreCombinedInTheOrderOfSubscription)
{
    // Without listeners there is nothing to object, so the answer is Continue.
    EXPECT_EQ(PostSale(), ListenerResponse::Continue);
    Add("a");
    Add("b", ListenerResponse::EventUpdated);
    Add("c");
    // The update by b is kept although c answers Continue after it.
    EXPECT_EQ(PostSale(), ListenerResponse::EventUpdated);
    EXPECT_EQ(heard, "abc");

    heard.clear();
    Add("d", ListenerResponse::EventAborted);
    Add("e");
    // An abort outweighs the earlier update and becomes the answer.
    EXPECT_EQ(PostSale(), ListenerResponse::EventAborted);
    EXPECT_EQ(heard, "abcd") << "nobody hears an event that was aborted";
}

TEST_F(GameEventsTest, OnRequestTheFirstUpdateEndsThePost)
{
    Add("a", ListenerResponse::EventUpdated);
    Listener& b = Add("b");
    // A static switch, so it would carry over to later posts if nothing took it back. A post that
    // it cuts short leaves it on.
    GameEvents::AbortOnEventUpdated = true;
    EXPECT_EQ(PostSale(), ListenerResponse::EventUpdated);
    EXPECT_EQ(heard, "a");
    EXPECT_TRUE(GameEvents::AbortOnEventUpdated);

    GameEvents::AddListener(&b, &Listener::OnNewspaper);
    GameEvents::Post(Newspaper());
    EXPECT_FALSE(GameEvents::AbortOnEventUpdated) << "a post that reached its last listener takes it back";
}

TEST_F(GameEventsTest, AnErrorDoesNotStopTheOthers)
{
    Add("a");
    Add("b").throws = true;
    Add("c", ListenerResponse::EventUpdated);
    // The listener that throws gives no answer, and the update by the one after it still counts.
    EXPECT_EQ(PostSale(), ListenerResponse::EventUpdated);
    EXPECT_EQ(heard, "abc");
}

TEST_F(GameEventsTest, WhoFailsIsNamedAndTheNextOneIsCalled)
{
    // Throws an ordinary error, throws a cancellation and counts calls, with handlers that take no
    // arguments whatever the event passes.
    class Clumsy : public Component {
    public:
        void Fail() { throw std::runtime_error("a vase"); }
        void GoAway() { throw engine::Cancelled(); }
        void Hear() { ++heard; }
        int heard = 0;
    };
    std::vector<std::string> errors;
    const int hook = engine::Log::AddHook([&](const engine::LogLine& line) {
        if (line.kind == engine::LogKind::Exception)
            errors.push_back(line.text);
    });
    auto& clumsy = runtime.world.Create("clumsy").Add<Clumsy>();
    // The counting handler comes last, so its count shows that neither throw ended the round.
    const auto listen = [&](auto& event) {
        clumsy.Listen(event, &Clumsy::GoAway);
        clumsy.Listen(event, &Clumsy::Fail);
        clumsy.Listen(event, &Clumsy::Hear);
    };
    listen(GameEvents::OnPunished);
    listen(GameEvents::OnMoneyAdded);
    GameEvents::OnPunished();
    GameEvents::OnMoneyAdded(3);
    Add("a").throws = true;
    PostSale();
    // The hook refers to the local list, so it is removed before the list goes.
    engine::Log::RemoveHook(hook);
    EXPECT_EQ(clumsy.heard, 2);
    // One from Clumsy for each of the two named events and one from the posted sale. The two
    // cancellations are not reported as errors.
    ASSERT_EQ(errors.size(), 3u);
    // The address picks out the last entry, which comes from the sale and must name Listener. The
    // other two must name Clumsy.
    for (const std::string& error : errors)
        EXPECT_TRUE(error.find(&error == &errors.back() ? "Listener" : "Clumsy") != std::string::npos) << error;
}

TEST_F(GameEventsTest, TheOpenShopIsKnownByItsKind)
{
    SceneObject& object = runtime.world.Create("shops");
    object.SetActive(false);
    auto& tags = object.Add<TagShop>();
    auto& pets = object.Add<CardShop>();
    // The open card shop leads to its tag shop through this pointer, which is how both are known
    // at once.
    pets.tagShop = &tags;
    GameEvents::ActiveShop(&pets);
    EXPECT_EQ(GameEvents::ActiveCardShop(), &pets);
    EXPECT_EQ(GameEvents::ActiveTagShop(), &tags);
    // A tag shop opened by itself counts as neither kind, just like no shop. The casts give both
    // entries the one type that the list needs.
    for (Shop* other : {static_cast<Shop*>(&tags), static_cast<Shop*>(nullptr)}) {
        GameEvents::ActiveShop(other);
        EXPECT_FALSE(GameEvents::ActiveCardShop() || GameEvents::ActiveTagShop());
    }
}

TEST_F(GameEventsTest, ListenersMayLeaveWhileTheyAreCalled)
{
    Add("a").leaves = true;
    Add("b");
    Listener& c = Add("c");
    // Stands between c and e: it destroys c, which was already called, and subscribes a newcomer
    // in the middle of the round.
    const engine::Subscription d = GameEvents::AddListener<Sale>([&](Sale&) {
        c.Object().DestroyNow();
        Add("new");
        return ListenerResponse::Continue;
    });
    Add("e");
    PostSale();
    EXPECT_EQ(heard, "abce") << "the newcomer hears the next one";
    heard.clear();
    PostSale();
    // By now a has left and c is gone. The first newcomer follows e, and the one added during this
    // round stays silent again.
    EXPECT_EQ(heard, "benew");
}

TEST_F(GameEventsTest, AListenerThatWaitsHoldsTheNextOne)
{
    // Not made with Add, which would also subscribe the handler that answers at once.
    Listener& waiting = runtime.world.Create("a").Add<Listener>("a", heard, ListenerResponse::EventUpdated);
    GameEvents::AddListener(&waiting, &Listener::OnSaleLater);
    Add("b");
    const auto sale = std::make_shared<Sale>();
    // The test keeps its own share of the sale to read the price afterwards.
    const Task<ListenerResponse> post = GameEvents::Post(sale);
    runtime.Frame(0.02);
    runtime.Frame(0.02);
    EXPECT_EQ(heard, "");
    EXPECT_FALSE(post.IsDone());
    // The third frame ends the wait, and b is called within that same frame.
    runtime.Frame(0.02);
    EXPECT_EQ(heard, "ab");
    EXPECT_EQ(post.Result(), ListenerResponse::EventUpdated);
    // From 10 to 11: a raised it once, after its wait.
    EXPECT_EQ(sale->price, 11);
}

TEST_F(GameEventsTest, WhoGoesWhileItThinksCountsAsContinue)
{
    Listener& waiting = runtime.world.Create("a").Add<Listener>("a", heard, ListenerResponse::EventAborted);
    GameEvents::AddListener(&waiting, &Listener::OnSaleLater);
    Add("b");
    const Task<ListenerResponse> post = GameEvents::Post(Sale());
    // Destroyed in the middle of its wait, it never gets to answer EventAborted. The post goes on
    // to b instead of hanging.
    waiting.Object().Destroy();
    runtime.Advance(0.1);
    EXPECT_EQ(heard, "b");
    EXPECT_EQ(post.Result(), ListenerResponse::Continue);
}

TEST_F(GameEventsTest, OnlyListenersOfTheApplicationOutliveTheMatch)
{
    Listener& a = Add("a");
    GameEvents::AddListener(&a, &Listener::OnNewspaper);
    a.Listen(GameEvents::OnMoneySpent, &Listener::OnMoney);
    a.Listen(GameEvents::OnRerollShopLate, &Listener::OnShop);
    // Removes the listeners for the sale and for money spent. Those for the newspaper and the late
    // reroll stay.
    bus.ClearGameplayEvents();
    PostSale();
    GameEvents::OnMoneySpent.Invoke(5);
    EXPECT_EQ(heard, "");
    GameEvents::Post(Newspaper());
    GameEvents::OnRerollShopLate.Invoke(nullptr);
    // "a" comes from the newspaper and "gone" from the empty shop.
    EXPECT_EQ(heard, "agone");
}

TEST_F(GameEventsTest, LeavingTheMatchCallsOffWhatWaitsInIt)
{
    std::string log;
    // The string comes in as a parameter, which is copied into the coroutine. A capture would be
    // reached through the lambda and depend on its lifetime.
    const auto wait = [](std::string* log) -> Task<void> {
        try {
            co_await GameEvents::GameplaySeconds(10);
            *log += "waited ";
        } catch (const engine::Cancelled&) {
            *log += "called off ";
        }
    };
    wait(&log);
    GameEvents::AbortGameplayListeners();
    EXPECT_EQ(log, "called off ");
    // After the abort a new wait is called off as soon as it starts, without a frame in between.
    wait(&log);
    EXPECT_EQ(log, "called off called off ") << "until the next match begins";

    // Clearing makes waiting possible again, so the next wait stays open and adds nothing to the
    // log until the second clearing ends it.
    bus.ClearGameplayEvents();
    wait(&log);
    EXPECT_EQ(log, "called off called off ");
    bus.ClearGameplayEvents();
    EXPECT_EQ(log, "called off called off called off ") << "a restart ends the old match too";
}

TEST_F(GameEventsTest, AnErrorDoesNotStopTheOthersOfANamedEvent)
{
    // Subscribed first, so a is reached just if the error stays with this listener.
    const Listening broken = GameEvents::OnMoneyAdded.AddListener([](int) { throw std::runtime_error("no money"); });
    Add("a").Listen(GameEvents::OnMoneyAdded, &Listener::OnMoney);
    GameEvents::OnMoneyAdded.Invoke(3);
    EXPECT_EQ(heard, "a3");
}

TEST_F(GameEventsTest, NamedEventsKeepTheirValueAndTellItToNewcomers)
{
    Listener& a = Add("a");
    // The last argument asks for the current value at once. Nothing was sent yet, so a hears the
    // initial 0.
    GameEvents::OnMoneyAdded.AddListener(&a, &Listener::OnMoney, true);
    EXPECT_EQ(heard, "a0") << "a number always is a value";
    GameEvents::OnMoneyAdded.Invoke(3);
    EXPECT_EQ(GameEvents::OnMoneyAdded.Current(), 3);
    GameEvents::OnMoneyAdded.RemoveListener(&a, &Listener::OnMoney);
    // Nobody listens any more, so the string keeps "a0a3".
    GameEvents::OnMoneyAdded.Invoke(4);
    EXPECT_EQ(heard, "a0a3");

    heard.clear();
    GameEvents::ActiveShop.AddListener(&a, &Listener::OnShop, true);
    // An empty reference does not count as a value, so the newcomer is not told.
    EXPECT_EQ(heard, "") << "no shop is open";
    GameEvents::OnMoneyAdded.Clear();
    EXPECT_EQ(GameEvents::OnMoneyAdded.Current(), 0);
}
