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

Task<void> NonPlayerCardManager::ShowDeckEdit(Ref<Card> card, Vector3 start, Vector3 end, std::function<void()> change,
                                              std::function<void()> changeAtEnd)
{
    // The deck of a run that is left stays as it was saved.
    const engine::CancelSource run = GameEvents::AbortGameplayToken();
    const Task<void> out = Fly(card, end);
    co_await out;
    if (run.IsCancelled())
        co_return;
    Apply(change);
    if (card) {
        co_await engine::RealMilliseconds(kRest, run);
        if (card)
            card->TurnFaceDown();
        const Task<void> back = Fly(card, start);
        co_await back;
        if (run.IsCancelled())
            co_return;
    }
    Apply(changeAtEnd);
    DestroyTemporaryCard(card.Get());
}

Task<void> NonPlayerCardManager::AddTraitToCardInDeckEffect(CardDataPtr record, Vector3 start, Vector3 end,
                                                            std::vector<std::string> keywords,
                                                            std::function<void()> callback)
{
    const Ref<Card> card = CardAt(record, start);
    Sonwick::AudioPlayHelper::Play("ui_card_draw_random", start);
    return ShowDeckEdit(card, start, end, [record, keywords = std::move(keywords), callback = std::move(callback)] {
        for (const std::string& keyword : keywords)
            record->AddBehaviour(keyword);
        if (callback)
            callback();
    });
}

Task<void> NonPlayerCardManager::RemoveTraitToCardInDeckEffect(CardDataPtr record, Vector3 start, Vector3 end,
                                                               std::string keyword)
{
    const Ref<Card> card = CardAt(record, start);
    if (card)
        card->Object().SetPosition(start);
    return ShowDeckEdit(card, start, end, [record, keyword = std::move(keyword)] { record->RemoveBehaviour(keyword); });
}

Task<void> NonPlayerCardManager::ModifySizeOfCardInDeckEffect(CardDataPtr record, Vector3 start, Vector3 end, int size)
{
    const CardDataPtr shown = record->Copy();
    return ShowDeckEdit(CardAt(shown, start), start, end, [record, shown, size] {
        shown->SetSize(size);
        record->SetSize(size);
    });
}

Task<void> NonPlayerCardManager::ConvertToCardDeckEffect(CardDataPtr record, Vector3 start, Vector3 end,
                                                         CardDataPtr newRecord)
{
    const CardDataPtr shown = record->Copy();
    return ShowDeckEdit(
        CardAt(shown, start), start, end, [shown, newRecord] { shown->CopyFrom(*newRecord); },
        [record, newRecord] { record->CopyFrom(*newRecord); });
}

}  // namespace Scrumble
