/*
 * Gives the keywords their tooltip colours and gathers their classes into one family. Colours are
 * asked for by name at each call and not kept in the keyword.
 */
#include "game/catalogue/Keywords.h"

#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsKeys.h"

namespace Scrumble {

using Constants::GetColour;

Color GoodTraits::TooltipBackgroundColour() const
{
    return GetColour("global/cream");
}

Color GoodTraits::TooltipTextColour() const
{
    return GetColour("global/black");
}

Color GoodTraits::TooltipBorderColour() const
{
    // Transparent black, which stands for no border.
    return Color::Clear();
}

Color BadTraits::TooltipBackgroundColour() const
{
    return GetColour("global/black");
}

Color BadTraits::TooltipTextColour() const
{
    return GetColour("global/cream");
}

Color BadTraits::TooltipBorderColour() const
{
    return GetColour("global/cream");
}

Color TrainerKeyword::TooltipBackgroundColour() const
{
    return GetColour("global/cream");
}

Color TrainerKeyword::TooltipTextColour() const
{
    return GetColour("global/black");
}

Color TrainerKeyword::TooltipBorderColour() const
{
    return GetColour("global/fluro");
}

Color DifficultyKeyword::TooltipBackgroundColour() const
{
    // The only colour that differs between the difficulties; each hands its name to the
    // constructor.
    return GetColour(colour_);
}

Color DifficultyKeyword::TooltipTextColour() const
{
    return GetColour("global/black");
}

namespace Keys = Constants::Keys::Difficulty;

// The id is spelled out here, while title and description come from the shared language keys.
EasyDifficulty::EasyDifficulty()
    : DifficultyKeyword("keyword.easydifficulty", Keys::EasyTitle, Keys::EasyDescription, "global/l_green")
{
}

MediumDifficulty::MediumDifficulty()
    : DifficultyKeyword("keyword.mediumdifficulty", Keys::MediumTitle, Keys::MediumDescription, "global/l_yellow")
{
}

HardDifficulty::HardDifficulty()
    : DifficultyKeyword("keyword.harddifficulty", Keys::HardTitle, Keys::HardDescription, "global/l_red")
{
}

ComponentFamily KeywordFamily()
{
    // The base comes first, then the classes that can be made. A new keyword has to be added here
    // to belong to the family; DifficultyKeyword is left out because it only serves as a base.
    return ComponentFamily::Of<Keyword, GoodTraits, BadTraits, TrainerKeyword, EasyDifficulty, MediumDifficulty,
                               HardDifficulty>();
}

}  // namespace Scrumble
