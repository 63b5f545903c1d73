#pragma once

#include <functional>
#include <memory>

#include "engine/tasks/Task.h"
#include "foundation/ISerializableInterface.h"

namespace Tamsel::Utility {

// A small family of events between assets and effects. It has nothing to do with those of the game's bus.

class IEvent : public ISerializableInterface {};

class IEventTrigger : public virtual IEvent {
public:
    virtual void Trigger() = 0;
};

template <class T>
class IEventTriggerOf : public virtual IEvent {
public:
    virtual void Trigger(T data) = 0;
};

class IEventPoster;

class IEventListener : public ISerializableInterface {
public:
    virtual void OnEvent(IEventPoster& poster, IEvent& event) = 0;
};

class IEventPoster : public ISerializableInterface {
public:
    virtual void AddListener(IEventListener& listener) = 0;
    virtual void RemoveListener(IEventListener& listener) = 0;
    virtual void Post(IEvent& event) = 0;
};

template <class T>
class IEventListenerOf : public ISerializableInterface {
public:
    virtual void OnEvent(T event) = 0;
};

/// Posters and listeners that only deal with events of class T, and pass over all others.
template <class T>
class EventType {
public:
    class IListener : public IEventListener {
    public:
        virtual void OnTypedEvent(IEventPoster& poster, T& event) = 0;
        void OnEvent(IEventPoster& poster, IEvent& event) override
        {
            if (T* typed = dynamic_cast<T*>(&event))
                OnTypedEvent(poster, *typed);
        }
    };

    /// Hears only events of a class U derived from T.
    template <class U>
    class IListenerType : public IListener {
    public:
        virtual void OnDerivedEvent(IEventPoster& poster, U& event) = 0;
        void OnTypedEvent(IEventPoster& poster, T& event) override
        {
            if (U* derived = dynamic_cast<U*>(&event))
                OnDerivedEvent(poster, *derived);
        }
    };

    class IAsyncListener {
    public:
        virtual ~IAsyncListener() = default;
        virtual engine::Task<void> OnEvent(IEventPoster& poster, std::shared_ptr<T> event) = 0;
    };

    /// Brings a listener to whatever it has to listen to.
    class IListenerLink : public ISerializableInterface {
    public:
        virtual void AttachAsListener(IListener& listener) = 0;
    };

    class IPoster : public IEventPoster {
    public:
        virtual void AddTypedListener(IListener& listener) = 0;
        virtual void RemoveTypedListener(IListener& listener) = 0;
        virtual void PostTyped(T& event) = 0;

        void AddListener(IEventListener& listener) override
        {
            if (auto* typed = dynamic_cast<IListener*>(&listener))
                AddTypedListener(*typed);
        }
        void RemoveListener(IEventListener& listener) override
        {
            if (auto* typed = dynamic_cast<IListener*>(&listener))
                RemoveTypedListener(*typed);
        }
        void Post(IEvent& event) override
        {
            if (T* typed = dynamic_cast<T*>(&event))
                PostTyped(*typed);
        }
    };

    /// Posts to its listeners by priority, and lets others wait for an event.
    class IEventManager : public IPoster {
    public:
        using Action = std::function<void(T&)>;

        virtual engine::Task<void> PostAsync(std::shared_ptr<T> event) = 0;
        virtual void AddTypedListener(IListener& listener, int priority) = 0;
        virtual IEventListener& AddListener(Action action, int priority = 0, bool isAsync = false) = 0;
        virtual engine::Task<std::shared_ptr<T>> AwaitEvent() = 0;
        virtual void Abort(T& event) = 0;
    };
};

class EventExtensions {
public:
    /// An event that posts, posts itself; one that triggers, triggers.
    static void Activate(IEvent& event)
    {
        if (auto* poster = dynamic_cast<IEventPoster*>(&event))
            poster->Post(event);
        else if (auto* trigger = dynamic_cast<IEventTrigger*>(&event))
            trigger->Trigger();
    }
    template <class T>
    static void Activate(IEvent& event, T data)
    {
        auto* trigger = dynamic_cast<IEventTriggerOf<T>*>(&event);
        if (trigger && !dynamic_cast<IEventPoster*>(&event))
            trigger->Trigger(std::move(data));
        else
            Activate(event);
    }
};

}  // namespace Tamsel::Utility
