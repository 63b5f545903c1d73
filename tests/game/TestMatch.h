#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <cmath>
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/app/Runtime.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/view/Screen.h"
#include "foundation/chance/Identifier.h"
#include "foundation/localisation/Localisation.h"
#include "foundation/reporting/Reporting.h"
#include "game/Game.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Settings.h"
#include "game/interface/IRaycaster.h"
#include "game/interface/UIPanel.h"
#include "game/run/GameManager.h"
#include "game/run/GameSnapshot.h"
#include "game/run/GoalManager.h"
#include "game/run/SceneUtility.h"
#include "game/unlocks/Decks.h"

/// Id of the panel that the player sees, or nothing.
inline std::string FrontPanel()
{
    return Scrumble::UIPanel::ActivePanel() ? Scrumble::UIPanel::ActivePanel()->ID() : "";
}

/// How many locks are held, whatever they close.
inline int Locks()
{
    int count = 0;
    for (const char* name : {"gameplay", "deck", "physics", "ui", "settings"})
        count += Scrumble::IRaycaster::CountLocks(name);
    return count;
}

struct TestMatchOptions {
    bool starts = true;  ///< false: stays in the menu
    std::string deck;    ///< the first one when empty
    /// The deck keeps its pet-shop card, and a goal that is met opens the dog wash. Without it, every card is a dog.
    bool items = false;
    Scrumble::IDeck::Difficulty difficulty = Scrumble::IDeck::Difficulty::Easy;
    std::int32_t seed = 12345;
    bool effects = false;
    bool tips = false;
    double frame = 1.0 / 60;  ///< seconds
};

/// The real game without window, speaker or waiting: menu, match, menu again. Errors in the log fail the test, and so
/// does whatever the game asks for by a name that doesn't exist.
///
///     TestMatch match;                                   // a run with the first deck, ready to be played
///     match.player().SetMoney(50);
///     match.Advance(2);                                  // seconds of the player's clock
///     EXPECT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
///
/// Effects are off, so that points and money count at once.
class TestMatch {
public:
    explicit TestMatch(TestMatchOptions options = {}) : options_(std::move(options)), runtime({.draws = false})
    {
        engine::Screen::SetSize(1920, 1080);
        engine::Sparkle::Seed(std::uint32_t(options_.seed));
        Tamsel::Identifier::SetSeed(options_.seed);
        Scrumble::Begin(runtime);
        Scrumble::Constants::Prototype::GuideEnabled = options_.tips;
        Tamsel::Reporting::reportUnhandledExceptions = false;
        EXPECT_TRUE(WaitFor([] { return Scrumble::GameManager::Instance() && !Scrumble::GameManager::IsLoading(); }));
        manager().settings->vfxEnabled = options_.effects;
        if (!options_.items)
            TurnRewardsOff();
        if (options_.starts)
            Start();
    }
    TestMatch(const TestMatch&) = delete;

    Scrumble::GameManager& manager() const { return *Scrumble::GameManager::Instance(); }
    Scrumble::Player& player() const { return *manager().Player(); }

    /// From the menu into a run.
    void Start()
    {
        const Scrumble::DeckAssetPtr deck =
            options_.deck.empty() ? Scrumble::Decks::All().at(0) : Scrumble::Decks::Find(options_.deck);
        ASSERT_TRUE(deck);
        if (!options_.items)
            std::erase_if(deck->Cards().Items(), [](const auto& card) { return !card->IsRealDog(); });
        manager().SetDifficulty(options_.difficulty);
        manager().NewMatchWithDeck(*deck);
        EXPECT_TRUE(WaitFor([this] { return player().IsActive(); }));
    }
    /// Back to the menu, until it stands.
    void Leave()
    {
        manager().ExitMatch();
        EXPECT_TRUE(WaitFor([this] { return player().State() == Scrumble::GameState::Inactive; }));
    }

    /// From the menu on with what was saved last; false if nothing was.
    bool Continue()
    {
        std::string save;
        if (!Scrumble::GameSnapshot::TryFindLatestAutosave(save))
            return false;
        manager().SetTargetSnapshot(save + ".json");
        manager().ContinueGame();
        EXPECT_TRUE(WaitFor([this] { return player().IsActive(); }));
        return true;
    }

    void Frame() { Frame(options_.frame); }
    void Frame(double seconds) { runtime.Frame(seconds); }
    void Advance(double seconds)
    {
        for (long frames = std::lround(seconds / options_.frame); frames > 0; --frames)
            Frame();
    }
    /// Plays on until it is so; false if it isn't after so many seconds of the player's clock.
    bool WaitFor(const std::function<bool()>& isSo, double seconds = 20)
    {
        for (double passed = 0; !isSo(); passed += options_.frame) {
            if (passed > seconds)
                return false;
            Frame();
        }
        return true;
    }

    bool expectsErrors = false;

private:
    /// Again for each run, which forgets who listened to the last one.
    static void TurnRewardsOff()
    {
        using namespace Scrumble;
        GameEvents::AddListener<SceneUtility::LoadEvent>([](SceneUtility::LoadEvent& event) {
            if (event.State == SceneUtility::LoadState::Ready)
                GameEvents::AddListener<GoalManager::RewardEvent>([](GoalManager::RewardEvent& reward) {
                    reward._rewardCallback = [] {};
                    return ListenerResponse::Continue;
                });
            return ListenerResponse::Continue;
        });
    }

    /// A folder of its own for what the game saves, and an ear for errors. Goes last, since the game still saves when
    /// it ends.
    struct Surroundings {
        explicit Surroundings(const bool& expectsErrors)
            : folder(std::filesystem::temp_directory_path() / ("scrumble-match-" + std::to_string(::getpid())))
        {
            std::filesystem::remove_all(folder);
            engine::Files::SetPersistentFolder(folder.string());
            engine::Log::SetEcho(false);
            logHook = engine::Log::AddHook([&expectsErrors](const engine::LogLine& line) {
                if (line.kind != engine::LogKind::Info && line.kind != engine::LogKind::Warning && !expectsErrors)
                    ADD_FAILURE() << "in the log: " << line.text;
            });
            engine::Assets::RecordMisses(&missingAssets);
            Tamsel::LocalisationManager::RecordMisses(&missingTexts);
        }
        ~Surroundings()
        {
            engine::Assets::RecordMisses(nullptr);
            Tamsel::LocalisationManager::RecordMisses(nullptr);
            EXPECT_THAT(missingAssets, testing::IsEmpty());
            EXPECT_THAT(missingTexts, testing::IsEmpty());
            engine::Log::RemoveHook(logHook);
            engine::Log::SetEcho(true);
            engine::Files::SetPersistentFolder({});
            std::filesystem::remove_all(folder);
        }
        std::filesystem::path folder;
        int logHook = 0;
        std::vector<std::string> missingAssets, missingTexts;
    };

    TestMatchOptions options_;
    Surroundings surroundings_{expectsErrors};

public:
    engine::Runtime runtime;
};
