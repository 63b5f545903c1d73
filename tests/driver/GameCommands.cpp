#include <algorithm>
#include <stdexcept>

#include "Driver.h"
#include "game/catalogue/DeckAsset.h"
#include "game/flow/Decks.h"
#include "game/flow/GameManager.h"
#include "game/interface/IRaycaster.h"
#include "game/interface/UIPanel.h"

using namespace Scrumble;
using engine::JsonValue;

namespace {

GameManager& Manager(Driver& driver)
{
    driver.Start();
    for (int frames = 0; !GameManager::Instance(); ++frames) {
        if (frames > 60)
            throw std::runtime_error("the game doesn't start");
        driver.Frame();
    }
    return *GameManager::Instance();
}

/// Plays on until it is so.
void WaitUntil(Driver& driver, const char* what, const std::function<bool()>& isSo)
{
    for (int frames = 0; !isSo(); ++frames) {
        if (frames > 60 * 30)
            throw std::runtime_error(std::string("half a minute passed without ") + what);
        driver.Frame();
    }
}

void StartRun(Driver& driver, const std::vector<std::string>& words)
{
    GameManager& manager = Manager(driver);
    WaitUntil(driver, "the menu", [&] { return !GameManager::IsLoading() && manager.State() == GameState::Inactive; });

    DeckAssetPtr deck = Decks::All().empty() ? nullptr : Decks::All().front();
    for (const std::string& word : words) {
        constexpr const char* kDifficulties[] = {"easy", "medium", "hard"};
        const auto difficulty = std::find(std::begin(kDifficulties), std::end(kDifficulties), word);
        if (difficulty != std::end(kDifficulties)) {
            manager.SetDifficulty(IDeck::Difficulty(difficulty - std::begin(kDifficulties)));
        } else {
            // "FirstLitter" is enough for "Deck.01.FirstLitter".
            deck = nullptr;
            for (const DeckAssetPtr& one : Decks::All())
                if (one->ID() == word || one->ID().ends_with("." + word))
                    deck = one;
        }
    }
    if (!deck)
        throw std::runtime_error("there is no such deck");
    manager.NewMatchWithDeck(*deck);
    WaitUntil(driver, "the match", [&] { return manager.Player()->IsActive(); });
}

JsonValue Names(GameState state)
{
    JsonValue names = JsonValue::List();
    const std::pair<GameState, const char*> kNames[] = {{GameState::Inactive, "Inactive"},
                                                        {GameState::Active, "Active"},
                                                        {GameState::Jostling, "Jostling"},
                                                        {GameState::InShop, "InShop"},
                                                        {GameState::GameOver, "GameOver"}};
    for (const auto& [flag, name] : kNames)
        if (Has(state, flag))
            names.Add(name);
    return names;
}

}  // namespace

void AddGameCommands(Driver& driver)
{
    driver.Add("start", [&driver](const std::vector<std::string>& words) { StartRun(driver, words); });
    driver.Add("leave", [&driver](const std::vector<std::string>&) { Manager(driver).ExitMatch(); });
    driver.Add("restart", [&driver](const std::vector<std::string>&) {
        Manager(driver);
        GameEvents::OnMatchRestartRequested.Raise();
    });

    driver.AddState([](JsonValue& state) {
        const GameManager* manager = GameManager::Instance();
        if (!manager)
            return;
        Player& player = *manager->Player();
        state.Add("state", Names(player.State()));
        state.Add("paused", manager->IsPaused());
        state.Add("score", player.Score());
        state.Add("goal", player.CurrentGoal());
        state.Add("money", player.Money());
        state.Add("handsLeft", player.HandsPerGoal - player.HandsPlayed());
        JsonValue& panels = state.Add("panels", JsonValue::List());
        for (const Ref<UIPanel>& panel : UIPanel::ActivePanelStack())
            if (panel)
                panels.Add(panel->ID());
        JsonValue& locks = state.Add("locks", JsonValue::Object());
        for (const char* name : {"gameplay", "deck", "physics", "ui", "settings"})
            if (const int count = IRaycaster::CountLocks(name))
                locks.Add(name, count);
    });
}
