/*
 * Keeps the gamepad links between neighbouring cards of a holder filled in. UpdateBehaviour walks
 * the hand, asks Find about the directions that lead nowhere yet, and then makes the card's
 * navigation explicit. Find tries the next card along the holder's axis, then the target set for
 * that end, then the card's own search.
 */
#include "game/cards/HolderNavigationOverride.h"

#include "game/cards/Card.h"

namespace Scrumble {

using engine::MoveDirection;
using engine::Selectable;

void HolderNavigationOverride::UpdateBehaviour(Holder& holder)
{
    for (int i = 0; i < holder.HandCount(); ++i) {
        const Ref<Card>& card = holder.cardsInHand[std::size_t(i)];
        Selectable* selectable = card ? card->Object().Get<Selectable>() : nullptr;
        if (!selectable)
            continue;
        // Links that still lead somewhere stay.
        for (const MoveDirection direction :
             {MoveDirection::Left, MoveDirection::Right, MoveDirection::Down, MoveDirection::Up})
            if (Ref<Selectable>& neighbour = selectable->neighbours[std::size_t(direction)]; !neighbour)
                neighbour = Find(holder, i, direction);
        selectable->navigation = Selectable::Navigation::Explicit;
    }
}

Selectable* HolderNavigationOverride::Find(const Holder& holder, int index, MoveDirection direction) const
{
    const auto selectableOf = [&](int i) {
        const Ref<Card>& card = holder.cardsInHand[std::size_t(i)];
        return card ? card->Object().Get<Selectable>() : nullptr;
    };
    const bool horizontal = holder.Orientation() == Holder::OrientationType::Horizontal;
    // Going up raises the index in a vertical holder: from index 2, Down leads to 1 and Up to 3.
    const MoveDirection back = horizontal ? MoveDirection::Left : MoveDirection::Down;
    const MoveDirection forth = horizontal ? MoveDirection::Right : MoveDirection::Up;
    if (direction == back) {
        // If that neighbour has no Selectable the link stays empty and is looked for again at the
        // next call.
        if (index > 0)
            return selectableOf(index - 1);
        if (const auto& target = horizontal ? explicitLeftTarget : explicitDownTarget)
            return target.Get();
    }
    if (direction == forth) {
        if (index + 1 < holder.HandCount())
            return selectableOf(index + 1);
        if (const auto& target = horizontal ? explicitRightTarget : explicitUpTarget)
            return target.Get();
    }
    // The card at index must have a Selectable itself, which UpdateBehaviour has checked before it
    // calls.
    return selectableOf(index)->FindNeighbour(direction);
}

}  // namespace Scrumble
