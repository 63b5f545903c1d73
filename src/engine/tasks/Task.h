#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

namespace engine {

/// Thrown into a task whose wait was called off: the match was left, or what it waited for has gone. It is no
/// std::exception, so that no handler of errors swallows it.
struct Cancelled {};

namespace detail {

/// A place in a doubly linked list; leaves it when it is destroyed.
struct Link {
    Link() = default;
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;
    ~Link() { Unlink(); }

    bool IsLinked() const { return next != this; }
    void Unlink()
    {
        prev->next = next;
        next->prev = prev;
        prev = next = this;
    }
    /// Puts this one before `other`, or at the end of the list whose head `other` is.
    void InsertBefore(Link& other)
    {
        Unlink();
        prev = other.prev;
        next = &other;
        prev->next = next->prev = this;
    }
    /// Moves the whole list of `head` behind this head.
    void TakeAll(Link& head)
    {
        while (head.IsLinked())
            head.next->InsertBefore(*this);
    }

    Link* prev = this;
    Link* next = this;
    void* item = nullptr;
};

class TaskBase;
struct TaskResult;

}  // namespace detail

/// Tasks made by a member function of a TaskOwner end with it.
class TaskOwner {
public:
    TaskOwner() = default;
    TaskOwner(const TaskOwner&) {}
    TaskOwner& operator=(const TaskOwner&) { return *this; }

protected:
    ~TaskOwner();
    /// Ends all of its tasks, routines included. Their guards are released before this returns.
    void StopTasks();
    void StopRoutines();
    /// The same for good: a task that is started afterwards ends at its first wait.
    void EndTasks();

private:
    friend class detail::TaskBase;
    friend class Routine;
    static void StopAll(detail::Link& list);

    bool ended_ = false;
    detail::Link tasks_;     // of its own member functions
    detail::Link routines_;  // what was started with Run
};

namespace detail {

/// What is known of a task from outside. It outlives the coroutine.
struct TaskResult {
    enum class Status { Running, Done, Failed, Cancelled };

    TaskResult() = default;
    TaskResult(const TaskResult&) = delete;
    virtual ~TaskResult();
    /// Tells everybody who waits: callbacks first, then tasks.
    void Finish(Status status);
    /// As `Finish`, but tasks that wait go on a little later, from the scheduler.
    void FinishLater(Status status);
    void ThrowIfFailed();
    void RunCallbacks();

    Status status = Status::Running;
    bool observed = false;  ///< somebody has received the error
    std::exception_ptr error;
    TaskBase* task = nullptr;                   ///< while it runs
    const std::type_info* ownerType = nullptr;  ///< for the log
    Link waiters;
    std::vector<std::function<void()>> callbacks;
};

template <class T>
struct TaskValue final : TaskResult {
    std::optional<T> value;
};
template <>
struct TaskValue<void> final : TaskResult {};

/// Something that a suspended task waits for. It lives in the frame of that task, so it leaves every list when the task
/// is stopped.
class Waiter {
public:
    Waiter() { link.item = sourceLink.item = this; }

    void Suspend(TaskBase& task, std::coroutine_handle<> handle);
    /// Goes on with the task; with a Cancelled thrown into it if so asked. The waiter may be gone afterwards.
    void Wake(bool cancelled = false);
    void StopTask();

    Link link;        // in the list of what is waited for
    Link sourceLink;  // in the list of the source that can call it off
    double due = 0;
    int frame = 0;
    bool cancelled = false;

private:
    TaskBase* task_ = nullptr;
};

/// The part of a task's promise that doesn't depend on the type of its result.
class TaskBase {
public:
    TaskBase() { ownerLink_.item = routineLink_.item = stopLink_.item = this; }
    TaskBase(const TaskBase&) = delete;

    void Bind(TaskOwner& owner, const std::type_info& type);
    void BindRoutine(TaskOwner& runner);
    void Suspended(std::coroutine_handle<> handle);
    void Resume();
    /// Ends the task at the place where it waits. One that is running at this moment ends at its next wait.
    void Stop();
    bool IsRoutine() const { return runner_; }

    std::shared_ptr<TaskResult> result;
    std::shared_ptr<TaskResult> awaited;  ///< the task that this one waits for

private:
    friend class engine::TaskOwner;
    friend struct TaskResult;

    Link ownerLink_;
    Link routineLink_;
    Link stopLink_;
    TaskOwner* owner_ = nullptr;
    TaskOwner* runner_ = nullptr;
    std::coroutine_handle<> handle_;
    bool running_ = true;
    bool stopAsked_ = false;
};

struct FinalSuspend {
    bool await_ready() noexcept { return false; }
    template <class Promise>
    [[gnu::noinline]] void await_suspend(std::coroutine_handle<Promise> handle) noexcept
    {
        Complete(handle.promise(), handle);
    }
    void await_resume() noexcept {}
    static void Complete(TaskBase& task, std::coroutine_handle<> handle) noexcept;
};

template <class T>
struct ReturnTo {
    std::shared_ptr<TaskValue<T>> value = std::make_shared<TaskValue<T>>();
    template <class U>
    void return_value(U&& u)
    {
        value->value.emplace(std::forward<U>(u));
    }
};
template <>
struct ReturnTo<void> {
    std::shared_ptr<TaskValue<void>> value = std::make_shared<TaskValue<void>>();
    void return_void() {}
};

}  // namespace detail

/// Something that takes time, as a coroutine. It runs at once up to its first real wait and goes on by itself, whether
/// or not somebody keeps the Task. Copies stand for the same run.
///
/// The task of a component's member function ends with that component. Whoever awaits it then gets `Cancelled`.
template <class T = void>
class Task {
public:
    struct promise_type : detail::TaskBase, detail::ReturnTo<T> {
        promise_type() { Begin(); }
        template <class Self, class... Args>
            requires std::is_convertible_v<const Self*, const TaskOwner*>
        explicit promise_type(Self& self, Args&&...)
        {
            Begin();
            this->Bind(const_cast<TaskOwner&>(static_cast<const TaskOwner&>(self)), typeid(self));
        }
        Task get_return_object() { return Task(this->value); }
        std::suspend_never initial_suspend() noexcept { return {}; }
        detail::FinalSuspend final_suspend() noexcept { return {}; }
        void unhandled_exception() { this->result->error = std::current_exception(); }

    private:
        void Begin()
        {
            this->result = this->value;
            this->result->task = this;
        }
    };

    Task() = default;

    bool IsValid() const { return result_ != nullptr; }
    bool IsDone() const { return !result_ || result_->status != detail::TaskResult::Status::Running; }
    bool HasSucceeded() const { return result_ && result_->status == detail::TaskResult::Status::Done; }
    bool IsCancelled() const { return result_ && result_->status == detail::TaskResult::Status::Cancelled; }

    /// The result of a task that is done; throws what the task threw.
    T Result() const
    {
        result_->ThrowIfFailed();
        if constexpr (!std::is_void_v<T>)
            return *result_->value;
    }

    /// Called once when the task has ended in any way, before those who await it; at once if it has already. Nobody
    /// takes the callback off, so it may only use what lives on, or is held by a `Ref`.
    void Then(std::function<void()> callback) const
    {
        if (IsDone())
            callback();
        else
            result_->callbacks.push_back(std::move(callback));
    }

    /// Ends the task where it waits and releases its guards.
    void Stop() const
    {
        if (!IsDone() && result_->task)
            result_->task->Stop();
    }

    class Awaiter {
    public:
        explicit Awaiter(std::shared_ptr<detail::TaskValue<T>> result) : result_(std::move(result)) {}
        bool await_ready() const { return !result_ || result_->status != detail::TaskResult::Status::Running; }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> handle)
        {
            handle.promise().awaited = result_;
            waiter_.link.InsertBefore(result_->waiters);
            waiter_.Suspend(handle.promise(), handle);
        }
        T await_resume()
        {
            if constexpr (std::is_void_v<T>) {
                if (result_)
                    result_->ThrowIfFailed();
            } else {
                result_->ThrowIfFailed();
                if constexpr (std::is_copy_constructible_v<T>)
                    return *result_->value;
                else
                    return std::move(*result_->value);
            }
        }

    private:
        std::shared_ptr<detail::TaskValue<T>> result_;
        detail::Waiter waiter_;
    };
    Awaiter operator co_await() const { return Awaiter(result_); }

    friend bool operator==(const Task& a, const Task& b) { return a.result_ == b.result_; }

private:
    template <class U>
    friend class Completion;
    friend class Routine;
    explicit Task(std::shared_ptr<detail::TaskValue<T>> result) : result_(std::move(result)) {}

    std::shared_ptr<detail::TaskValue<T>> result_;
};

/// A result that is set by hand, from a callback for instance. Only the first try counts.
template <class T = void>
class Completion {
public:
    Task<T> GetTask() const { return Task<T>(result_); }
    bool IsSet() const { return result_->status != detail::TaskResult::Status::Running; }

    template <class... U>
    bool Set(U&&... value)
    {
        if (IsSet())
            return false;
        auto result = result_;  // whoever is told may destroy this object
        if constexpr (!std::is_void_v<T>)
            result->value.emplace(std::forward<U>(value)...);
        result->Finish(detail::TaskResult::Status::Done);
        return true;
    }
    bool Fail(std::exception_ptr error)
    {
        if (IsSet())
            return false;
        auto result = result_;
        result->error = std::move(error);
        result->Finish(detail::TaskResult::Status::Failed);
        return true;
    }
    bool Cancel()
    {
        if (IsSet())
            return false;
        auto result = result_;
        result->Finish(detail::TaskResult::Status::Cancelled);
        return true;
    }

private:
    std::shared_ptr<detail::TaskValue<T>> result_ = std::make_shared<detail::TaskValue<T>>();
};

/// Handle of a task that a component started with `Run`.
class Routine {
public:
    Routine() = default;
    Routine(TaskOwner& runner, Task<void> task);
    bool IsRunning() const { return !task_.IsDone(); }
    void Stop() const { task_.Stop(); }
    const Task<void>& GetTask() const { return task_; }

private:
    Task<void> task_;
};

/// A reason to call off waits: the match that is left, a panel that closes. Copies share one state.
class CancelSource {
public:
    CancelSource() : waiters_(std::make_shared<State>()) {}
    bool IsCancelled() const { return waiters_->cancelled; }
    /// Throws `Cancelled` into everybody who waits with this source, now and from now on.
    void Cancel();

private:
    friend class TimeWait;
    struct State {
        detail::Link list;
        bool cancelled = false;
    };
    std::shared_ptr<State> waiters_;
};

/// What the functions below return, to be awaited at once.
class TimeWait {
public:
    enum class Kind { Frame, Step, EndOfFrame, GameTime, RealTime };

    explicit TimeWait(Kind kind, double seconds = 0) : kind_(kind), seconds_(seconds) {}
    TimeWait(Kind kind, double seconds, const CancelSource& source)
        : kind_(kind), seconds_(seconds), source_(source.waiters_)
    {
    }

    bool await_ready() const { return source_ && source_->cancelled; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle)
    {
        Enlist();
        waiter_.Suspend(handle.promise(), handle);
    }
    void await_resume() const
    {
        if (waiter_.cancelled || (source_ && source_->cancelled))
            throw Cancelled();
    }

private:
    void Enlist();

    Kind kind_;
    double seconds_;
    std::shared_ptr<CancelSource::State> source_;
    detail::Waiter waiter_;
};

/// The next frame, never this one.
inline TimeWait NextFrame()
{
    return TimeWait(TimeWait::Kind::Frame);
}
inline TimeWait NextFrame(const CancelSource& source)
{
    return TimeWait(TimeWait::Kind::Frame, 0, source);
}
/// After the solver and the contacts of the next step to finish.
inline TimeWait NextStep()
{
    return TimeWait(TimeWait::Kind::Step);
}
/// After `OnLateFrame`, before destroyed objects go.
inline TimeWait EndOfFrame()
{
    return TimeWait(TimeWait::Kind::EndOfFrame);
}
/// Game time, which stands still while paused. Lasts until the next frame at least.
inline TimeWait Seconds(double seconds)
{
    return TimeWait(TimeWait::Kind::GameTime, seconds);
}
inline TimeWait Seconds(double seconds, const CancelSource& source)
{
    return TimeWait(TimeWait::Kind::GameTime, seconds, source);
}
/// The player's time, which goes on while paused.
inline TimeWait RealMilliseconds(double milliseconds)
{
    return TimeWait(TimeWait::Kind::RealTime, milliseconds / 1000);
}
inline TimeWait RealMilliseconds(double milliseconds, const CancelSource& source)
{
    return TimeWait(TimeWait::Kind::RealTime, milliseconds / 1000, source);
}

/// Ends when all have ended. Throws the first error in the order of the list, if there was one.
template <class T>
Task<std::vector<T>> WhenAll(std::vector<Task<T>> tasks)
{
    for (const Task<T>& task : tasks) {
        try {
            co_await task;
        } catch (...) {
        }
    }
    std::vector<T> results;
    for (const Task<T>& task : tasks)
        results.push_back(task.Result());
    co_return results;
}
Task<void> WhenAll(std::vector<Task<void>> tasks);

/// Waits for frames until the condition holds; not at all if it holds already.
Task<void> WaitUntil(std::function<bool()> condition);

/// Wakes tasks. The world calls it at the right places of a frame.
class Scheduler {
public:
    static void WakeFrame();  ///< frames and delays
    static void WakeStep();
    static void WakeEndOfFrame();
    static void WakeReady();  ///< those whose awaited task was stopped
    static void StopAll();
    static int CountWaiting();
};

}  // namespace engine
