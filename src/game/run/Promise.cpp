/*
 * Keeps track of changes to the run that are decided but not yet carried out. The To… functions
 * note a promise in a common list and return it to the caller, and Keep closes it. Until then
 * All() lists it, and AsItWillBe() works out a deck as if the open promises had been kept.
 */
#include "game/run/Promise.h"

#include <algorithm>
#include <utility>

#include "game/catalogue/CardData.h"

namespace Scrumble {

// The list holds weak pointers, so a promise lasts only as long as someone holds the returned one.
// Expired entries are swept out with each new note.
PromisePtr Promise::Note(Promise promise)
{
    std::erase_if(all_, [](const std::weak_ptr<Promise>& other) { return other.expired(); });
    const auto noted = std::make_shared<Promise>(std::move(promise));
    all_.push_back(noted);
    return noted;
}

PromisePtr Promise::ToChange(CardDataPtr record, Change change)
{
    return Note({.record = std::move(record), .change = std::move(change)});
}

PromisePtr Promise::ToCome(CardDataPtr record, Pile pile)
{
    return Note({.record = std::move(record), .way = Way::Comes, .pile = pile});
}

PromisePtr Promise::ToLeave(CardDataPtr record)
{
    return Note({.record = std::move(record), .way = Way::Leaves});
}

PromisePtr Promise::ToLieInYard(EntitySnapshot entity)
{
    return Note({.entity = std::move(entity)});
}

PromisePtr Promise::ToPay(int points, int money, bool isHeard)
{
    return Note({.points = points, .money = money, .isHeard = isHeard});
}

void Promise::Keep()
{
    // Whoever hears of the change may save the run.
    const Promise kept = std::exchange(*this, {});
    // By now this promise is empty, so All() passes over it while the change runs and can't apply
    // it a second time. Promises without a change are merely closed.
    if (kept.record && kept.change)
        kept.change(*kept.record);
}

std::vector<PromisePtr> Promise::All()
{
    std::vector<PromisePtr> open;
    for (const std::weak_ptr<Promise>& noted : all_)
        if (const PromisePtr promise = noted.lock())
            if (promise->record || promise->entity || promise->points != 0 || promise->money != 0)
                open.push_back(promise);
    return open;
}

// Applies the promises in the order they were noted: from A and B, with A leaving and C coming, it
// makes B and C. A card already present isn't added again.
std::vector<CardDataPtr> Promise::AsItWillBe(const std::vector<CardDataPtr>& deck)
{
    std::vector<CardDataPtr> later = deck;
    for (const PromisePtr& promise : All()) {
        if (!promise->record)
            continue;
        const CardData& record = *promise->record;
        const auto card = std::ranges::find_if(later, [&](const auto& one) { return one->IDMatches(record); });
        if (card == later.end()) {
            if (promise->way == Way::Comes)
                later.push_back(promise->record);
        } else if (promise->way == Way::Leaves) {
            later.erase(card);
        } else if (promise->change) {
            const bool isSilent = record.IgnoreModification();
            // The change works on a copy, so the real record stays untouched until Keep().
            const CardDataPtr changed = (*card)->Copy();
            changed->SetIgnoreModification(true);
            changed->SetIDName(record.IDName());  // by which hand and discard pile know it
            promise->change(*changed);
            changed->SetIgnoreModification(isSilent);
            *card = changed;
        }
    }
    return later;
}

CardDataPtr Promise::AsItWillBe(const CardDataPtr& card)
{
    const std::vector<CardDataPtr> later = AsItWillBe(std::vector{card});
    // Coming cards are appended even to this list of one, so if the card leaves, the front may be
    // a stranger. The ID check then gives null.
    return !later.empty() && later.front()->IDMatches(*card) ? later.front() : nullptr;
}

}  // namespace Scrumble
