/*
 * Builds and destroys the stored tooltip's common part.
 */
#include "game/catalogue/TooltipItem.h"

namespace Scrumble {

// The id is declared before the title, so it copies the text before the title moves it away.
TooltipItem::TooltipItem(std::string title, std::string description, std::string spriteAddress)
    : id(title), title(std::move(title)), description(std::move(description)), spriteAddress(std::move(spriteAddress))
{
}

TooltipItem::~TooltipItem() = default;

}  // namespace Scrumble
