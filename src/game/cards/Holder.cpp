/*
 * Counts the unplayed cards of a row, leaving out empty places, and passes the row to its
 * behaviours late in each frame.
 */
#include "game/cards/Holder.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "game/cards/Card.h"

namespace Scrumble {

int Holder::ValidHandCount() const
{
    return int(std::ranges::count_if(cardsInHand, [](const Ref<Card>& card) { return card && !card->played; }));
}

void Holder::OnCreate()
{
    // Collected once, so a behaviour added later isn't called.
    holderBehaviours_ = Object().GetAll<IHolderBehaviour>();
}

void Holder::OnLateFrame(float)
{
    for (IHolderBehaviour* behaviour : holderBehaviours_)
        behaviour->UpdateBehaviour(*this);
}

}  // namespace Scrumble
