/*
 * Gives bodies that are no dogs their shared defaults for unlocking and tooltips.
 */
#include "game/yard/items/NonDogEntity.h"

#include "game/catalogue/Constants.h"
#include "game/catalogue/Tooltips.h"

namespace Scrumble {

std::string NonDogEntity::UnlockID() const
{
    // Made from the title, not straight from the ID, so overriding Title() changes the key too:
    // MoneyReward's comes from "Money".
    return "entity." + CompactID(Title());
}

Color NonDogEntity::TooltipBackgroundColour() const
{
    return Constants::TooltipDefaultColours().background;
}

Color NonDogEntity::TooltipTextColour() const
{
    return Constants::TooltipDefaultColours().text;
}

SpritePtr NonDogEntity::TooltipInner() const
{
    return Tooltips::GetSprite("tooltip_bordered_inner");
}

SpritePtr NonDogEntity::TooltipOuter() const
{
    return Tooltips::GetSprite("tooltip_bordered_outer");
}

}  // namespace Scrumble
