/*
 * Loads the deck assets once into a shared sorted list, which the lookups and the achievement
 * count then read. Initialise must have finished first: until then the list is empty, Find returns
 * null and no deck counts as won.
 */
#include "game/unlocks/Decks.h"

#include <algorithm>

#include "game/catalogue/AssetManager.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/unlocks/Achievements.h"

namespace Scrumble {

using Difficulty = IDeck::Difficulty;

namespace {
std::vector<DeckAssetPtr> allDecks;
}

Task<void> Decks::Initialise()
{
    // Emptied before the wait, so no old decks are seen while loading.
    allDecks.clear();
    allDecks = co_await AssetManager::LoadAssetsAsync<DeckAsset>({"deck"});
    for (const DeckAssetPtr& deck : allDecks)
        Constants::AddComponentToLibrary(deck);
    std::sort(allDecks.begin(), allDecks.end(),
              [](const DeckAssetPtr& a, const DeckAssetPtr& b) { return IDeck::CompareDecks(a.get(), b.get()); });

    // A win at Medium counts at Easy too, and what a deck unlocks since it was won is caught up on.
    for (const DeckAssetPtr& deck : allDecks)
        if (deck->DifficultyCompleted(Difficulty::Easy) || deck->DifficultyCompleted(Difficulty::Medium))
            deck->OnWin(Difficulty::Easy);
}

const std::vector<DeckAssetPtr>& Decks::All()
{
    // This is the live list, so Initialise and ResetStatics invalidate iterators into it.
    return allDecks;
}

std::vector<DeckAssetPtr> Decks::Unlocked()
{
    std::vector<DeckAssetPtr> unlocked = allDecks;
    // Filters a copy; the sorted order is kept.
    std::erase_if(unlocked, [](const DeckAssetPtr& deck) { return !deck->IsUnlocked(); });
    return unlocked;
}

DeckAssetPtr Decks::Find(std::string_view id)
{
    const auto found =
        std::find_if(allDecks.begin(), allDecks.end(), [&](const DeckAssetPtr& deck) { return deck->ID() == id; });
    return found == allDecks.end() ? nullptr : *found;
}

void Decks::UpdateUniqueWinAchievement()
{
    int counted = 0, won = 0;
    for (const DeckAssetPtr& deck : allDecks) {
        // Left out of both numbers: with 8 decks, this one among them, 7 wins are enough.
        if (deck->deckBehaviour == "Pedigree") {
            Instance().Log("Decks.UpdateUniqueWinAchievement - Skipping pedigree for achievement");
            continue;
        }
        ++counted;
        won += deck->DifficultyCompleted(Difficulty::Easy);
    }
    // Recounted from all decks each time, hence Set and not Increment.
    Achievements::Set(Achievements::STAT_WINS_UNIQUE, won);
    // Without the first test, an empty list would unlock it with 0 of 0.
    if (counted > 0 && won == counted)
        Achievements::Unlock(Achievements::ACH_WIN_UNIQUE);
}

void Decks::ResetStatics()
{
    allDecks.clear();
}

}  // namespace Scrumble
