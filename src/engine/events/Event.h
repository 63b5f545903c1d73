#pragma once

#include <cstring>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/objects/Tracked.h"

namespace engine {

namespace detail {

/// Which handler it was, so that it can be taken off with the same two words.
struct HandlerKey {
    const void* owner = nullptr;
    unsigned char method[2 * sizeof(void*)] = {};
    bool operator==(const HandlerKey&) const = default;
};

template <class Method>
HandlerKey MakeKey(const void* owner, Method method)
{
    HandlerKey key{owner, {}};
    static_assert(sizeof(method) <= sizeof(key.method));
    std::memcpy(key.method, &method, sizeof(method));
    return key;
}

struct ListenerBase {
    virtual ~ListenerBase() = default;
    HandlerKey key;
    Ref<Tracked> owner;
    bool owned = false;  ///< has an owner, and ends with it
    bool gone = false;
    unsigned heard = 0;  ///< for shared values: the version it was told last

    bool IsSilent() const { return gone || (owned && !owner); }
    void LogCurrentException() const;
};

/// The listeners of one event. They may come and go while it is being raised: who leaves is skipped at once, who comes
/// hears the next one.
class ListenerList {
public:
    void Add(std::shared_ptr<ListenerBase> listener);
    void Remove(const ListenerBase* listener);
    bool RemoveLast(const HandlerKey& key);
    void Clear();
    std::size_t Count() const;

    struct Walk {
        explicit Walk(ListenerList& list) : list(list) { ++list.walks_; }
        ~Walk();
        ListenerList& list;
    };
    std::vector<std::shared_ptr<ListenerBase>> listeners;

private:
    int walks_ = 0;
    bool dirty_ = false;
    void Tidy();
};

template <class R, class... Args>
struct Listener final : ListenerBase {
    std::function<R(Args...)> call;
};

}  // namespace detail

/// Ends one listener's part in an event. Copes with an event or a listener that is already gone.
class Subscription {
public:
    Subscription() = default;
    Subscription(std::weak_ptr<detail::ListenerList> list, std::weak_ptr<detail::ListenerBase> listener)
        : list_(std::move(list)), listener_(std::move(listener))
    {
    }
    void End();
    bool IsActive() const;
    const detail::HandlerKey* Key() const;

private:
    std::weak_ptr<detail::ListenerList> list_;
    std::weak_ptr<detail::ListenerBase> listener_;
};

/// What all kinds of events share.
template <class R, class... Args>
class EventOf {
public:
    using Handler = std::function<R(Args...)>;

    EventOf() = default;
    EventOf(const EventOf&) {}  // listeners belong to the one object they were added to
    EventOf& operator=(const EventOf&) { return *this; }

    /// Without an owner: ends only with the subscription or the event. Components use `Listen` instead.
    Subscription Add(Handler handler) { return Add(std::move(handler), {}, nullptr); }
    Subscription Add(Handler handler, detail::HandlerKey key, Ref<Tracked> owner)
    {
        auto listener = std::make_shared<detail::Listener<R, Args...>>();
        listener->call = std::move(handler);
        listener->key = key;
        listener->owned = owner.Id() != 0;
        listener->owner = std::move(owner);
        if (!list_)
            list_ = std::make_shared<detail::ListenerList>();
        list_->Add(listener);
        return Subscription(list_, listener);
    }
    /// Takes off the newest subscription of this handler.
    bool Remove(const detail::HandlerKey& key) { return list_ && list_->RemoveLast(key); }
    void Clear()
    {
        if (list_)
            list_->Clear();
    }
    std::size_t Count() const { return list_ ? list_->Count() : 0; }

protected:
    /// Calls `visit(call)` for all who listened when the walk began, in the order of subscription. An error of one of
    /// them is logged, and the next one is called.
    template <class Visit>
    void ForEach(Visit visit)
    {
        if (!list_)
            return;
        const std::shared_ptr<detail::ListenerList> list = list_;  // the event may die in a call
        const detail::ListenerList::Walk walk(*list);
        for (std::size_t i = 0, n = list->listeners.size(); i < n; ++i) {
            const std::shared_ptr<detail::ListenerBase> listener = list->listeners[i];
            if (listener->IsSilent())
                continue;
            try {
                visit(static_cast<detail::Listener<R, Args...>&>(*listener));
            } catch (...) {
                listener->LogCurrentException();
            }
        }
    }

    std::shared_ptr<detail::ListenerList> list_;
};

/// Something that happens to whoever owns this member.
template <class... Args>
class Event : public EventOf<void, Args...> {
public:
    void Raise(Args... args)
    {
        this->ForEach([&](auto& listener) { listener.call(args...); });
    }
    void operator()(Args... args) { Raise(args...); }
};

/// An event whose listeners answer. Every listener is asked; the last answer counts.
template <class R, class... Args>
class Question : public EventOf<R, Args...> {
public:
    std::optional<R> Ask(Args... args)
    {
        std::optional<R> answer;
        this->ForEach([&](auto& listener) { answer = listener.call(args...); });
        return answer;
    }
};

/// A value that several places show and change. Listeners hear every change.
///
/// When a listener changes it while it is announced, everybody is told the newest value once, and nobody an old one.
template <class T>
class Shared : public EventOf<void, T> {
public:
    Shared() = default;
    explicit Shared(T value) : value_(std::move(value)) {}

    const T& Get() const { return value_; }
    operator const T&() const { return value_; }

    void Set(T value)
    {
        if (clamp)
            value = clamp(std::move(value));
        if (value == value_)
            return;
        value_ = std::move(value);
        Announce();
    }
    Shared& operator=(T value)
    {
        Set(std::move(value));
        return *this;
    }
    Shared& operator+=(T change) { return *this = value_ + change; }
    Shared& operator-=(T change) { return *this = value_ - change; }
    using EventOf<void, T>::Add;

    /// Tells everybody the value, changed or not.
    void Announce()
    {
        ++version_;
        if (announcing_ || !this->list_)
            return;  // the walk below comes round again
        announcing_ = true;
        const std::shared_ptr<bool> alive = alive_;
        struct End {
            std::shared_ptr<bool> alive;
            bool& announcing;
            ~End()
            {
                if (*alive)
                    announcing = false;
            }
        } end{alive, announcing_};
        // Two listeners that keep correcting each other must not hang the game.
        for (int round = 0; round < 100; ++round) {
            const unsigned version = version_;
            this->ForEach([&](auto& listener) {
                if (!*alive || listener.heard == version_)
                    return;
                listener.heard = version_;
                listener.call(T(value_));
            });
            if (!*alive || version == version_)
                return;
        }
    }

    /// Applied to every new value before it is stored.
    std::function<T(T)> clamp;

    ~Shared() { *alive_ = false; }

private:
    T value_{};
    unsigned version_ = 0;
    bool announcing_ = false;
    std::shared_ptr<bool> alive_ = std::make_shared<bool>(true);
};

}  // namespace engine
