/*
 * Turns the cards and the yard of a run into ids and numbers for a save, and puts them back in two
 * parts: DealCards for discard pile and hand, FillYard for the dogs, their heap and the pending
 * merges. Cards that are promised to hand or discard pile are saved as if they had arrived. Since
 * only ids are kept for cards, their records must be available before dealing.
 */
#include "game/run/TableSnapshot.h"

#include <cmath>

#include "engine/json/Fields.h"
#include "engine/physics/Physics.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/run/GameManager.h"
#include "game/run/Player.h"
#include "game/run/Promise.h"
#include "game/yard/MergeManager.h"

namespace Scrumble {

using Tamsel::Attempt;

namespace {

/// As files have them: four numbers for each.
std::vector<float> ToNumbers(const std::vector<engine::Pressure>& pressures)
{
    std::vector<float> numbers;
    for (const engine::Pressure& one : pressures)
        numbers.insert(numbers.end(), {one.place.x, one.place.y, one.push, one.grip});
    return numbers;
}

std::vector<engine::Pressure> FromNumbers(const std::vector<float>& numbers)
{
    constexpr float kMost = 1000;  // more than all dogs weigh; a damaged file may say anything
    std::vector<engine::Pressure> pressures;
    // An incomplete group at the end is dropped: ten numbers give two pressures.
    for (std::size_t i = 0; i + 4 <= numbers.size(); i += 4) {
        const engine::Pressure one{{numbers[i], numbers[i + 1]}, numbers[i + 2], numbers[i + 3]};
        // Push can't be negative, while grip may have either sign. NaN fails these comparisons, so
        // an entry with it in either is left out too.
        if (one.push >= 0 && one.push < kMost && std::abs(one.grip) < kMost)
            pressures.push_back(one);
    }
    return pressures;
}

}  // namespace

TableSnapshot TableSnapshot::Of(const Player& player)
{
    TableSnapshot table;
    if (player.cardHolder)
        table.handToCome = player.cardHolder->ToCome();
    for (const CardDataPtr& card : player.Discard())
        table.discard.push_back(card->IDName());
    for (const Ref<Card>& card : player.Hand()) {
        // A place in the hand may have lost its card, or hold one without a record; there is no id
        // to save then.
        if (!card || !card->data)
            continue;
        table.hand.push_back(card->data->IDName());
        // Such a card stands in both lists: DealCards first draws it into the hand and then sends
        // it off again.
        if (card->isLeaving)
            table.leaving.push_back(card->data->IDName());
    }
    // A promised card is in neither pile yet and would be missing from the lists above. One that
    // comes to the hand is added there, others to the discard pile; those for the draw pile get no
    // entry.
    for (const PromisePtr& promise : Promise::All())
        if (promise->way == Promise::Way::Comes && promise->pile != Pile::Draw)
            (promise->pile == Pile::Hand ? table.hand : table.discard).push_back(promise->record->IDName());
    table.entities = EntitySnapshot::OfYard();
    table.pressures = engine::Physics::Pressures();
    if (const MergeManager* manager = MergeManager::Instance())
        table.merges = manager->SavePending();
    return table;
}

void TableSnapshot::DealCards(const Player& player) const
{
    PlayerCardsHand* row = player.cardHolder.Get();
    if (!row)
        return;
    Attempt("the discarded cards of a saved run", [&] {
        for (int id : discard)
            row->AddSnapshotCardToDiscard(id);
    });
    Attempt("the hand of a saved run", [&] {
        // An id for which no card can be drawn is passed over, and the rest of the hand is still
        // dealt.
        for (int id : hand)
            if (Card* card = row->DrawCardByID(id))
                card->data->LoadTo(*card);
        // Whatever tags make of that, they do when it arrives.
        NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
        // Needs the hand dealt above, because the cards are looked up in it by id. Without a mover
        // they simply stay there.
        for (int id : leaving)
            if (Card* card = nullptr; mover && row->TryFindCard(id, card))
                mover->DiscardCardFromHand(card, mover, mover->DeckPosition(), {}, 1.5f);
    });
}

void TableSnapshot::FillYard() const
{
    // Each entity is an attempt of its own, so that trouble with one doesn't cost the others.
    for (const EntitySnapshot& entity : entities)
        Attempt("the yard of a saved run", [&] { entity.LoadTo(*GameManager::Instance()); });
    // The pressures describe the heap that the entities form, so these have to lie there first.
    engine::Physics::Settle(pressures);
    if (MergeManager* manager = MergeManager::Instance())
        manager->LoadPending(merges);
}

void TableSnapshot::Describe(Fields& f)
{
    // Pressures pass through ToNumbers when written and FromNumbers when read, so implausible ones
    // are dropped on loading.
    f("hand", hand, Fields::Replace)("handToCome", handToCome)("leaving", leaving, Fields::Replace)(
        "discard", discard, Fields::Replace)("entities", entities, Fields::Replace)(
        "pressures", [this] { return ToNumbers(pressures); },
        [this](const std::vector<float>& numbers) { pressures = FromNumbers(numbers); },
        Fields::Replace)("merges", merges, Fields::Replace);
}

}  // namespace Scrumble
