/*
 * Suspends, wakes and stops coroutines through linked lists whose links lie in the coroutine
 * frames. A wait puts its Waiter into a list; the Scheduler, a finished result or a CancelSource
 * takes it out and resumes the task. Stopping destroys the frame instead, and whoever awaited that
 * task is woken later through the ready list. A resumed task may start or stop others, so the
 * loops that wake look at the head of their list anew each time. Nothing is locked, so all of this
 * belongs on one thread.
 */
#include "engine/tasks/Task.h"

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/base/TypeName.h"

namespace engine {
namespace detail {
namespace {

// Heads of circular lists. `stopped` links tasks and the others link Waiters, so WaiterOf must not
// be used on it.
struct Lists {
    Link frame, step, endOfFrame, gameTime, realTime, ready;
    Link stopped;  // tasks that were stopped while they ran and have reached a wait since
};

Lists& Waiting()
{
    static Lists* lists = new Lists;  // outlives every static that may still hold a task
    return *lists;
}

Waiter& WaiterOf(Link& link)
{
    return *static_cast<Waiter*>(link.item);
}

void StopThoseWhoReachedAWait()
{
    Link& stopped = Waiting().stopped;
    while (stopped.IsLinked()) {
        TaskBase* task = static_cast<TaskBase*>(stopped.next->item);
        stopped.next->Unlink();
        task->Stop();
    }
}

/// Wakes everybody in the list who has waited since an earlier frame. Those who join meanwhile wait for the next time.
void WakeAll(Link& list)
{
    Link now;
    now.TakeAll(list);
    while (now.IsLinked())
        WaiterOf(*now.next).Wake();
}

void WakeDue(Link& list, double time)
{
    Link now;
    while (list.IsLinked()) {
        Waiter& first = WaiterOf(*list.next);
        if (first.due > time + 1e-9)
            break;
        first.link.InsertBefore(now);
    }
    Link early;  // a delay asked for in this very frame lasts until the next one
    while (now.IsLinked()) {
        Waiter& waiter = WaiterOf(*now.next);
        if (waiter.frame == Time::Frame())
            waiter.link.InsertBefore(early);
        else
            waiter.Wake();
    }
    // Back to the front from last to first, which keeps their order: with A and B early and C in
    // the list, B goes before C, then A before B.
    while (early.IsLinked())
        early.prev->InsertBefore(*list.next);
}

}  // namespace

TaskResult::~TaskResult()
{
    // An error that nobody received through ThrowIfFailed is logged when the last holder of the
    // result lets go.
    if (status != Status::Failed || observed || !error)
        return;
    try {
        std::rethrow_exception(error);
    } catch (...) {
        Log::CurrentException(ownerType ? "Task of " + TypeName(*ownerType) : "Task");
    }
}

void TaskResult::RunCallbacks()
{
    // The list is taken out first, so each callback runs once, and one that throws doesn't keep
    // the rest from running.
    for (const auto& call : std::exchange(callbacks, {})) {
        try {
            call();
        } catch (...) {
            Log::CurrentException("Callback of a task");
        }
    }
}

void TaskResult::Finish(Status newStatus)
{
    // Set before anybody is told: a woken task reads it in ThrowIfFailed, where Running would
    // throw Cancelled.
    status = newStatus;
    RunCallbacks();
    Link now;
    now.TakeAll(waiters);
    while (now.IsLinked())
        WaiterOf(*now.next).Wake();
}

void TaskResult::FinishLater(Status newStatus)
{
    status = newStatus;
    RunCallbacks();
    while (waiters.IsLinked())
        waiters.next->InsertBefore(Waiting().ready);
}

void TaskResult::ThrowIfFailed()
{
    if (status == Status::Cancelled || status == Status::Running)
        throw Cancelled();
    if (status == Status::Failed) {
        observed = true;
        std::rethrow_exception(error);
    }
}

void Waiter::Suspend(TaskBase& task, std::coroutine_handle<> handle)
{
    task_ = &task;
    frame = Time::Frame();
    task.Suspended(handle);
}

void Waiter::Wake(bool isCancelled)
{
    cancelled = isCancelled;
    // Out of both lists, or the source could wake it a second time. The resumed task may destroy
    // this waiter, so Resume comes last.
    link.Unlink();
    sourceLink.Unlink();
    task_->Resume();
}

void Waiter::StopTask()
{
    link.Unlink();
    task_->Stop();
}

void TaskBase::Bind(TaskOwner& owner, const std::type_info& type)
{
    owner_ = &owner;
    stopAsked_ = owner.ended_;
    ownerLink_.InsertBefore(owner.tasks_);
    result->ownerType = &type;
}

void TaskBase::BindRoutine(TaskOwner& runner)
{
    runner_ = &runner;
    routineLink_.InsertBefore(runner.routines_);
}

void TaskBase::Suspended(std::coroutine_handle<> handle)
{
    handle_ = handle;
    running_ = false;
    // The task is still inside its co_await here, so it is only queued; Resume or WakeReady stops
    // it afterwards.
    if (stopAsked_)
        stopLink_.InsertBefore(Waiting().stopped);
}

void TaskBase::Resume()
{
    awaited.reset();
    running_ = true;
    handle_.resume();
    // The task may have ended and taken this object along, so no member is touched from here on.
    StopThoseWhoReachedAWait();
}

void TaskBase::Stop()
{
    if (running_) {
        stopAsked_ = true;
        return;
    }
    // A routine takes along what it waits for, unless that belongs to somebody else.
    const std::shared_ptr<TaskResult> child = runner_ ? awaited : nullptr;
    const TaskOwner* owner = owner_;
    const TaskOwner* runner = runner_;
    const std::shared_ptr<TaskResult> own = result;
    // The guards run now, and may ask for the same again. This object is gone afterwards.
    running_ = true;
    own->task = nullptr;
    handle_.destroy();
    if (child && child->task) {
        TaskBase& task = *child->task;
        if (!task.owner_ || task.owner_ == owner || task.owner_ == runner) {
            // The child takes over the runner, as Stop only follows `awaited` when there is one.
            // Thus a routine that awaits A, which awaits B, can end all three.
            task.runner_ = task.runner_ ? task.runner_ : const_cast<TaskOwner*>(runner);
            task.Stop();
        }
    }
    own->FinishLater(TaskResult::Status::Cancelled);
}

void FinalSuspend::Complete(TaskBase& task, std::coroutine_handle<> handle) noexcept
{
    const std::shared_ptr<TaskResult> result = task.result;
    result->task = nullptr;
    handle.destroy();
    auto status = TaskResult::Status::Done;
    if (result->error) {
        status = TaskResult::Status::Failed;
        // Rethrowing shows the type: a Cancelled that left the coroutine is no failure, so it
        // won't be logged.
        try {
            std::rethrow_exception(result->error);
        } catch (const Cancelled&) {
            status = TaskResult::Status::Cancelled;
        } catch (...) {
        }
    }
    result->Finish(status);
}

}  // namespace detail

using detail::Link;

// The members of the derived class are gone by now, so guards that use them need an earlier
// EndTasks.
TaskOwner::~TaskOwner()
{
    EndTasks();
}

void TaskOwner::EndTasks()
{
    // Set first, so a task that a guard starts meanwhile ends at its first wait.
    ended_ = true;
    StopTasks();
}

void TaskOwner::StopTasks()
{
    StopRoutines();
    StopAll(tasks_);
}

void TaskOwner::StopRoutines()
{
    StopAll(routines_);
}

void TaskOwner::StopAll(Link& list)
{
    // Tasks that run at this moment only note the wish, so each is asked once.
    Link now;
    now.TakeAll(list);
    while (now.IsLinked()) {
        detail::TaskBase* task = static_cast<detail::TaskBase*>(now.next->item);
        now.next->Unlink();
        task->Stop();
    }
}

Routine::Routine(TaskOwner& runner, Task<void> task) : task_(std::move(task))
{
    if (!task_.IsDone() && task_.result_->task)
        task_.result_->task->BindRoutine(runner);
}

void CancelSource::Cancel()
{
    // A woken task may destroy this source; the copy keeps the state alive. The flag is set before
    // waking, so new waits with this source throw without suspending.
    const std::shared_ptr<State> state = waiters_;
    state->cancelled = true;
    Link now;
    now.TakeAll(state->list);
    while (now.IsLinked())
        detail::WaiterOf(*now.next).Wake(true);
}

void TimeWait::Enlist()
{
    detail::Lists& lists = detail::Waiting();
    if (source_)
        waiter_.sourceLink.InsertBefore(source_->list);
    Link* list = nullptr;
    switch (kind_) {
        case Kind::Frame:
            list = &lists.frame;
            break;
        case Kind::Step:
            list = &lists.step;
            break;
        case Kind::EndOfFrame:
            list = &lists.endOfFrame;
            break;
        case Kind::GameTime:
            list = &lists.gameTime;
            waiter_.due = Time::Now() + seconds_;
            break;
        case Kind::RealTime:
            list = &lists.realTime;
            waiter_.due = Time::Real() + seconds_;
            break;
    }
    // Sorted by when they are due; the others keep the order of asking.
    Link* place = list;
    // Searches from the back and passes only those due later: 2 put into 1, 2, 3 lands behind the
    // other 2.
    if (kind_ == Kind::GameTime || kind_ == Kind::RealTime)
        while (place->prev != list && detail::WaiterOf(*place->prev).due > waiter_.due)
            place = place->prev;
    waiter_.link.InsertBefore(*place);
}

Task<void> WhenAll(std::vector<Task<void>> tasks)
{
    // Errors are swallowed here so that every task gets to end. This also marks them as observed,
    // so those after the first are neither thrown nor logged.
    for (const Task<void>& task : tasks) {
        try {
            co_await task;
        } catch (...) {
        }
    }
    for (const Task<void>& task : tasks)
        task.Result();
}

Task<void> WaitUntil(std::function<bool()> condition)
{
    while (!condition())
        co_await NextFrame();
}

void Scheduler::WakeFrame()
{
    detail::Lists& lists = detail::Waiting();
    Link now, early;
    now.TakeAll(lists.frame);
    while (now.IsLinked()) {
        detail::Waiter& waiter = detail::WaiterOf(*now.next);
        if (waiter.frame == Time::Frame())  // asked for earlier in this frame
            waiter.link.InsertBefore(early);
        else
            waiter.Wake();
    }
    // Those held back go ahead of tasks that joined during the loop, so the order of asking holds.
    early.TakeAll(lists.frame);
    lists.frame.TakeAll(early);
    detail::WakeDue(lists.gameTime, Time::Now());
    detail::WakeDue(lists.realTime, Time::Real());
    WakeReady();
}

// A wait asked for in this same frame counts too, since WakeAll looks at no frame number.
void Scheduler::WakeStep()
{
    detail::WakeAll(detail::Waiting().step);
    WakeReady();
}

void Scheduler::WakeEndOfFrame()
{
    detail::WakeAll(detail::Waiting().endOfFrame);
    WakeReady();
}

void Scheduler::WakeReady()
{
    detail::StopThoseWhoReachedAWait();
    Link& ready = detail::Waiting().ready;
    // Woken tasks may stop others, whose waiters then join this list and are resumed in the same
    // call.
    while (ready.IsLinked())
        detail::WaiterOf(*ready.next).Wake();
}

void Scheduler::StopAll()
{
    detail::Lists& lists = detail::Waiting();
    // `ready` comes last, as stopping the tasks in the other lists moves those who awaited them
    // there.
    for (Link* list : {&lists.frame, &lists.step, &lists.endOfFrame, &lists.gameTime, &lists.realTime, &lists.ready}) {
        while (list->IsLinked())
            detail::WaiterOf(*list->next).StopTask();
    }
}

// Tasks that await another one aren't counted until that one is stopped and they move to `ready`.
int Scheduler::CountWaiting()
{
    detail::Lists& lists = detail::Waiting();
    int count = 0;
    for (Link* list : {&lists.frame, &lists.step, &lists.endOfFrame, &lists.gameTime, &lists.realTime, &lists.ready})
        for (Link* link = list->next; link != list; link = link->next)
            ++count;
    return count;
}

}  // namespace engine
