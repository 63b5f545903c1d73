// The part of the card mover that shows how cards of the deck are changed: out of the deck, changed there, and back.

#include <utility>

#include "audio/AudioPlayHelper.h"
#include "engine/tweens/Tween.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/common/GameEvents.h"

namespace Scrumble {

namespace {

constexpr float kFlight = 1;
constexpr double kRest = 1200;  // milliseconds

/// Ends early when the card is gone: another effect on the same one has finished with it.
Task<void> Fly(Ref<Card> card, Vector3 place)
{
    if (!card)
        co_return;
    const engine::Tween flight = engine::Tween::Move(card->Object(), place, kFlight);
    const Task<void> arrival = flight.Finished();
    try {
        co_await arrival;
    } catch (const engine::Cancelled&) {
    }
}

/// The rest of the effect goes on whatever those do who hear of the change.
void Apply(const std::function<void()>& change)
{
    if (change)
        Tamsel::Attempt("A change of a card in the deck", change);
}

}  // namespace

std::shared_ptr<NonPlayerCardManager::DeckEdit> NonPlayerCardManager::MakeEdit(CardDataPtr record,
                                                                               std::function<void(CardData&)> change)
{
    return std::make_shared<DeckEdit>(DeckEdit{std::move(record), std::move(change)});
}

Task<void> NonPlayerCardManager::ShowDeckEdit(Ref<Card> card, Vector3 start, Vector3 end,
                                              std::shared_ptr<DeckEdit> edit, std::function<void()> meanwhile,
                                              bool atEnd)
{
    std::erase_if(edits_, [](const std::weak_ptr<DeckEdit>& other) { return other.expired(); });
    edits_.push_back(edit);
    const auto change = [&edit] {
        const std::shared_ptr<DeckEdit> done = std::exchange(edit, nullptr);
        done->change(*done->record);
    };
    // The deck of a run that is left stays as it was saved.
    const engine::CancelSource run = GameEvents::AbortGameplayToken();
    const Task<void> out = Fly(card, end);
    co_await out;
    if (run.IsCancelled())
        co_return;
    Apply([&] {
        if (!atEnd)
            change();
        if (meanwhile)
            meanwhile();
    });
    if (card) {
        co_await engine::RealMilliseconds(kRest, run);
        if (card)
            card->TurnFaceDown();
        const Task<void> back = Fly(card, start);
        co_await back;
        if (run.IsCancelled())
            co_return;
    }
    if (atEnd)
        Apply(change);
    DestroyTemporaryCard(card.Get());
}

CardDataPtr NonPlayerCardManager::AsItWillBe(const CardDataPtr& record) const
{
    CardDataPtr changed;
    for (const std::weak_ptr<DeckEdit>& underWay : edits_)
        if (const auto edit = underWay.lock(); edit && edit->record == record) {
            if (!changed) {
                changed = record->Copy();
                changed->SetIgnoreModification(true);
            }
            edit->change(*changed);
        }
    if (!changed)
        return record;
    changed->SetIgnoreModification(record->IgnoreModification());
    return changed;
}

Task<void> NonPlayerCardManager::AddTraitToCardInDeckEffect(CardDataPtr record, Vector3 start, Vector3 end,
                                                            std::vector<std::string> keywords,
                                                            std::function<void()> callback)
{
    const Ref<Card> card = CardAt(record, start);
    Sonwick::AudioPlayHelper::Play("ui_card_draw_random", start);
    return ShowDeckEdit(card, start, end,
                        MakeEdit(record,
                                 [keywords = std::move(keywords)](CardData& changed) {
                                     for (const std::string& keyword : keywords)
                                         changed.AddBehaviour(keyword);
                                 }),
                        std::move(callback));
}

Task<void> NonPlayerCardManager::RemoveTraitToCardInDeckEffect(CardDataPtr record, Vector3 start, Vector3 end,
                                                               std::string keyword)
{
    const Ref<Card> card = CardAt(record, start);
    if (card)
        card->Object().SetPosition(start);
    return ShowDeckEdit(card, start, end, MakeEdit(record, [keyword = std::move(keyword)](CardData& changed) {
                            changed.RemoveBehaviour(keyword);
                        }));
}

Task<void> NonPlayerCardManager::ModifySizeOfCardInDeckEffect(CardDataPtr record, Vector3 start, Vector3 end, int size)
{
    const CardDataPtr shown = record->Copy();
    return ShowDeckEdit(CardAt(shown, start), start, end,
                        MakeEdit(record, [size](CardData& changed) { changed.SetSize(size); }),
                        [shown, size] { shown->SetSize(size); });
}

Task<void> NonPlayerCardManager::ConvertToCardDeckEffect(CardDataPtr record, Vector3 start, Vector3 end,
                                                         CardDataPtr newRecord)
{
    const CardDataPtr shown = record->Copy();
    return ShowDeckEdit(
        CardAt(shown, start), start, end,
        MakeEdit(record,
                 [newRecord](CardData& changed) {
                     const bool isSilent = changed.IgnoreModification();
                     changed.SetIgnoreModification(true);
                     changed.SetBaseDogPrefab(newRecord->BaseDogPrefab());
                     changed.SetImage(newRecord->Image());
                     changed.SetBehaviours(newRecord->Behaviours());
                     changed.SetIgnoreModification(isSilent);
                     changed.AlterCard();
                 }),
        [shown, newRecord] { shown->CopyFrom(*newRecord); }, true);
}

}  // namespace Scrumble
