#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <typeindex>
#include <utility>

#include "engine/events/Event.h"
#include "engine/tasks/Task.h"
#include "foundation/ISerializableInterface.h"

namespace Tamsel {

/// What a listener says to the event it has heard.
enum class ListenerResponse {
    Continue = 0,
    EventUpdated = 1,  ///< it changed the event
    EventAborted = 2   ///< nobody after it hears the event
};

/// Base of everything that is posted on the game's bus.
class IEvent : public ISerializableInterface {
public:
    /// Whether errors of its listeners go to the reporter.
    virtual bool ReportExceptions() const { return false; }
};

/// An event of the application and not of a match: its listeners stay when a new match begins.
class IMetaEvent : public virtual IEvent {};

/// An event whose listeners may deliver something.
template <class T>
class IEventResult : public virtual IEvent {
public:
    virtual T Result() const = 0;
};

class IListener : public ISerializableInterface {
public:
    virtual ListenerResponse Invoke() { return ListenerResponse::Continue; }
};

template <class E>
class IListenerOf : public IListener {
public:
    using IListener::Invoke;
    virtual ListenerResponse Invoke(E& event) = 0;
};

template <class E>
class IAsyncListener : public IListener {
public:
    virtual engine::Task<ListenerResponse> InvokeAsync(std::shared_ptr<E> event) = 0;
};

/// Finds the listeners of an event: by the class named at the call, not by the class of the object.
struct EventType {
    std::type_index id;
    bool isMeta;

    template <class E>
    static EventType Of()
    {
        return {typeid(E), std::is_base_of_v<IMetaEvent, E>};
    }
};

/// The bus, as far as the library needs it.
///
///     Game::Events().AddListener(this, &FeedbackPanel::OnReportRequested);
///     Game::Events().Post(Reporting::RequestEvent(Reporting::ReportType::Feedback));
class IEventManager {
public:
    using Listener = std::function<ListenerResponse(IEvent&)>;

    virtual ~IEventManager() = default;

    /// Calls the listeners in the order of adding and answers what they made of the event.
    template <class E>
    ListenerResponse Post(std::shared_ptr<E> event)
    {
        return PostEvent(EventType::Of<E>(), std::move(event));
    }
    template <class E>
        requires std::is_base_of_v<IEvent, E>
    ListenerResponse Post(E event)
    {
        return Post(std::make_shared<E>(std::move(event)));
    }

    /// Until the subscription is ended.
    template <class E>
    engine::Subscription AddListener(std::function<ListenerResponse(E&)> listener)
    {
        return AddEventListener(EventType::Of<E>(), Typed<E>(std::move(listener)), {}, nullptr);
    }
    /// A member function, until the object is gone or the same two words are given to `RemoveListener`.
    template <class Base, class C, class E>
        requires std::is_base_of_v<C, Base>
    engine::Subscription AddListener(Base* owner, ListenerResponse (C::*method)(E&))
    {
        C* self = owner;
        return AddEventListener(EventType::Of<E>(),
                                Typed<E>([self, method](E& event) { return (self->*method)(event); }),
                                engine::detail::MakeKey(self, method), engine::Ref<engine::Tracked>(owner));
    }
    template <class Base, class C, class E>
        requires std::is_base_of_v<C, Base>
    void RemoveListener(Base* owner, ListenerResponse (C::*method)(E&))
    {
        RemoveEventListener(EventType::Of<E>(), engine::detail::MakeKey(static_cast<C*>(owner), method));
    }
    template <class E>
    void RemoveAllListeners()
    {
        RemoveEventListeners(EventType::Of<E>());
    }
    template <class E>
    bool HasListeners() const
    {
        return CountEventListeners(EventType::Of<E>()) > 0;
    }

    virtual void Abort(IEvent& event) = 0;

protected:
    virtual ListenerResponse PostEvent(EventType type, std::shared_ptr<IEvent> event) = 0;
    /// With an owner, the listener ends with it.
    virtual engine::Subscription AddEventListener(EventType type, Listener listener, engine::detail::HandlerKey key,
                                                  engine::Ref<engine::Tracked> owner) = 0;
    virtual void RemoveEventListener(EventType type, const engine::detail::HandlerKey& key) = 0;
    virtual void RemoveEventListeners(EventType type) = 0;
    virtual std::size_t CountEventListeners(EventType type) const = 0;

private:
    template <class E>
    static Listener Typed(std::function<ListenerResponse(E&)> listener)
    {
        return [listener = std::move(listener)](IEvent& event) { return listener(dynamic_cast<E&>(event)); };
    }
};

}  // namespace Tamsel
