/*
 * Passes posted events to their listeners one by one and clears the game's shared events.
 * Listeners are kept in lists by event type, in a gameplay table or a meta table:
 * ClearGameplayEvents empties the first, ClearAllEvents both. Posting copies the list of the type
 * and walks the copy, and the answers decide how far the walk goes. Adding a listener needs a
 * current GameEvents and throws without one, while posting and removing then reach nobody.
 */
#include "game/common/GameEvents.h"

#include <stdexcept>
#include <vector>

#include "game/shops/CardShop.h"
#include "game/shops/TagShop.h"

namespace Scrumble {

namespace {

using engine::Cancelled;
using engine::detail::ListenerBase;
using engine::detail::ListenerList;

GameEvents& Running()
{
    if (!GameEvents::Current())
        throw std::logic_error("There are no game events before the game manager has started");
    return *GameEvents::Current();
}

/// Calls everybody who listened when it began, one after the other.
Task<ListenerResponse> Walk(std::vector<std::shared_ptr<ListenerBase>> listeners, std::shared_ptr<IEvent> event)
{
    // One EventUpdated outweighs any number of Continue: the answers Continue, EventUpdated,
    // Continue give EventUpdated.
    ListenerResponse result = ListenerResponse::Continue;
    for (const std::shared_ptr<ListenerBase>& base : listeners) {
        // Asked right before each turn, because an earlier listener may have silenced this one
        // since the walk began.
        if (base->IsSilent())
            continue;
        // The cast holds because Add takes nothing but PostedListener.
        const auto listener = std::static_pointer_cast<detail::PostedListener>(base);
        ListenerResponse answer = ListenerResponse::Continue;
        try {
            // A listener with callLater is awaited before the next gets its turn, so the order
            // holds even when one takes several frames.
            if (listener->callLater) {
                answer = co_await listener->callLater(event);
            } else {
                answer = listener->call(*event);
            }
        } catch (const Cancelled&) {
            // A listener that went away while it was thinking has nothing to say.
        } catch (...) {
            // The failure is logged and the answer stays Continue, so one broken listener doesn't
            // keep the event from the others.
            listener->LogCurrentException();
        }

        // An abort ends the walk at once; the listeners behind this one never hear of the event.
        if (answer == ListenerResponse::EventAborted)
            co_return answer;
        if (answer == ListenerResponse::EventUpdated) {
            result = answer;
            // With the flag set, the first update ends the walk too. Otherwise the others still
            // hear the event.
            if (GameEvents::AbortOnEventUpdated)
                co_return answer;
        }
    }
    GameEvents::AbortOnEventUpdated = false;
    co_return result;
}

}  // namespace

CardShop* GameEvents::ActiveCardShop()
{
    // Null if the active shop is of another kind, or if there is none.
    return dynamic_cast<CardShop*>(ActiveShop.Current().Get());
}

TagShop* GameEvents::ActiveTagShop()
{
    const CardShop* shop = ActiveCardShop();
    return shop ? shop->tagShop.Get() : nullptr;
}

GameEvents::GameEvents()
{
    // The instance made last becomes the current one.
    current_ = this;
    ClearAllEvents();
}

GameEvents::~GameEvents()
{
    // A newer instance may have taken over already, and then it must stay current.
    if (current_ == this)
        current_ = nullptr;
}

void GameEvents::AbortGameplayListeners()
{
    // Whoever is called off may ask for the next match at once, which replaces the source.
    engine::CancelSource source = gameplaySource_;
    source.Cancel();
}

void GameEvents::AbortMetaListeners()
{
    engine::CancelSource source = metaSource_;
    source.Cancel();
}

void GameEvents::ClearAllEvents()
{
    AbortMetaListeners();
    // A cancelled source stays cancelled, so later work needs a fresh one. It comes after the
    // cancel, or the old work would never be called off.
    metaSource_ = {};
    metaListeners_.clear();

    PlayerDeckLoaded.Clear();
    OnTransition.Clear();
    OnGameStateChanged.Clear();
    OnMatchRestartRequested.Clear();
    OnGameSaved.Clear();
    OnSceneLoaded.Clear();
    OnPlayerDragEvent.Clear();
    ClearGameplayEvents();
}

void GameEvents::ClearGameplayEvents()
{
    // Running listeners are called off before their lists go, and the new source serves whatever
    // begins afterwards.
    AbortGameplayListeners();
    gameplaySource_ = {};
    AbortOnEventUpdated = false;
    // Subscriptions were handed these same lists, so each list is emptied itself before the table
    // lets go of it.
    for (auto& [type, list] : gameplayListeners_)
        list->Clear();
    gameplayListeners_.clear();

    OnGoalCompleted.Clear();
    OnPunished.Clear();
    OnMoneyAdded.Clear();
    OnMoneySpent.Clear();
    ActiveShop.Clear();
    OpenTagShop.Clear();
    OnRerollShop.Clear();
    OnUpgradeShop.Clear();
    OnPlayerPurchased.Clear();
    OnTagPurchased.Clear();
    OnAddCardToPlayerDeck.Clear();
    OnAddCardToPlayerDiscard.Clear();
    OnPlayerDeckShuffle.Clear();
    OnPlayerHandDrawn.Clear();
    OnDigCalled.Clear();
    OnCardPlayed.Clear();
    OnCardModified.Clear();
    OnCardAltered.Clear();
    OnFosteredCardRemoved.Clear();
    OnEntityAboutToMerge.Clear();
    OnShampooUsedSuccessfully.Clear();
    OnCheeseUsedSuccessfully.Clear();
    OnZoomyReplay.Clear();
    OnDogPromoted.Clear();
    OnPreMerge.Clear();
    OnMerge.Clear();
}

void GameEvents::ResetStatics()
{
    OnRerollShopLate.Clear();
    OnCardDrawn.Clear();
    AbortOnEventUpdated = false;
}

Task<ListenerResponse> GameEvents::PostLater(Tamsel::EventType type, std::shared_ptr<IEvent> event)
{
    // Without an instance an empty walk is returned, so the caller can still await a task and gets
    // Continue.
    if (!current_)
        return Walk({}, std::move(event));
    const Listeners& table = current_->TableOf(type);
    const auto found = table.find(type.id);
    // A copy, because listeners may join or leave during the walk and would change the list under
    // the loop. Its shared pointers also keep the listeners alive while the walk is suspended.
    std::vector<std::shared_ptr<ListenerBase>> listeners;
    if (found != table.end())
        listeners = found->second->listeners;
    return Walk(std::move(listeners), std::move(event));
}

engine::Subscription GameEvents::Add(Tamsel::EventType type, std::shared_ptr<detail::PostedListener> listener)
{
    // A reference to the slot in the table, so the list made for the first listener of a type is
    // stored there as well.
    std::shared_ptr<ListenerList>& list = Running().TableOf(type)[type.id];
    if (!list)
        list = std::make_shared<ListenerList>();
    list->Add(listener);
    return engine::Subscription(list, listener);
}

void GameEvents::Remove(Tamsel::EventType type, const engine::detail::HandlerKey& key)
{
    if (!current_)
        return;
    const Listeners& table = current_->TableOf(type);
    const auto found = table.find(type.id);
    if (found == table.end())
        return;
    for (const std::shared_ptr<ListenerBase>& listener : found->second->listeners) {
        // Entries already gone are passed over. Only the first match is removed, so a key added
        // twice has to be removed twice. The return matters, since the list has just changed under
        // the loop.
        if (!listener->gone && listener->key == key) {
            found->second->Remove(listener.get());
            return;
        }
    }
}

ListenerResponse GameEvents::PostEvent(Tamsel::EventType type, std::shared_ptr<IEvent> event)
{
    const Task<ListenerResponse> walk = PostLater(type, std::move(event));
    // The caller can't wait here. If a listener is still thinking, its answer is unknown and
    // Continue stands in for it.
    return walk.IsDone() ? walk.Result() : ListenerResponse::Continue;
}

engine::Subscription GameEvents::AddEventListener(Tamsel::EventType type, Listener listener,
                                                  engine::detail::HandlerKey key, Ref<engine::Tracked> owner)
{
    auto posted = std::make_shared<detail::PostedListener>();
    posted->call = std::move(listener);
    posted->key = key;
    // The Id has to be read before the owner is moved away below. An Id of 0 means that the
    // listener belongs to nobody.
    posted->owned = owner.Id() != 0;
    posted->owner = std::move(owner);
    return Add(type, std::move(posted));
}

void GameEvents::RemoveEventListener(Tamsel::EventType type, const engine::detail::HandlerKey& key)
{
    Remove(type, key);
}

void GameEvents::RemoveEventListeners(Tamsel::EventType type)
{
    if (const auto found = gameplayListeners_.find(type.id); found != gameplayListeners_.end())
        found->second->Clear();
}

std::size_t GameEvents::CountEventListeners(Tamsel::EventType type) const
{
    // Uses find, so that asking about a type without listeners adds no empty list to the table.
    const Listeners& table = type.isMeta ? metaListeners_ : gameplayListeners_;
    const auto found = table.find(type.id);
    return found == table.end() ? 0 : found->second->Count();
}

}  // namespace Scrumble
