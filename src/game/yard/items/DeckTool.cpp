#include "game/yard/items/DeckTool.h"

#include "game/catalogue/Constants.h"
#include "game/common/Locator.h"

namespace Scrumble {

Color DeckTool::TooltipBackgroundColour() const
{
    return Constants::GetColour(BackgroundKey());
}

Color DeckTool::TooltipBorderColour() const
{
    return Constants::GetColour(BorderKey());
}

void DeckTool::OnStart()
{
    Run(&DeckTool::Work);
}

Task<> DeckTool::Work()
{
    // A run that is left before the choice asks again.
    if (!Instance().GameOver())
        co_await Choose();
    Triggered = true;
    CallAfter(1, [this] { DestroyYardEntity(this); });
}

}  // namespace Scrumble
