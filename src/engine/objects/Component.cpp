/*
 * Leads components through their life and calls their hooks, with the frame loop that drives them.
 * `Refresh` compares what a component should be with what it is and creates, enables or disables
 * it; new ones wait in `starts_` until `RunStarts` calls `OnStart`. `World::Frame` then runs the
 * hooks in a fixed order between the systems, and `World::End` takes components down in stages.
 * The flags `live_`, `started_`, `ending_` and `ended_` decide which hooks may still run, and are
 * set before the matching hook is called, since hooks can call back into this code.
 */
#include "engine/objects/Component.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/base/TypeName.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/World.h"

namespace engine {

Component::~Component() = default;

// Needs an object, while `IsDestroyed` also answers without one.
const std::string& Component::Name() const
{
    return object_->Name();
}

// True from the moment `Destroy` is called, although hooks can still run until the component has
// really ended.
bool Component::IsDestroyed() const
{
    return destroyAsked_ || ending_ || (object_ && object_->IsDestroyed());
}

// An exception ends only the hook that threw it: it is logged under the component's actual class,
// and the caller goes on with its next step or component.
template <class Call>
void Component::Guarded(const char* hook, Call call)
{
    try {
        call();
    } catch (...) {
        Log::CurrentException(TypeName(typeid(*this)) + "." + hook, Id());
    }
}

// Without an object only the wish is stored, as `Refresh` needs one.
void Component::SetEnabled(bool enabled)
{
    enabled_ = enabled;
    if (object_)
        Refresh();
}

void Component::Refresh()
{
    // Keeps a hook that runs during `World::End` from waking the component again.
    if (ending_)
        return;
    World& world = World::Current();
    // Creation asks only for an active object, so `OnCreate` also runs for a component that is
    // switched off.
    if (object_->IsActive() && !IsCreated()) {
        order_ = ++world.lastOrder_;
        world.steps_.push_back(this);
        world.frames_.push_back(this);
        world.lateFrames_.push_back(this);
        Guarded("OnCreate", [&] { OnCreate(); });
    }
    // Worked out after `OnCreate`, which may have changed any of these. If it already led to a
    // nested `Refresh`, `live_` agrees and nothing happens twice.
    const bool live = object_->IsActive() && enabled_ && !ending_;
    if (live == live_)
        return;
    if (!live) {
        Disable();
        return;
    }
    live_ = true;
    // `OnStart` comes once in a lifetime. Switching off and on before `RunStarts` must not queue
    // the component a second time.
    if (!started_ && !startQueued_) {
        startQueued_ = true;
        world.starts_.push_back(this);
    }
    Guarded("OnEnable", [&] { OnEnable(); });
}

void Component::Disable()
{
    if (!live_)
        return;
    live_ = false;
    Guarded("OnDisable", [&] { OnDisable(); });
    // Comes after the hook, so `OnDisable` still finds its routines, and they are stopped even if
    // it throws.
    StopRoutines();
}

/// The last steps of its life, after `OnDestroy`.
void Component::Finish()
{
    EndTasks();
    UnlistenAll();
    Retire();
}

// Only queues the component, once however often it is called; no hook runs here. `DestroyNow` runs
// them before it returns.
void Component::Destroy()
{
    if (IsRetired() || destroyAsked_)
        return;
    destroyAsked_ = true;
    World::Current().doomedComponents_.push_back(this);
}

void Component::DestroyNow()
{
    if (ending_)
        return;
    World& world = World::Current();
    std::vector<Component*> one{this};
    world.End(one);
    // The object gives up ownership, but the component is kept alive in `buriedComponents_`: this
    // very method, or a hook further up the stack, may still be running on it.
    if (std::unique_ptr<Component> self = object_->Release(*this))
        world.buriedComponents_.push_back(std::move(self));
}

bool Component::CanRun() const
{
    if (live_)
        return true;
    Log::Warning(TypeName(typeid(*this)) + " is not active, so its routine can't start", Id());
    return false;
}

Routine Component::Run(Task<void> task)
{
    if (!CanRun()) {
        task.Stop();
        return {};
    }
    return Routine(*this, std::move(task));
}

void Component::CallAfter(double seconds, std::function<void()> call)
{
    CallLater(seconds, std::move(call));
}

// Both parameters are taken by value because the coroutine keeps its own copies over the wait.
// References would dangle once `CallAfter` has returned.
Task<void> Component::CallLater(double seconds, std::function<void()> call)
{
    co_await Seconds(seconds);
    call();
}

// Cleaning waits until the vector is full, so with room to spare this only appends. With 8 of 8
// places taken and 5 subscriptions ended, 3 stay and the new one fits without growing.
void Component::Keep(Subscription subscription)
{
    // Events that come and go would otherwise leave their marks here for as long as the component lives.
    if (subscriptions_.size() == subscriptions_.capacity())
        std::erase_if(subscriptions_, [](const Subscription& s) { return !s.IsActive(); });
    subscriptions_.push_back(std::move(subscription));
}

void Component::UnlistenAll()
{
    // The list is emptied before the first `End`, so a subscription kept meanwhile goes into the
    // fresh list and can't disturb this loop.
    for (Subscription& subscription : std::exchange(subscriptions_, {}))
        subscription.End();
}

void Component::TellContact(Hook hook, const Contact& contact)
{
    // Doesn't ask for `live_`, so a disabled component is still told. It also checks `ended_`
    // rather than `ending_`, which leaves contacts possible until just before `OnDestroy`.
    if (ended_ || !IsCreated())
        return;
    Guarded("OnContact", [&] {
        if (hook == Hook::ContactBegin)
            OnContactBegin(contact);
        else if (hook == Hook::ContactStay)
            OnContactStay(contact);
        else
            OnContactEnd(contact);
    });
}

void Component::TellTrigger(Hook hook, Collider& other)
{
    if (ended_ || !IsCreated())
        return;
    Guarded("OnTrigger", [&] {
        if (hook == Hook::TriggerEnter)
            OnTriggerEnter(other);
        else if (hook == Hook::TriggerStay)
            OnTriggerStay(other);
        else
            OnTriggerExit(other);
    });
}

void Component::TellFocus(bool focused)
{
    if (live_)
        Guarded("OnFocus", [&] { OnFocus(focused); });
}

// -- World: the parts that call hooks

template <class Call>
void World::CallEach(std::vector<Component*>& list, Hook hook, Call call)
{
    bool deaf = false;
    // The count is fixed beforehand, so components that hooks add wait for the next pass. An index
    // survives the vector's growth, where an iterator would not.
    for (std::size_t i = 0, n = list.size(); i < n; ++i) {
        Component* component = list[i];
        if (!component->live_ || !component->started_)
            continue;
        if (!component->Hears(hook)) {
            deaf = true;
            continue;
        }
        component->Guarded(hook == Hook::Step    ? "OnStep"
                           : hook == Hook::Frame ? "OnFrame"
                                                 : "OnLateFrame",
                           [&] { call(*component); });
    }
    // Those without this hook are dropped so later passes needn't visit them, but only after the
    // loop, as erasing earlier would shift the indices.
    if (deaf)
        std::erase_if(list, [hook](const Component* c) { return !c->Hears(hook); });
}

void World::RunStarts()
{
    // The size is read anew each time: if the `OnStart` of A enables B, B is started in this same
    // pass.
    for (std::size_t i = 0; i < starts_.size(); ++i) {
        Component* component = starts_[i];
        // Cleared even when the start is skipped, so a component that was switched off meanwhile
        // is queued again by its next enabling.
        component->startQueued_ = false;
        if (component->started_ || !component->live_ || component->IsDestroyed())
            continue;
        component->started_ = true;
        component->Guarded("OnStart", [&] { component->OnStart(); });
    }
    starts_.clear();
}

void World::Frame(double realSeconds)
{
    Time::BeginFrame(realSeconds);
    RunSystems(Phase::Devices);

    // May run several times in a frame or not at all. `RunStarts` comes before each round of hooks
    // because `CallEach` passes over whatever hasn't started; what an `OnStep` enables can thus
    // have its `OnFrame` in the same frame.
    while (Time::BeginStep()) {
        RunStarts();
        CallEach(steps_, Hook::Step, [](Component& c) { c.OnStep(Time::kStep); });
        RunSystems(Phase::Solve);
        RunSystems(Phase::Contacts);
        RunSystems(Phase::Payout);
        Scheduler::WakeStep();
    }
    Time::EndSteps();

    RunStarts();
    RunSystems(Phase::Interface);
    CallEach(frames_, Hook::Frame, [](Component& c) { c.OnFrame(Time::Delta()); });
    Scheduler::WakeFrame();
    RunSystems(Phase::Tweens);
    RunSystems(Phase::Animations);

    RunStarts();
    CallEach(lateFrames_, Hook::LateFrame, [](Component& c) { c.OnLateFrame(Time::Delta()); });
    Scheduler::WakeEndOfFrame();

    Sweep();
    // A scene change waits until the frame's hooks are done and comes before layout and drawing.
    if (!nextScene_.empty())
        SwitchScene();

    RunSystems(Phase::Layout);
    RunSystems(Phase::Particles);
    RunSystems(Phase::Draw);
}

// Each stage finishes for all components before the next begins: every one is marked, then
// disabled, and only then does the first `OnDestroy` run. `Finish` follows after the last, so no
// `OnDestroy` finds another of the group already finished. The caller's vector is sorted by
// creation and may come back shorter.
void World::End(std::vector<Component*>& components)
{
    std::sort(components.begin(), components.end(),
              [](const Component* a, const Component* b) { return a->order_ < b->order_; });
    for (Component* component : components)
        component->ending_ = true;
    for (Component* component : components)
        component->Disable();
    for (Component*& component : components) {
        // A hook may have ended it at once.
        if (component->ended_) {
            component = nullptr;
            continue;
        }
        component->ended_ = true;
        if (component->IsCreated())
            component->Guarded("OnDestroy", [&] { component->OnDestroy(); });
    }
    std::erase(components, nullptr);
    for (Component* component : components)
        component->Finish();
}

// `Component::TellFocus` asks for `live_` at its turn, so one disabled by an earlier `OnFocus`
// isn't told.
void World::TellFocus(bool focused)
{
    for (Component* component : FindAll<Component>())
        component->TellFocus(focused);
}

}  // namespace engine
