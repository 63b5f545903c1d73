#include "foundation/helpers/ObjectExtensions.h"

#include "engine/interface/Canvas.h"

namespace Tamsel {

void ObjectExtensions::EnableGroup(engine::CanvasGroup& group, std::optional<bool> active)
{
    const bool on = active.value_or(!group.interactable);
    group.alpha = on ? 1 : 0;
    group.blocksTouches = group.interactable = on;
}

}  // namespace Tamsel
