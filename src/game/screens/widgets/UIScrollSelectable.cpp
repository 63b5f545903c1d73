/*
 * Limits one turn of the wheel, from the pointer or the global event, and raises it as a fraction
 * and as whole steps.
 */
#include "game/screens/widgets/UIScrollSelectable.h"

#include <algorithm>
#include <cmath>

#include "game/common/GameEvents.h"

namespace Scrumble {

void UIScrollSelectable::OnStart()
{
    if (listenForGlobalScroll)
        GameEvents::AddListener(this, &UIScrollSelectable::OnGlobalScroll);
}

void UIScrollSelectable::OnGlobalScroll(InputEvents::OnGlobalScroll& event)
{
    OnScroll(useYAxis ? event.scrollDelta.y : event.scrollDelta.x);
}

void UIScrollSelectable::OnScroll(float scrollAmount)
{
    const float amount = std::clamp(scrollAmount, clampToRange.x, clampToRange.y);
    onScroll.Raise(amount);
    // The slightest turn is a full step: 0.2 gives 1, -0.2 gives -1, and 0 stays 0.
    onScrollInt.Raise(int(std::copysign(std::ceil(std::abs(amount)), amount)));
}

}  // namespace Scrumble
