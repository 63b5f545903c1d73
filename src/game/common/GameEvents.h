#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <typeindex>
#include <unordered_map>
#include <utility>

#include "engine/events/Event.h"
#include "engine/tasks/Task.h"
#include "foundation/Events.h"
#include "game/Engine.h"

namespace Scrumble {

class Card;
class CardData;
class CardShop;
class DeckAsset;
class Digs;
class Dog;
class HorizontalCardHolder;
class MergeEvent;
class Shop;
class TagShop;
class TransitionManager;
class YardEntity;
enum class GameState : int;
using CardDataPtr = std::shared_ptr<CardData>;
using DeckAssetPtr = std::shared_ptr<DeckAsset>;
using MergeEventPtr = std::shared_ptr<MergeEvent>;

using Tamsel::IEvent;
using Tamsel::IEventOrigin;
using Tamsel::IMetaEvent;
using Tamsel::ListenerResponse;

/// A moment of the game with a name of its own, see the list in `GameEvents`. It keeps the value it was raised with
/// last, and can tell it to a new listener at once:
///
///     Listen(GameEvents::OnMerge, &Daycare::OnMerge);                      // from the next merge on
///     GameEvents::ActiveShop.AddListener(this, &Ding::OnShopOpened, true);  // also the shop that is open already
///
/// The value outlives its object: a closed shop reads as gone, yet `Current().IsExactly<DogWash>()` still answers.
template <class T>
class GameEvent : public engine::EventOf<void, T> {
public:
    const T& Current() const { return value_; }
    operator const T&() const { return value_; }

    /// Keeps the value first, so that listeners find it here.
    void Invoke(T value)
    {
        value_ = value;
        this->ForEach([&](auto& listener) { listener.call(value); });
    }
    void operator()(T value) { Invoke(std::move(value)); }

    /// Until the component is gone. `triggerOnAttach` calls it at once, too, if there is a value; a number always is
    /// one.
    template <class Owner, class C, class... Params>
    void AddListener(Owner* owner, void (C::*method)(Params...), bool triggerOnAttach = false)
    {
        owner->Listen(*this, method);
        if (!triggerOnAttach || !HasValue(value_))
            return;
        const T value = value_;  // the call may raise the event again
        if constexpr (sizeof...(Params) == 0)
            (owner->*method)();
        else
            (owner->*method)(value);
    }
    /// For whoever is no component: until the subscription is ended or the event is cleared.
    engine::Subscription AddListener(std::function<void(T)> listener) { return this->Add(std::move(listener)); }
    template <class Owner, class C, class... Params>
    void RemoveListener(Owner* owner, void (C::*method)(Params...))
    {
        owner->Unlisten(*this, method);
    }

    /// Holds it without telling anybody: what a saved run knew already.
    void Restore(T value) { value_ = std::move(value); }
    /// Forgets the value and everybody who listens.
    void Clear()
    {
        engine::EventOf<void, T>::Clear();
        value_ = T();
    }

private:
    template <class U>
    static bool HasValue(const U&)
    {
        return true;
    }
    template <class U>
    static bool HasValue(const Ref<U>& value)
    {
        return value.Id() != 0;
    }
    template <class U>
    static bool HasValue(const std::shared_ptr<U>& value)
    {
        return value != nullptr;
    }

    T value_{};
};

namespace detail {

/// What the signature of a listener says about the event it hears.
template <class Param>
struct EventOfParam;
template <class E>
struct EventOfParam<E&> {
    using Type = std::remove_const_t<E>;
};
template <class E>
struct EventOfParam<std::shared_ptr<E>> {
    using Type = E;
};

struct PostedListener final : engine::detail::ListenerBase {
    std::function<Task<ListenerResponse>(const std::shared_ptr<IEvent>&)> callLater;  ///< one of the two is set
    std::function<ListenerResponse(IEvent&)> call;
};

}  // namespace detail

/// Everything that is announced to the whole game.
///
/// **Named events** are the static members below. **Posted events** are objects of a class of their own; listeners are
/// found by that class, called in the order of subscription, and answer:
///
///     struct SpawnEvent : IEvent { Ref<YardEntity> Entity; };
///
///     GameEvents::AddListener(this, &Alpha::OnSpawn);
///     // one of   void OnSpawn(SpawnEvent& event);                                      counts as Continue
///     //          ListenerResponse OnSpawn(SpawnEvent& event);
///     //          Task<ListenerResponse> OnSpawn(std::shared_ptr<SpawnEvent> event);    the next listener waits for it
///
///     GameEvents::Post(event);                                    // event: std::shared_ptr<SpawnEvent>, or a value
///     const ListenerResponse answer = co_await GameEvents::Post(event);
///
/// The answer is EventAborted when a listener said so (nobody after it is called), else EventUpdated if one did, else
/// Continue. What listeners want to say beyond that, they write into the event. If nobody has to wait, everything has
/// happened when `Post` returns.
///
/// Subscriptions end with their component. Those to classes derived from `IMetaEvent` live as long as it does; all
/// others end when the next match begins, as do those to most named events.
class GameEvents final : public Tamsel::IEventManager {
public:
    // -- Named events. These last as long as the game ...
    static inline GameEvent<GameState> OnGameStateChanged;
    static inline GameEvent<DeckAssetPtr> PlayerDeckLoaded;
    static inline engine::Event<> OnMatchRestartRequested;
    static inline GameEvent<Ref<TransitionManager>> OnTransition;
    static inline GameEvent<std::string> OnSceneLoaded;
    static inline engine::Event<> OnGameSaved;
    static inline GameEvent<Ref<Card>> OnPlayerDragEvent;  ///< the player starts dragging the card

    // ... as do these, and they even keep their last value from match to match ...
    static inline GameEvent<Ref<Shop>> OnRerollShopLate;
    static inline GameEvent<std::pair<Ref<Card>, Ref<HorizontalCardHolder>>>
        OnCardDrawn;  ///< the card, and by which row

    // ... and these are emptied when a match begins.
    static inline GameEvent<int> OnGoalCompleted;  ///< points of the goal that was met
    static inline engine::Event<> OnPunished;
    static inline GameEvent<int> OnMoneyAdded;
    static inline GameEvent<int> OnMoneySpent;
    static inline GameEvent<Ref<Shop>> ActiveShop;  ///< the open shop, or none
    static inline GameEvent<Ref<TagShop>> OpenTagShop;
    static inline GameEvent<Ref<Shop>> OnRerollShop;
    static inline GameEvent<Ref<Shop>> OnUpgradeShop;
    static inline GameEvent<std::pair<CardDataPtr, int>> OnPlayerPurchased;  ///< the card and the price paid
    static inline GameEvent<CardDataPtr> OnTagPurchased;                     ///< after `OnPlayerPurchased`
    static inline GameEvent<CardDataPtr> OnAddCardToPlayerDeck;
    static inline GameEvent<CardDataPtr> OnAddCardToPlayerDiscard;
    static inline engine::Event<> OnPlayerDeckShuffle;
    static inline engine::Event<> OnPlayerHandDrawn;
    static inline engine::Event<Ref<Digs>> OnDigCalled;
    static inline GameEvent<Ref<Card>> OnCardPlayed;
    static inline GameEvent<CardDataPtr> OnCardModified;
    static inline GameEvent<CardDataPtr> OnCardAltered;
    static inline GameEvent<Ref<Card>> OnFosteredCardRemoved;
    static inline GameEvent<Ref<YardEntity>> OnEntityAboutToMerge;  ///< once for each of the two
    static inline engine::Event<> OnShampooUsedSuccessfully;
    static inline engine::Event<Ref<YardEntity>> OnCheeseUsedSuccessfully;
    static inline GameEvent<Ref<YardEntity>> OnZoomyReplay;
    static inline GameEvent<Ref<Dog>> OnDogPromoted;
    static inline GameEvent<MergeEventPtr> OnPreMerge;  ///< points and money are set, the result isn't there yet
    static inline GameEvent<MergeEventPtr> OnMerge;     ///< the result is there, the parents still are

    /// The open shop if it is the pet shop, and the tag shop beside it; else null.
    static CardShop* ActiveCardShop();
    static TagShop* ActiveTagShop();

    // -- Posted events. The type is the one named at the call: an event posted as its base class is heard as that.

    template <class E>
    static Task<ListenerResponse> Post(std::shared_ptr<E> event)
    {
        return PostLater(Tamsel::EventType::Of<E>(), std::move(event));
    }
    template <class E>
    requires std::is_base_of_v<IEvent, E>
    static Task<ListenerResponse> Post(E event) { return Post(std::make_shared<E>(std::move(event))); }
    template <class Owner, class C, class R, class Param>
    static engine::Subscription AddListener(Owner* owner, R (C::*method)(Param))
    {
        using E = typename detail::EventOfParam<Param>::Type;
        C* self = owner;
        auto listener = std::make_shared<detail::PostedListener>();
        listener->key = engine::detail::MakeKey(self, method);
        listener->owned = true;
        listener->owner = engine::Ref<engine::Tracked>(owner);
        if constexpr (std::is_same_v<R, Task<ListenerResponse>>) {
            static_assert(std::is_same_v<Param, std::shared_ptr<E>>, "A listener that waits has to keep the event");
            listener->callLater = [self, method](const std::shared_ptr<IEvent>& event) {
                return (self->*method)(Cast<E>(event));
            };
        } else {
            static_assert(std::is_reference_v<Param>);
            listener->call = [self, method](IEvent& event) {
                if constexpr (std::is_void_v<R>) {
                    (self->*method)(dynamic_cast<E&>(event));
                    return ListenerResponse::Continue;
                } else {
                    return (self->*method)(dynamic_cast<E&>(event));
                }
            };
        }
        return Add(Tamsel::EventType::Of<E>(), std::move(listener));
    }
    /// For whoever is no component: until the subscription is ended.
    template <class E>
    static engine::Subscription AddListener(std::function<ListenerResponse(E&)> call)
    {
        auto listener = std::make_shared<detail::PostedListener>();
        listener->call = [call = std::move(call)](IEvent& event) { return call(dynamic_cast<E&>(event)); };
        return Add(Tamsel::EventType::Of<E>(), std::move(listener));
    }
    /// One subscription with the same two words.
    template <class Owner, class C, class R, class Param>
    static void RemoveListener(Owner* owner, R (C::*method)(Param))
    {
        C* self = owner;
        Remove(Tamsel::EventType::Of<typename detail::EventOfParam<Param>::Type>(),
               engine::detail::MakeKey(self, method));
    }

    /// Lets the next `Post` end with the first listener that updates the event. Stays set until a post has reached the
    /// last of its listeners.
    static inline bool AbortOnEventUpdated = false;

    // -- Waits that throw `Cancelled` once the match is left or restarted, or the interface is called off; at once if
    // that has happened already.

    static engine::TimeWait GameplayYield() { return engine::NextFrame(AbortGameplayToken()); }
    static engine::TimeWait GameplaySeconds(double seconds) { return engine::Seconds(seconds, AbortGameplayToken()); }
    static engine::TimeWait GameplayMilliseconds(double milliseconds)
    {
        return engine::RealMilliseconds(milliseconds, AbortGameplayToken());
    }
    static engine::TimeWait MetaYield() { return engine::NextFrame(AbortMetaToken()); }
    static const engine::CancelSource& AbortGameplayToken() { return gameplaySource_; }
    static const engine::CancelSource& AbortMetaToken() { return metaSource_; }
    static void AbortGameplayListeners();
    static void AbortMetaListeners();

    // -- The bus itself. The game manager owns it; a test without one can make its own.

    GameEvents();
    ~GameEvents() override;
    /// The one that the static functions use, or null.
    static GameEvents* Current() { return current_; }

    void ClearAllEvents();
    /// A match begins: whoever listened to the old one is forgotten, and whatever still waits in it is called off.
    void ClearGameplayEvents();

    void Abort(IEvent& event) override {}
    static void ResetStatics();

private:
    template <class E>
    static std::shared_ptr<E> Cast(const std::shared_ptr<IEvent>& event)
    {
        return std::shared_ptr<E>(event, &dynamic_cast<E&>(*event));
    }

    static Task<ListenerResponse> PostLater(Tamsel::EventType type, std::shared_ptr<IEvent> event);
    static engine::Subscription Add(Tamsel::EventType type, std::shared_ptr<detail::PostedListener> listener);
    static void Remove(Tamsel::EventType type, const engine::detail::HandlerKey& key);

    ListenerResponse PostEvent(Tamsel::EventType type, std::shared_ptr<IEvent> event) override;
    engine::Subscription AddEventListener(Tamsel::EventType type, Listener listener, engine::detail::HandlerKey key,
                                          Ref<engine::Tracked> owner) override;
    void RemoveEventListener(Tamsel::EventType type, const engine::detail::HandlerKey& key) override;
    void RemoveEventListeners(Tamsel::EventType type) override;
    std::size_t CountEventListeners(Tamsel::EventType type) const override;

    using Listeners = std::unordered_map<std::type_index, std::shared_ptr<engine::detail::ListenerList>>;
    Listeners& TableOf(Tamsel::EventType type) { return type.isMeta ? metaListeners_ : gameplayListeners_; }

    static inline GameEvents* current_ = nullptr;
    static inline engine::CancelSource gameplaySource_, metaSource_;
    Listeners gameplayListeners_, metaListeners_;
};

}  // namespace Scrumble
