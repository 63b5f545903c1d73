#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/tasks/Task.h"
#include "game/Engine.h"
#include "game/unlocks/IDeck.h"

namespace Scrumble {

class DeckAsset;
using DeckAssetPtr = std::shared_ptr<DeckAsset>;

/// The decks that a run can start with, in the order of the deck screen.
class Decks {
public:
    static Task<void> Initialise();
    static const std::vector<DeckAssetPtr>& All();
    /// Those of the first content pack, which is all of them.
    static const std::vector<DeckAssetPtr>& Group1() { return All(); }
    static std::vector<DeckAssetPtr> Unlocked();
    /// By the name of the deck; null if there is none.
    static DeckAssetPtr Find(std::string_view id);
    /// Tells the platform with how many decks the player has won.
    static void UpdateUniqueWinAchievement();

    static void ResetStatics();
};

}  // namespace Scrumble
