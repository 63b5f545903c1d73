// The part of the card mover that shows how cards of the deck are changed: out of the deck, changed there, and back.

#include <algorithm>
#include <utility>

#include "audio/AudioPlayHelper.h"
#include "engine/tweens/Tween.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"

namespace Scrumble {

namespace {

constexpr float kFlight = 1;
constexpr double kRest = 1200;  // milliseconds

/// The rest of the effect goes on whatever those do who hear of the change.
void Apply(const std::function<void()>& change)
{
    // An empty function counts as nothing to do, so callers needn't check theirs first.
    if (change)
        Tamsel::Attempt("A change of a card in the deck", change);
}

}  // namespace

/// Out of the deck or into it. Ends early when the card is gone: another effect on the same one has finished with it.
/// Who awaits it ends with the run: its deck stays as it was saved.
Task<void> NonPlayerCardManager::Fly(Ref<Card> card, Vector3 place)
{
    // Without a card there is nothing to fly. `ShowDeckEdit` then passes through both flights at
    // once and still makes its change.
    if (!card)
        co_return;
    // Taken before the flight starts, so that the check after the wait asks about the run this
    // flight belongs to.
    const engine::CancelSource run = GameEvents::AbortGameplayToken();
    ShowInFront(*card);
    const engine::Tween flight = engine::Tween::Move(card->Object(), place, kFlight);
    const Task<void> arrival = flight.Finished();
    // A cancelled flight is no failure by itself: the card may have been destroyed on the way, and
    // the effect has to go on to its change. What is passed on to the awaiting effect is the end
    // of the run, tested below.
    try {
        co_await arrival;
    } catch (const engine::Cancelled&) {
    }
    if (run.IsCancelled())
        throw engine::Cancelled();
}

Task<void> NonPlayerCardManager::OneByOne(std::vector<PromisePtr> promises, double seconds, RecordCall begin)
{
    // The wait follows a card that was begun; a skipped one costs no time. With three promises and
    // 0.2 seconds they begin at 0, 0.2 and 0.4. If the second has lost its record, the third
    // begins at 0.2.
    for (PromisePtr& promise : promises) {
        if (!promise->record)
            continue;  // somebody has taken the card: see `EndEdits`
        begin(promise->record);
        // Let go after `begin` has had the record, but before the wait; the list would hold it
        // until the whole row is through otherwise.
        promise = nullptr;
        co_await GameEvents::GameplaySeconds(seconds);
    }
}

void NonPlayerCardManager::BringOneByOne(const std::vector<CardDataPtr>& records, Pile pile, double seconds,
                                         RecordCall bring)
{
    // All promises are made before the first card sets out, so the later records are spoken for
    // while they wait their turn. The task isn't awaited, so the caller doesn't learn when the
    // last one has begun.
    std::vector<PromisePtr> promises;
    for (const CardDataPtr& record : records)
        promises.push_back(Promise::ToCome(record, pile));
    OneByOne(std::move(promises), seconds, std::move(bring));
}

Task<void> NonPlayerCardManager::ShowDeckEdit(Ref<Card> card, Vector3 start, Vector3 end, PromisePtr edit,
                                              std::function<void()> meanwhile, bool atEnd)
{
    const auto change = [&edit] { edit->Keep(); };
    // Drops the entries whose card is gone and an older one of this card, so a card has at most
    // one. The new entry names the record of the promise, not what the card shows: that may be a
    // copy, and `EndEdits` searches by the record in the deck.
    std::erase_if(deckEdits_, [&](const DeckEdit& other) { return !other.shown || other.shown == card; });
    deckEdits_.push_back({card, edit->record});
    co_await Fly(card, end);
    // Without `atEnd` the change comes first, because `meanwhile` may read its result, as the
    // promotion does with the new size. With `atEnd` the card alone changes here, and the record
    // follows after the way back. Either way this happens even if the card was lost during the
    // flight.
    Apply([&] {
        if (!atEnd)
            change();
        if (meanwhile)
            meanwhile();
    });
    if (card) {
        co_await GameEvents::GameplayMilliseconds(kRest);
        // The card can also disappear during the rest, so it is tested again.
        if (card)
            card->TurnFaceDown();
        co_await Fly(card, start);
    }
    if (atEnd)
        Apply(change);
    DestroyTemporaryCard(card.Get());
}

void NonPlayerCardManager::EndEdits(const CardDataPtr& record)
{
    // First the outstanding changes of the record are made, then the cards that show them are
    // removed. An effect that is still under way finds its card gone and skips what is left of its
    // show.
    for (const PromisePtr& promise : Promise::All())
        if (promise->record == record && promise->change)
            Apply([&] { promise->Keep(); });
    if (NonPlayerCardManager* mover = Instance())
        for (const DeckEdit& edit : mover->deckEdits_)
            if (edit.record == record)
                mover->DestroyTemporaryCard(edit.shown.Get());
}

Task<void> NonPlayerCardManager::AddTraitToCardInDeckEffect(CardDataPtr record, Vector3 start, Vector3 end,
                                                            std::vector<std::string> keywords,
                                                            std::function<void()> callback)
{
    const Ref<Card> card = GetTemporaryCard(record, start);
    Sonwick::AudioPlayHelper::Play("ui_card_draw_random", start);
    // The keywords move into the promise, as the change is made long after this function has
    // returned.
    return ShowDeckEdit(card, start, end,
                        Promise::ToChange(record,
                                          [keywords = std::move(keywords)](CardData& changed) {
                                              for (const std::string& keyword : keywords)
                                                  changed.AddBehaviour(keyword);
                                          }),
                        std::move(callback));
}

Task<void> NonPlayerCardManager::RemoveTraitToCardInDeckEffect(CardDataPtr record, Vector3 start, Vector3 end,
                                                               std::string keyword)
{
    const Ref<Card> card = GetTemporaryCard(record, start);
    if (card)
        card->Object().SetPosition(start);
    return ShowDeckEdit(card, start, end, Promise::ToChange(record, [keyword = std::move(keyword)](CardData& changed) {
                            changed.RemoveBehaviour(keyword);
                        }));
}

Task<void> NonPlayerCardManager::PromoteCardInDeckEffect(CardDataPtr record, Vector3 start, Vector3 end, int largest)
{
    // The card shows a copy, so the old size stays in view until the far end. There the copy takes
    // over the size that the record really got, instead of working it out again.
    const CardDataPtr shown = record->Copy();
    return ShowDeckEdit(GetTemporaryCard(shown, start), start, end,
                        Promise::ToChange(record, [largest](CardData& changed) { changed.Promote(largest); }),
                        [shown, record] { shown->SetSize(record->Size()); });
}

Task<void> NonPlayerCardManager::ConvertToCardDeckEffect(CardDataPtr record, Vector3 start, Vector3 end,
                                                         CardDataPtr newRecord)
{
    const CardDataPtr before = Promise::AsItWillBe(record);
    if (!before)
        return {};  // it is about to leave
    // Both are copies, so that what happens to the record during the flights alters neither the
    // picture nor the state that later changes are measured against.
    const CardDataPtr shown = record->Copy(), old = before->Copy();
    return ShowDeckEdit(
        GetTemporaryCard(shown, start), start, end,
        Promise::ToChange(record,
                          [newRecord, old](CardData& changed) {
                              // What others do to it meanwhile stays: a Ribbon promotes it, a tag gives it a trait.
                              const int promotions = changed.Size() - old->Size();
                              // Has to be read before `SetBehaviours` replaces the list. If `old`
                              // has trait A and the record now has A and B, B is left over and
                              // joins the behaviours of the new record.
                              std::vector<std::string> traits = changed.Behaviours();
                              std::erase_if(traits, [&](const std::string& trait) { return old->HasTrait(trait); });
                              // The former setting is put back before `AlterCard`, rather than
                              // plain false, as the record may have been silent already.
                              const bool isSilent = changed.IgnoreModification();
                              changed.SetIgnoreModification(true);
                              changed.SetBaseDogPrefab(newRecord->BaseDogPrefab());
                              changed.SetImage(newRecord->Image());
                              changed.SetBehaviours(newRecord->Behaviours());
                              changed.AddBehaviour(traits);
                              for (int i = 0; i < promotions; ++i)
                                  changed.Promote(Constants::QUEEN_SIZE);
                              changed.SetIgnoreModification(isSilent);
                              changed.AlterCard();
                          }),
        [shown, newRecord] { shown->CopyFrom(*newRecord); }, true);
}

}  // namespace Scrumble
