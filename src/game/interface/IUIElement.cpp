/*
 * An element has a tooltip when its class is an ITooltipItem too.
 */
#include "game/interface/IUIElement.h"

#include "game/catalogue/ITooltipItem.h"

namespace Scrumble {

const ITooltipItem* IUIElement::TooltipItem() const
{
    return dynamic_cast<const ITooltipItem*>(this);
}

}  // namespace Scrumble
