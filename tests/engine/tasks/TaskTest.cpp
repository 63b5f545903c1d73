/*
 * Pins down when coroutine tasks start, resume, end and let go of their locals. The coroutines
 * append to one shared list of notes while a test drives a World frame by frame, then takes the
 * list out and compares it, order included. Expectations before the first frame cover what happens
 * inside the call itself; those after a frame cover waits, cancelling and errors. Simulated time
 * comes from the numbers handed to Frame, so the tests don't sleep.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/objects/World.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// Global because free coroutines and destructors write to it without knowing the fixture. SetUp
// empties it, so leftovers of one test don't reach the next.
std::vector<std::string> notes;

// Leaves a trace when a coroutine frame drops its locals, whether the body ran to its end or was
// cut off at a wait.
struct Guard {
    std::string name;
    ~Guard() { notes.push_back(name + " released"); }
};

class Worker : public Component {
public:
    Task<int> Work(double seconds)
    {
        const Guard guard{"work"};
        co_await Seconds(seconds);
        notes.push_back("worked");
        // The result is stored first, then the guard goes, and only then does the awaiter go on:
        // "worked", "work released", "got 7".
        co_return 7;
    }
    Task<void> Forever()
    {
        const Guard guard{"forever"};
        while (true)
            co_await NextFrame();
    }
    Task<void> Nested()
    {
        const Guard guard{"nested"};
        co_await Forever();
    }
};

// Turns both endings of a task into a note. Callers drop the returned task, and it goes on waiting
// without a handle. Exceptions other than Cancelled pass through.
Task<void> Await(Task<int> work)
{
    try {
        const int result = co_await work;
        notes.push_back("got " + std::to_string(result));
    } catch (const Cancelled&) {
        notes.push_back("cancelled");
    }
}

Task<int> Ready()
{
    co_return 3;
}

Task<int> Fail()
{
    co_await NextFrame();
    throw std::runtime_error("broken");
}

class Tasks : public testing::Test {
protected:
    void SetUp() override { notes.clear(); }
    std::vector<std::string> Take() { return std::exchange(notes, {}); }
    World world;
};

}  // namespace

TEST_F(Tasks, RunAtOnceUpToTheFirstRealWait)
{
    const Task<int> ready = Ready();
    ASSERT_TRUE(ready.IsDone());
    EXPECT_EQ(ready.Result(), 3);
    // Awaiting a task that is done doesn't suspend either, so the note is there without a single
    // frame.
    Await(ready);
    EXPECT_THAT(Take(), ElementsAre("got 3"));
}

TEST_F(Tasks, EndWithTheirComponentAndTellWhoWaits)
{
    SceneObject& object = world.Create("worker");
    Worker& worker = object.Add<Worker>();
    Await(worker.Work(0.05));
    world.Frame(0.04);
    EXPECT_THAT(Take(), ElementsAre());
    // 0.04 falls short of the 0.05 asked for; 0.04 + 0.02 = 0.06 passes it.
    world.Frame(0.02);
    EXPECT_THAT(Take(), ElementsAre("worked", "work released", "got 7"));

    Await(worker.Work(100));
    // Destroying takes effect in the next frame, so the task still holds its guard on the line
    // below.
    object.Destroy();
    EXPECT_THAT(Take(), ElementsAre());
    world.Frame(0.02);
    EXPECT_THAT(Take(), ElementsAre("work released", "cancelled"));
    EXPECT_EQ(Scheduler::CountWaiting(), 0);
}

TEST_F(Tasks, RoutinesEndWhenSwitchedOffWithAllThatTheyWaitFor)
{
    Worker& worker = world.Create("worker").Add<Worker>();
    const Routine routine = worker.Run(&Worker::Nested);
    world.Frame(0.02);
    EXPECT_TRUE(routine.IsRunning());
    // Ends the routine at once, without a frame, along with the Forever() that it awaits. The
    // outer guard goes before the inner one.
    worker.SetEnabled(false);
    EXPECT_FALSE(routine.IsRunning());
    EXPECT_THAT(Take(), ElementsAre("nested released", "forever released"));
    Log::SetEcho(false);
    // On a disabled component the routine isn't running when Run returns, and the empty notes show
    // that no guard was released on the way.
    EXPECT_FALSE(worker.Run(&Worker::Nested).IsRunning());
    Log::SetEcho(true);
    EXPECT_THAT(Take(), ElementsAre());

    // A task that is no routine goes on.
    const Task<void> task = worker.Forever();
    // The worker is off already, so it must be switched on first for the next line to be a real
    // switching off.
    worker.SetEnabled(true);
    worker.SetEnabled(false);
    world.Frame(0.02);
    EXPECT_FALSE(task.IsDone());
    task.Stop();
    EXPECT_THAT(Take(), ElementsAre("forever released"));
}

namespace {

// The name is taken by value because the coroutine outlives the call; a reference to the caller's
// temporary would dangle after the first wait.
Task<void> Note(TimeWait::Kind kind, std::string name)
{
    const double none = 0;
    auto wait = TimeWait(kind, none);
    co_await wait;
    notes.push_back(name + " in frame " + std::to_string(Time::Frame()));
}

class Asker : public Component {
    void OnStep(float) override
    {
        // Lets only the first step start the waits; the exchange returns false once and true from
        // then on.
        if (std::exchange(asked_, true))
            return;
        Note(TimeWait::Kind::Frame, "frame");
        Note(TimeWait::Kind::Step, "step");
        Note(TimeWait::Kind::EndOfFrame, "end");
        Note(TimeWait::Kind::GameTime, "delay");
        Note(TimeWait::Kind::RealTime, "real");
    }
    bool asked_ = false;
};

}  // namespace

TEST_F(Tasks, WaitsEndAtTheirPlaceInTheFrame)
{
    world.Create("asker").Add<Asker>();
    world.Frame(0.02);
    EXPECT_THAT(Take(), ElementsAre("step in frame 1", "end in frame 1"));
    // Game time stands still in the second frame, yet the delay of length zero still ends there,
    // as it has nothing left to count.
    Time::SetPaused(true);
    world.Frame(0.02);
    EXPECT_THAT(Take(), ElementsAre("frame in frame 2", "delay in frame 2", "real in frame 2"));
}

TEST_F(Tasks, GameTimeStandsStillWhilePausedAndRealTimeGoesOn)
{
    // Takes its input as a parameter, not a capture: parameters are copied into the coroutine
    // frame, while captures stay in the lambda object.
    const auto wait = [](bool real) -> Task<void> {
        if (real)
            co_await RealMilliseconds(50);
        else
            co_await Seconds(0.05);
    };
    const Task<void> game = wait(false), real = wait(true);
    Time::SetPaused(true);
    // Four frames of 0.02 make 80 ms, enough for the 50 ms of real time. The three after the pause
    // give game time 0.06 of the 0.05 it needs.
    for (int i = 0; i < 4; ++i)
        world.Frame(0.02);
    EXPECT_FALSE(game.IsDone());
    EXPECT_TRUE(real.IsDone());
    Time::SetPaused(false);
    for (int i = 0; i < 3; ++i)
        world.Frame(0.02);
    EXPECT_TRUE(game.IsDone());
}

TEST_F(Tasks, ASourceCallsOffItsWaits)
{
    CancelSource match;
    const auto wait = [](CancelSource source) -> Task<void> {
        const Guard guard{"lock"};
        co_await Seconds(2, source);
    };
    const Task<void> before = wait(match);
    match.Cancel();
    EXPECT_TRUE(before.IsCancelled());
    // The source is already cancelled here, so the task ends at its first wait, inside the call.
    EXPECT_TRUE(wait(match).IsCancelled());
    EXPECT_THAT(Take(), ElementsAre("lock released", "lock released"));
    match = CancelSource();
    EXPECT_FALSE(wait(match).IsDone());
}

TEST_F(Tasks, GuardsMayStopTheirOwnTaskAgain)
{
    // As a card does that lets go of everything when it is dropped.
    struct Holder : Component {
        Task<void> task;
        // Stops its own task in three ways while that task is being torn down. None of them may
        // release anything a second time.
        struct LetGo {
            Holder& holder;
            ~LetGo()
            {
                notes.push_back("released");
                holder.task.Stop();
                holder.StopRoutines();
                holder.SetEnabled(false);
            }
        };
        // The frame holds one LetGo as a local and shares another through the parameter, so
        // exactly two notes are due.
        Task<void> Hold(std::shared_ptr<LetGo> parameter)
        {
            const LetGo local{*this};
            co_await NextFrame();
        }
    };
    // Covers both ways out: stopped from outside during the wait, and run to the end in the next
    // frame.
    for (const bool stopped : {true, false}) {
        Holder& holder = world.Create("holder").Add<Holder>();
        holder.task = holder.Run(&Holder::Hold, std::make_shared<Holder::LetGo>(holder)).GetTask();
        if (stopped)
            holder.task.Stop();
        else
            world.Frame(0.02);
        EXPECT_TRUE(holder.task.IsDone());
        EXPECT_THAT(Take(), ElementsAre("released", "released"));
    }
}

TEST_F(Tasks, ATaskStartedInTheVeryLastHookEndsAtItsFirstWait)
{
    struct Late : Component {
        ~Late() override { notes.push_back("gone"); }
        Task<void> Linger()
        {
            const Guard guard{"lock"};
            co_await NextFrame();
            notes.push_back("too late");
        }
    };
    SceneObject& object = world.Create("late");
    Late& late = object.Add<Late>();
    object.DestroyNow();
    // The component still exists after DestroyNow(), as "gone" comes last. The wait ends the task
    // instead of resuming it, so "too late" is missing from the notes.
    late.Linger();
    world.Frame(0.02);
    EXPECT_THAT(Take(), ElementsAre("lock released", "gone"));
}

TEST_F(Tasks, ErrorsReachTheAwaiterOrElseTheLog)
{
    std::vector<std::string> logged;
    const int hook = Log::AddHook([&](const LogLine& line) { logged.push_back(line.text); });
    Log::SetEcho(false);
    const auto await = [](Task<int> work) -> Task<void> {
        try {
            co_await work;
        } catch (const std::exception& error) {
            notes.push_back(error.what());
        }
    };
    await(Fail());
    world.Frame(0.02);
    EXPECT_THAT(Take(), ElementsAre("broken"));
    EXPECT_THAT(logged, ElementsAre());
    // Nobody awaits this one, so its error goes to the log. The one before was caught by its
    // awaiter and left the log empty.
    Fail();
    world.Frame(0.02);
    EXPECT_THAT(logged, ElementsAre("Task: broken"));
    // The hook refers to the local vector, so it has to go before the test returns.
    Log::RemoveHook(hook);
    Log::SetEcho(true);
}

TEST_F(Tasks, ACompletionCountsOnceAndTellsCallbacksFirst)
{
    Completion<int> answer;
    answer.GetTask().Then([] { notes.push_back("callback"); });
    Await(answer.GetTask());
    EXPECT_TRUE(answer.Set(1));
    // The second answer is refused and the first stays, as WhenAll shows below with 3 and 1, in
    // the order of the tasks.
    EXPECT_FALSE(answer.Set(2));
    EXPECT_THAT(Take(), ElementsAre("callback", "got 1"));

    const std::vector<Task<int>> several{Ready(), answer.GetTask()};
    EXPECT_THAT(WhenAll(several).Result(), ElementsAre(3, 1));
}

TEST_F(Tasks, AFrameCountsForFiveStepsAtMost)
{
    class Counter : public Component {
    public:
        int steps = 0;

    private:
        void OnStep(float) override { ++steps; }
    };
    Counter& counter = world.Create("counter").Add<Counter>();
    world.Frame(3);
    EXPECT_EQ(counter.steps, 5);
    for (int i = 0; i < 600; ++i)
        world.Frame(1.0 / 60);
    // 600 frames of 1/60 are 10 seconds and add 500 steps, 50 a second. The rest of the 3-second
    // frame was dropped, not made up for.
    EXPECT_EQ(counter.steps, 505);
}
