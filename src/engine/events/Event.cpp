/*
 * Keeps the listeners of an event in order of subscription and lets them come and go while
 * handlers run. Leaving just marks a listener as gone; `Tidy` takes marked ones out when no walk
 * is under way, so the positions a walk counts by stay valid. A `Subscription` holds weak pointers
 * to both list and listener and keeps neither alive.
 */
#include "engine/events/Event.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"

namespace engine {
namespace detail {

void ListenerBase::LogCurrentException() const
{
    const Tracked* listener = owner.Get();
    Log::CurrentException(listener ? "A listener of " + TypeName(typeid(*listener)) : "A listener", owner.Id());
}

void ListenerList::Add(std::shared_ptr<ListenerBase> listener)
{
    // Most end with their owner, and nobody says so. They make room before the list grows.
    if (listeners.size() == listeners.capacity())
        for (const auto& one : listeners)
            if (one->IsSilent())
                one->gone = dirty_ = true;
    Tidy();
    listeners.push_back(std::move(listener));
}

void ListenerList::Remove(const ListenerBase* wanted)
{
    for (const auto& listener : listeners)
        if (listener.get() == wanted)
            listener->gone = dirty_ = true;
    Tidy();
}

bool ListenerList::RemoveLast(const HandlerKey& key)
{
    // From the back, past those already marked, so a handler added twice takes two calls to
    // remove, newest first.
    for (std::size_t i = listeners.size(); i-- > 0;) {
        if (listeners[i]->gone || listeners[i]->key != key)
            continue;
        listeners[i]->gone = dirty_ = true;
        Tidy();
        return true;
    }
    return false;
}

void ListenerList::Clear()
{
    for (const auto& listener : listeners)
        listener->gone = dirty_ = true;
    Tidy();
}

std::size_t ListenerList::Count() const
{
    return std::size_t(std::count_if(listeners.begin(), listeners.end(), [](const auto& l) { return !l->IsSilent(); }));
}

void ListenerList::Tidy()
{
    // Walks can be nested; the end of the outermost one calls this again.
    if (!dirty_ || walks_ > 0)
        return;
    // Reset first, because destroying `removed` at the end may lead back into this method.
    dirty_ = false;
    // Handlers may own things whose end removes further listeners, so they go after the list is whole again.
    std::vector<std::shared_ptr<ListenerBase>> removed;
    for (auto& listener : listeners)
        if (listener->gone)
            removed.push_back(std::move(listener));
    // Moving out left null pointers behind, and the others keep their order.
    std::erase(listeners, nullptr);
}

ListenerList::Walk::~Walk()
{
    --list.walks_;
    list.Tidy();
}

}  // namespace detail

void Subscription::End()
{
    // Both stay locked until the removal is done, even if a handler's end lets go of the event.
    const auto list = list_.lock();
    const auto listener = listener_.lock();
    if (list && listener)
        list->Remove(listener.get());
    *this = {};
}

bool Subscription::IsActive() const
{
    const auto listener = listener_.lock();
    return listener && !listener->gone && !list_.expired();
}

const detail::HandlerKey* Subscription::Key() const
{
    const auto listener = listener_.lock();
    // The pointer leads into the listener and is good only while that lives.
    return listener ? &listener->key : nullptr;
}

}  // namespace engine
