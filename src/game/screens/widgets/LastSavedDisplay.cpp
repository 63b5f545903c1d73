/*
 * Counts the seconds since the last save and, while the settings panel is active, writes them
 * there as whole minutes.
 */
#include "game/screens/widgets/LastSavedDisplay.h"

#include <algorithm>

#include "engine/base/Time.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"
#include "game/screens/SettingsPanel.h"

namespace Scrumble {

void LastSavedDisplay::OnStart()
{
    if (!Instance().Player()->startingSnapshot.empty())
        secondsSinceSave_ = 0;  // it goes on from there
    Listen(GameEvents::OnGameSaved, &LastSavedDisplay::OnGameSaved);
}

void LastSavedDisplay::OnFrame(float)
{
    // On the player's clock: the game stands still behind the options.
    if (secondsSinceSave_)
        *secondsSinceSave_ += engine::Time::UnscaledDelta();
    const SettingsPanel* options = SettingsPanel::Instance();
    if (!options || !options->Active())
        return;
    std::string words;
    if (secondsSinceSave_) {
        // Whole minutes, rounded down but at least 1: 59 seconds and 119 seconds both give 1, 120
        // give 2.
        const int minutes = std::max(1, int(*secondsSinceSave_ / 60));
        words = Instance().GetLocalisedString("ui.lastsaved", {std::to_string(minutes)});
    }
    // With no save counted yet, words is still empty, and that clears the text.
    options->lastSavedText->SetText(words);
}

}  // namespace Scrumble
