#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "game/run/EntitySnapshot.h"

namespace Scrumble {

enum class Pile;
struct Promise;
using PromisePtr = std::shared_ptr<Promise>;

/// What is on its way to the run. Whoever lets something happen later promises it first, and holds the promise until it
/// has happened. Let go of, it is given up.
///
///     const PromisePtr promise = Promise::ToCome(record);
///     co_await GameEvents::GameplaySeconds(1);  // it flies
///     promise->Keep();
///
/// So a run that is left meanwhile loses nothing: its cards are saved as they will be, and what yard, tags or goals
/// answer to arrives again in the continued run.
struct Promise {
    using Change = std::function<void(CardData&)>;  ///< of a record, and of nothing else: a save tries it on a copy
    enum class Way { Stays, Comes, Leaves };

    // -- a card of the run
    CardDataPtr record;
    Way way = Way::Stays;
    Pile pile = {};  ///< into which it comes
    Change change = {};
    // -- something in the yard: a card that flies there, or the item whose shop is open
    std::optional<EntitySnapshot> entity = {};
    // -- bones and coins
    int points = 0, money = 0;
    bool isHeard = true;  ///< or else no tag answers (`Player::IsHeard`), and they are saved as if they were there

    static PromisePtr ToChange(CardDataPtr record, Change change);
    static PromisePtr ToCome(CardDataPtr record, Pile pile);
    static PromisePtr ToLeave(CardDataPtr record);
    static PromisePtr ToLieInYard(EntitySnapshot entity);
    static PromisePtr ToPay(int points, int money, bool isHeard = true);

    /// It happens now: the record changes if that was promised.
    void Keep();

    /// All that are still to be kept.
    static std::vector<PromisePtr> All();
    /// These cards, once all promises are kept. They have the ids that they have now.
    static std::vector<CardDataPtr> AsItWillBe(const std::vector<CardDataPtr>& deck);
    /// One of them; null if it is about to leave.
    static CardDataPtr AsItWillBe(const CardDataPtr& card);
    /// Those of the last run.
    static void ForgetAll() { all_.clear(); }

private:
    static PromisePtr Note(Promise promise);
    static inline std::vector<std::weak_ptr<Promise>> all_;
};

}  // namespace Scrumble
