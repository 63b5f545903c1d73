/*
 * Strings moves, pauses and calls for one card into a single engine sequence. `Init` has to come
 * first: without a sequence the append methods add nothing and only return the object for the
 * chain. `PlayAndAutoRecycle` comes last and makes the end of the sequence call `ResetForPool`,
 * which frees the object for its next use.
 */
#include "game/cards/TemporaryCardData.h"

#include <utility>

#include "game/cards/Card.h"
#include "game/common/GameEvents.h"

namespace Scrumble {

using engine::Tween;

// A sequence left from earlier use is stopped before a new one takes its place.
void TemporaryCardData::Init(Scrumble::Card& card)
{
    Card = &card;
    if (sequence_)
        sequence_->Stop();
    sequence_.emplace(*this);
    isInUse_ = true;
}

TemporaryCardData& TemporaryCardData::AppendMove(Vector3 targetPosition, float seconds)
{
    if (sequence_ && Card)
        sequence_->Append(Tween::Move(Card->Object(), targetPosition, seconds));
    return *this;
}

TemporaryCardData& TemporaryCardData::AppendLocalMove(Vector3 localPosition, float seconds)
{
    if (sequence_ && Card)
        sequence_->Append(Tween::LocalMove(Card->Object(), localPosition, seconds));
    return *this;
}

TemporaryCardData& TemporaryCardData::AppendCallback(Call callback)
{
    // The deck of the next run is none of its business.
    if (sequence_)
        sequence_->AppendCall([this, callback = std::move(callback), run = GameEvents::AbortGameplayToken()] {
            // The token was taken when the call was appended, so an abort since then silences it.
            if (!run.IsCancelled())
                callback(*this);
        });
    return *this;
}

TemporaryCardData& TemporaryCardData::AppendInterval(float seconds)
{
    if (sequence_)
        sequence_->AppendPause(seconds);
    return *this;
}

void TemporaryCardData::PlayAndAutoRecycle()
{
    // Sequences begin by themselves in the next frame.
    if (sequence_)
        sequence_->OnEnd([this] { ResetForPool(); });
}

void TemporaryCardData::ResetForPool()
{
    // The member is emptied before the stop, so a reset that comes back in here finds nothing to
    // stop.
    if (const std::optional<engine::Sequence> sequence = std::exchange(sequence_, std::nullopt))
        sequence->Stop(true);
    Card = nullptr;
    isInUse_ = false;
}

}  // namespace Scrumble
