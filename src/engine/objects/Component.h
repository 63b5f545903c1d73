#pragma once

#include <functional>
#include <vector>

#include "engine/events/Event.h"
#include "engine/objects/Tracked.h"
#include "engine/tasks/Task.h"

namespace engine {

class Collider;
class SceneObject;
struct Contact;

/// The calls that a component can answer.
enum class Hook : unsigned {
    Step = 1,
    Frame = 2,
    LateFrame = 4,
    ContactBegin = 8,
    ContactStay = 16,
    ContactEnd = 32,
    TriggerEnter = 64,
    TriggerStay = 128,
    TriggerExit = 256,
    Focus = 512,
};

/// One behaviour of a scene object.
///
/// The order of the calls is part of the rules of the game:
/// - `OnCreate` and `OnEnable` run inside the call that adds the component, parents first; for a template, once the
///   whole tree stands and its values are set. On an object that is not active they wait for its first activation.
/// - `OnStart` runs once, later: before the component's own first step, frame or late call, and never inside the call
///   that adds or enables it. A component added switched off gets neither `OnEnable` nor `OnStart`.
/// - A destroyed component answers everything until the end of the frame. Then come `OnDisable` and, for each that ever
///   had `OnCreate`, `OnDestroy`.
/// - Hooks of one kind run in the order of creation over all objects.
///
/// A hook that throws is logged, and the frame goes on. `Listen`, `Run` and references to oneself work from `OnCreate`
/// on, not in the constructor.
class Component : public Tracked, public TaskOwner {
public:
    Component() = default;
    ~Component() override;

    SceneObject& Object() const { return *object_; }
    const std::string& Name() const override;
    bool IsDestroyed() const override;

    /// The component's own switch, whatever its object's.
    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    /// Switched on, on an active object, and past `OnEnable`.
    bool IsActiveAndEnabled() const { return live_; }
    bool HasStarted() const { return started_; }
    bool HasEnded() const { return ended_; }  ///< past `OnDestroy`

    /// Ends this component alone, at the end of the frame.
    void Destroy();
    /// Ends it at once: its hooks run, and no look-up finds it any more.
    void DestroyNow();

    /// Starts a routine: a task that also ends when this component is switched off. Does nothing but log a warning on
    /// an inactive object. The handler's task still belongs to its own component too.
    Routine Run(Task<void> task);
    template <class C, class... Params, class... Args>
    Routine Run(Task<void> (C::*method)(Params...), Args&&... args)
    {
        return CanRun() ? Run((static_cast<C*>(this)->*method)(std::forward<Args>(args)...)) : Routine();
    }
    using TaskOwner::StopRoutines;
    /// Calls it after so much game time, in the next frame at the earliest, unless the component has gone.
    void CallAfter(double seconds, std::function<void()> call);

    /// Hears an event until this component is gone, also while it is switched off.
    template <class R, class... Args, class C, class... Params>
    void Listen(EventOf<R, Args...>& event, R (C::*method)(Params...))
    {
        C* self = static_cast<C*>(this);
        if constexpr (sizeof...(Params) == 0)
            Keep(event.Add([self, method](Args...) { return (self->*method)(); }, detail::MakeKey(this, method), this));
        else
            Keep(event.Add([self, method](Args... args) { return (self->*method)(args...); },
                           detail::MakeKey(this, method), this));
    }
    template <class R, class... Args, class C, class... Params>
    void Unlisten(EventOf<R, Args...>& event, R (C::*method)(Params...))
    {
        event.Remove(detail::MakeKey(this, method));
    }
    /// Ends the subscription with this component.
    void Keep(Subscription subscription);
    /// Hears nothing any more of what it listened to.
    void UnlistenAll();

    bool Hears(Hook hook) const { return !(deafTo_ & unsigned(hook)); }
    void TellContact(Hook hook, const Contact& contact);
    void TellTrigger(Hook hook, Collider& other);
    void TellFocus(bool focused);

private:
    friend class SceneObject;
    friend class World;

    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    // Whoever keeps one of these as it is gets no further calls of it.
    virtual void OnStep(float seconds) { deafTo_ |= unsigned(Hook::Step); }
    virtual void OnFrame(float seconds) { deafTo_ |= unsigned(Hook::Frame); }
    virtual void OnLateFrame(float seconds) { deafTo_ |= unsigned(Hook::LateFrame); }
    virtual void OnContactBegin(const Contact& contact) { deafTo_ |= unsigned(Hook::ContactBegin); }
    virtual void OnContactStay(const Contact& contact) { deafTo_ |= unsigned(Hook::ContactStay); }
    virtual void OnContactEnd(const Contact& contact) { deafTo_ |= unsigned(Hook::ContactEnd); }
    virtual void OnTriggerEnter(Collider& other) { deafTo_ |= unsigned(Hook::TriggerEnter); }
    virtual void OnTriggerStay(Collider& other) { deafTo_ |= unsigned(Hook::TriggerStay); }
    virtual void OnTriggerExit(Collider& other) { deafTo_ |= unsigned(Hook::TriggerExit); }
    /// The window got or lost the focus: let go of what is held.
    virtual void OnFocus(bool focused) { deafTo_ |= unsigned(Hook::Focus); }

    Task<void> CallLater(double seconds, std::function<void()> call);
    bool IsCreated() const { return order_ > 0; }
    bool CanRun() const;
    void Refresh();
    template <class Call>
    void Guarded(const char* hook, Call call);
    void Disable();
    void Finish();

    SceneObject* object_ = nullptr;
    std::vector<Subscription> subscriptions_;
    int order_ = 0;  // of creation, over all objects; 0 before `OnCreate`
    unsigned deafTo_ = 0;
    bool enabled_ = true;
    bool live_ = false;
    bool started_ = false;
    bool startQueued_ = false;
    bool destroyAsked_ = false;
    bool ending_ = false;  // past the point of being enabled again
    bool ended_ = false;
};

}  // namespace engine
