#include "game/yard/items/DeckTool.h"

#include <algorithm>

#include "engine/base/Time.h"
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
    constexpr double kSeconds = 1;
    const double end = engine::Time::Now() + kSeconds;
    // It stays for the choice, so a run that is left before that asks again.
    if (!Instance().GameOver())
        co_await Choose();
    Triggered = true;
    CallAfter(std::max(end - engine::Time::Now(), 0.0), [this] { DestroyYardEntity(this); });
}

}  // namespace Scrumble
