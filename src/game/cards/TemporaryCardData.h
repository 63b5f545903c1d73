#pragma once

#include <functional>
#include <optional>

#include "engine/objects/Tracked.h"
#include "engine/tweens/Tween.h"
#include "game/Engine.h"

namespace Scrumble {

class Card;

/// A little play with one card: move here, wait, do this, move there. `NonPlayerCardManager::GetTempCard` finds the
/// card and hands this out; it goes back to its pool by itself.
///
///     if (TemporaryCardData* play = mover.GetTempCard(record->IDName()))
///         play->AppendMove(middle, 0.5f).AppendInterval(0.2f).AppendCallback(cut).PlayAndAutoRecycle();
///
/// The card is not destroyed with it, and may go before the play is over.
class TemporaryCardData final : public engine::Tracked {
public:
    using Call = std::function<void(TemporaryCardData&)>;

    Ref<Scrumble::Card> Card;

    void Init(Scrumble::Card& card);
    bool IsInUse() const { return isInUse_; }

    TemporaryCardData& AppendMove(Vector3 targetPosition, float seconds);
    TemporaryCardData& AppendLocalMove(Vector3 localPosition, float seconds);
    TemporaryCardData& AppendCallback(Call callback);
    TemporaryCardData& AppendInterval(float seconds);

    void PlayAndAutoRecycle();
    /// Ends at once what is played, and forgets the card.
    void ResetForPool();

private:
    std::optional<engine::Sequence> sequence_;
    bool isInUse_ = false;
};

}  // namespace Scrumble
