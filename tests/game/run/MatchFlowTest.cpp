/*
 * Plays the game from start-up to menu, run, ending and saved game, and checks what remains after
 * a step is interrupted, repeated or fails. Most tests build a TestMatch, act through the manager,
 * the game events or Instance(), let frames pass with Frame, Advance or WaitFor, and then read the
 * player's values, the front panel, the locks and the autosave file. Two tests drive a bare
 * engine::Runtime instead, because they interfere with start-up or end the program themselves. The
 * save tests depend on order: a run must have played its first hand before its autosave is read or
 * altered.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/common/ShopType.h"
#include "game/interface/IRaycaster.h"
#include "game/run/GameSnapshot.h"
#include "game/run/GoalManager.h"
#include "game/run/SceneButtons.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardEntity.h"
#include "look/palette/StyleLibrary.h"

using namespace Scrumble;

namespace {

// Makes a card entry by hand instead of looking one up, so a test can put a chosen dog into the
// yard or the tag deck. Only the body key varies.
CardDataPtr DogCard(const char* body)
{
    return std::make_shared<CardData>(1, "", body);
}

}  // namespace

TEST(MatchFlow, TheStartUpTellsHowFarItIs)
{
    std::vector<std::string> lines;
    // The hook is added before the match exists, as the lines of interest are logged during its
    // construction. It holds a reference to the vector, so it is removed before the vector goes
    // out of scope.
    const int hook = engine::Log::AddHook([&](const engine::LogLine& line) { lines.push_back(line.text); });
    {
        TestMatch match({.starts = false});
        EXPECT_EQ(FrontPanel(), "MenuPanel");
        EXPECT_FALSE(Decks::All().empty());
        // The result is dropped because the Contains check after the block fails if the line never
        // came. Calling back() relies on start-up having logged at least one line by now.
        match.WaitFor([&] { return lines.back().starts_with("GameManager.Initialise - Completed"); }, 1);
    }
    engine::Log::RemoveHook(hook);
    EXPECT_TRUE(lines.front().starts_with("Game FPS: "));
    EXPECT_THAT(lines, testing::Contains(testing::StartsWith("GameManager.Initialise - Completed")));
}

TEST(MatchFlow, ARunBeginsWithTheDeckItsMoneyAndAHand)
{
    TestMatch match;
    EXPECT_EQ(match.player().startingDeckID, "Deck.01.FirstLitter");
    EXPECT_EQ(match.player().Money(), 10);
    // This is the goal at the default difficulty; the Hard run in the restart test expects 300.
    EXPECT_EQ(match.player().CurrentGoal(), 150);
    EXPECT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
    EXPECT_TRUE(match.WaitFor([&] { return match.player().HandsPlayed() == 1; }));
    // A lock taken while the run opens must be released by the time the first hand has been
    // played, or it would block the run for good.
    EXPECT_EQ(Locks(), 0);
}

TEST(MatchFlow, AStepThatFailsDoesNotKeepTheGameFromStarting)
{
    std::vector<std::string> problems;
    const int hook = engine::Log::AddHook([&](const engine::LogLine& line) {
        if (line.kind != engine::LogKind::Info)
            problems.push_back(line.text);
    });
    {
        // A bare runtime is used because the faulty asset has to be registered before Begin starts
        // the game.
        engine::Runtime runtime({.draws = false});
        const auto misfit = std::make_shared<Tamsel::StyleLibrary>();
        // This value makes StyleSettings.InitInstance report a problem, which is the failing step
        // the test needs.
        misfit->pointsPerGradient = 7;
        engine::Assets::Add("Misfit", {"palette"}, misfit);
        Begin(runtime);
        runtime.Advance(8);
        EXPECT_THAT(problems, testing::Contains(testing::HasSubstr("StyleSettings.InitInstance")));
        // Loading must reach its end despite the reported problem; a start-up stuck at the failed
        // step would still say it is loading.
        EXPECT_FALSE(GameManager::IsLoading());
        EXPECT_EQ(FrontPanel(), "MenuPanel");
        EXPECT_FALSE(Decks::All().empty()) << "the steps after it are left out";
    }
    engine::Log::RemoveHook(hook);
}

/// Whatever is going on when the player leaves, nothing of it reaches the next run.
TEST(MatchFlow, LeavingInAnyPhaseLeavesNothingBehind)
{
    TestMatch match({.starts = false, .effects = true});
    // Counted at the menu before the first run, as the base for the limit on leftover objects at
    // the end.
    const int lasting = match.runtime.world.CountObjects();
    const DeckAssetPtr deck = Decks::All().front();
    // The first phases are the closing curtain, the loading and the opening curtain; then cards, dogs and points fly.
    for (const int frames : {0, 5, 60, 119, 121, 122, 123, 125, 130, 145, 160, 200, 260}) {
        SCOPED_TRACE(frames);
        match.manager().NewMatchWithDeck(*deck);
        for (int i = 0; i < frames; ++i)
            match.Frame();
        // Short frame counts stop before the run is active, so there is no yard to fill yet.
        // Otherwise a dog, points and money are set going and get a single frame, which leaves
        // them under way when the match is quit.
        if (match.player().IsActive()) {
            Spawning::SpawnEntity(DogCard("Dog-x3"), Vector3{0, 0, 0});
            match.manager().GivePoints(120, Vector3{});
            match.manager().GiveMoney(5, Vector3{});
            match.Frame();
        }
        match.manager().QuitMatch();
        // Quitting twice in a row must have the same result as quitting once, even while the first
        // call is still being carried out.
        match.manager().QuitMatch();
        // Player state, panel and scene need not change in the same frame, so the wait asks for
        // the three together.
        EXPECT_TRUE(match.WaitFor([&] {
            return match.player().State() == GameState::Inactive && FrontPanel() == "MenuPanel" &&
                   match.runtime.world.ActiveScene().Name() == "Start-Screen";
        }));
        // Gives delayed work of the old run time to show itself before locks and yard are checked.
        match.Advance(1);
        EXPECT_EQ(Locks(), 0);
        EXPECT_TRUE(YardEntity::ActiveEntities().Count() == 0);
        // Leaving a match must not close the program.
        EXPECT_FALSE(match.runtime.HasQuit());
    }
    match.Start();
    EXPECT_EQ(match.player().Score(), 0);
    EXPECT_EQ(match.player().Money(), 10);
    // Every round that became active gave 120 points and 5 money. The pause gives late arrivals
    // time to land, and they would show up in this run's score or money.
    match.Advance(5);
    EXPECT_EQ(match.player().Score(), 0) << "points of an earlier run are still flying";
    EXPECT_EQ(match.player().Money(), 10);
    match.Leave();
    match.Advance(1);
    // The pools of effects stay.
    EXPECT_LT(match.runtime.world.CountObjects(), lasting + 60);
}

/// The window can be closed at any moment: under the logo, while a match is built, with points in the air.
TEST(MatchFlow, TheProgramEndsCleanlyInAnyPhase)
{
    // Collects whatever is logged above Info, so that a warning during shutdown fails the test as
    // well as an error.
    std::vector<std::string> problems;
    const int hook = engine::Log::AddHook([&](const engine::LogLine& line) {
        if (line.kind != engine::LogKind::Info)
            problems.push_back(line.text);
    });
    // The match is requested after frame index 270, so counts up to 260 end the program during
    // start-up or at the menu. A count of 385 leaves 385 - 271 = 114 frames for the match, and 391
    // leaves 120, which puts the closely spaced values around the change of scene.
    for (const int frames : {0, 1, 2, 10, 245, 260, 300, 385, 388, 391, 395, 420, 500}) {
        SCOPED_TRACE(frames);
        {
            // The runtime lives in its own block because its destruction is what is being tested;
            // problems are checked after the block has closed.
            engine::Runtime runtime({.draws = false});
            Begin(runtime);
            for (int i = 0; i < frames; ++i) {
                runtime.Frame(1.0 / 60);
                if (i == 270)
                    GameManager::Instance()->NewMatchWithDeck(*Decks::All().front());
            }
            if (GameManager::IsActive()) {
                Spawning::SpawnEntity(DogCard("Dog-x3"), Vector3{0, 0, 0});
                GameManager::Instance()->GivePoints(120, Vector3{});
                runtime.Frame(1.0 / 60);
            }
        }
        // The exchange empties the list while handing it over, so problems from one frame count
        // are not blamed on the next.
        EXPECT_THAT(std::exchange(problems, {}), testing::IsEmpty());
    }
    engine::Log::RemoveHook(hook);
}

TEST(MatchFlow, AgainPlaysTheSameDeckFromItsBeginning)
{
    TestMatch match({.difficulty = IDeck::Difficulty::Hard});
    // Money, score, keywords, tag deck and pending shops are all changed here, so that a value the
    // restart forgets to reset can be told from a fresh one.
    match.player().SetMoney(99);
    match.player().SetScore(20);
    match.player().AddKeywords({"old"});
    match.player().SetTagDeck({DogCard("Dog-x2")});
    match.manager().shopLoadStack.push_back(ShopType::PetShop);
    const unsigned seed = match.player().RandomState();
    GameEvents::OnMatchRestartRequested.Raise();
    // Keywords and tags are checked before any frame runs: they must be gone when the event
    // returns, not when the new scene arrives.
    EXPECT_THAT(match.player().Keywords(), testing::IsEmpty());
    EXPECT_THAT(match.player().TagDeck(), testing::IsEmpty()) << "a tag would act as soon as the scene is there";
    // Waiting for the scene in between ties the following wait for an active player to the new run
    // rather than the old one.
    EXPECT_TRUE(match.WaitFor([&] { return match.runtime.world.ActiveScene().Name() == "Reset"; }));
    EXPECT_TRUE(match.WaitFor([&] { return match.player().IsActive(); }));
    EXPECT_EQ(match.player().Money(), 10);
    EXPECT_EQ(match.player().Score(), 0);
    // The difficulty survives the restart, since an Easy run would begin at 150.
    EXPECT_EQ(match.player().CurrentGoal(), 300);
    // The same deck is played, but with different random numbers.
    EXPECT_NE(match.player().RandomState(), seed);
    EXPECT_EQ(match.player().Deck().size(), 9u);
    EXPECT_TRUE(match.manager().shopLoadStack.empty());
}

TEST(MatchFlow, ARestartCanBeLeftToo)
{
    // One match serves all the rounds, so each Start also proves that the previous quit left a
    // usable menu.
    TestMatch match({.starts = false});
    for (const int frames : {0, 60, 120, 121, 122, 123, 124, 125, 140}) {
        SCOPED_TRACE(frames);
        match.Start();
        GameEvents::OnMatchRestartRequested.Raise();
        for (int i = 0; i < frames; ++i)
            match.Frame();
        match.manager().QuitMatch();
        // A fixed time is used instead of WaitFor, which would stop at the first good moment and
        // miss a pending restart that brings the run back later.
        match.Advance(4);
        EXPECT_EQ(match.player().State(), GameState::Inactive);
        EXPECT_EQ(match.runtime.world.ActiveScene().Name(), "Start-Screen");
        EXPECT_EQ(FrontPanel(), "MenuPanel");
        EXPECT_EQ(Locks(), 0);
    }
}

TEST(MatchFlow, ALostRunEndsWithItsPostcard)
{
    TestMatch match;
    // The autosave must exist first, or its absence after the loss would prove nothing.
    ASSERT_TRUE(match.WaitFor([] { return engine::Files::Exists(GameSnapshot::AutosaveFilePath()); }));
    EXPECT_EQ(match.player().HandsPlayed(), 1);
    const int played = match.manager().settings->unlocks.playCounter;
    Instance().TriggerGameOver(GameOverCause::Overflow);
    // The second call must be ignored: the play counter rises by one, and one gameplay lock is
    // held rather than two.
    Instance().TriggerGameOver(GameOverCause::Overflow);
    EXPECT_EQ(match.manager().settings->unlocks.playCounter, played + 1);
    EXPECT_FALSE(engine::Files::Exists(GameSnapshot::AutosaveFilePath()));
    EXPECT_TRUE(match.WaitFor([] { return FrontPanel() == "postcard_lose"; }));
    // The postcard keeps the gameplay locked, and leaving has to give that lock back.
    EXPECT_EQ(IRaycaster::CountLocks("gameplay"), 1);
    match.Leave();
    EXPECT_EQ(Locks(), 0);
}

TEST(MatchFlow, AWonRunCanGoOn)
{
    TestMatch match;
    Instance().TriggerGameOver(GameOverCause::Victory);
    // The win postcard comes with a delay: after 1.9 seconds there is still no panel in front.
    match.Advance(1.9);
    EXPECT_EQ(FrontPanel(), "");
    EXPECT_TRUE(match.WaitFor([] { return FrontPanel() == "postcard_win"; }));
    EXPECT_TRUE(match.player().GameWon);
    EXPECT_TRUE(Decks::All().front()->DifficultyCompleted(IDeck::Difficulty::Easy));

    // Going on must return the run to active and release the locks that came with the win.
    Instance().ActivateEndlessMode();
    EXPECT_TRUE(match.player().IsActive());
    EXPECT_EQ(Locks(), 0);
    Instance().TriggerGameOver(GameOverCause::Victory);
    EXPECT_TRUE(match.player().IsActive()) << "a run is won once";
    // A loss still ends the run in endless mode, but with a postcard of its own.
    Instance().TriggerGameOver(GameOverCause::Overflow);
    EXPECT_TRUE(match.WaitFor([] { return FrontPanel() == "postcard_endless"; }));
}

TEST(MatchFlow, AWonRunIsWonOnceAlsoIfTheProgramEndsAtItsPostcard)
{
    TestMatch match;
    match.WaitFor([&] { return match.player().HandsPlayed() == 1; });
    match.Advance(0.1);
    Instance().TriggerGameOver(GameOverCause::Victory);
    match.Advance(0.1);
    // Read while the win is recorded but the run has not been left. This is the state a program
    // closed at the postcard would leave on disk.
    const std::string file = GameSnapshot::AutosaveFilePath(), save = engine::Files::Read(file);
    match.Leave();
    UIPanel::ExitAllPanels();
    // Puts the file back as it stood at the postcard, whatever leaving did to it, so that Continue
    // loads that moment.
    engine::Files::WriteNew(file, save);
    ASSERT_TRUE(match.Continue());
    // The saved run already counts as won and therefore continues in endless mode, where a second
    // victory must leave the win counter at 1.
    EXPECT_TRUE(match.player().EndlessMode);
    Instance().TriggerGameOver(GameOverCause::Victory);
    EXPECT_EQ(match.manager().settings->unlocks.winCounter, 1);
}

TEST(MatchFlow, TheWinPostcardStaysAwayFromTheMenu)
{
    TestMatch match;
    Instance().TriggerGameOver(GameOverCause::Victory);
    // Leaves well before the postcard is due; the three seconds at the menu then go past the time
    // when it would have appeared.
    match.Advance(0.5);
    match.Leave();
    match.Advance(3);
    EXPECT_EQ(FrontPanel(), "unlocks");  // by the win
    EXPECT_EQ(Locks(), 0);
}

TEST(MatchFlow, ASavedRunGoesOnWhereItWas)
{
    TestMatch match({.difficulty = IDeck::Difficulty::Hard});
    match.WaitFor([&] { return match.player().HandCount() == 3; });
    Spawning::SpawnEntity(DogCard("Dog-x5"), Vector3{1, -2, 0});
    Spawning::SpawnEntity(DogCard("Dog-xK"), Vector3{-3, -1, 0});
    // Lets the two dogs settle, because the first one's x position is compared after loading with
    // a tolerance of 0.3.
    match.Advance(3);
    match.player().SetMoney(42);
    match.player().Stats().totalGoalsFinished = 12;
    match.manager().GivePoints(16000);
    match.player().EndlessMode = true;  // from now on, the same goal would take more
    // Set after the points are given, so that 70 is the score to be saved and not what the 16000
    // points left.
    match.player().SetScore(70);
    std::vector<int> hand;
    for (const Ref<Card>& card : match.player().Hand())
        hand.push_back(card->ID());
    // No call here saves explicitly, so the changed values must have reached the file by the time
    // Leave is done.
    match.Leave();

    ASSERT_TRUE(match.Continue());
    EXPECT_EQ(match.player().Money(), 42);
    EXPECT_EQ(match.player().Score(), 70);
    EXPECT_EQ(GameEvents::OnGoalCompleted.Current(), 16000) << "the postcard shows the best goal";
    EXPECT_EQ(match.player().KingsPlayed(), 1) << "the one in the yard is known";
    EXPECT_EQ(match.player().Deck().size(), 9u);
    std::vector<int> again;
    for (const Ref<Card>& card : match.player().Hand())
        again.push_back(card->ID());
    // Comparing the vectors checks the order of the hand as well as its cards.
    EXPECT_EQ(again, hand);
    // An assertion, because the lines after it index the list. The dogs must also return in their
    // old order, with the five first.
    ASSERT_EQ(YardEntity::ActiveEntities().Count(), 2);
    EXPECT_EQ(YardEntity::ActiveEntities()[0]->Size(), 5);
    EXPECT_NEAR(YardEntity::ActiveEntities()[0]->Object().Position().x, 1, 0.3f);
}

TEST(MatchFlow, AnUnreadableSaveStartsANewRun)
{
    // The first text is not valid JSON; the second is, but holds no run. Both must lead to a fresh
    // run instead of a stuck screen.
    for (const char* save : {"{ no run", "{}"}) {
        SCOPED_TRACE(save);
        TestMatch match({.starts = false});
        match.expectsErrors = true;
        engine::Files::WriteNew(GameSnapshot::AutosaveFilePath(), save);
        match.manager().SetTargetSnapshot("autosave.json");
        match.manager().ContinueGame();
        ASSERT_TRUE(match.WaitFor([&] { return match.player().IsActive(); }));
        EXPECT_EQ(match.player().Money(), 10);
        EXPECT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
    }
}

TEST(MatchFlow, ASaveIsFoundIfItsFileOrItsBackupLoads)
{
    TestMatch match;
    match.expectsErrors = true;
    match.WaitFor([&] { return match.player().HandsPlayed() == 1; });
    match.Leave();
    const std::string file = GameSnapshot::AutosaveFilePath(), whole = engine::Files::Read(file);
    // Describes what lies on disk for the save, its .bak and its .bad copy. An empty text means
    // that the file is absent.
    struct Case {
        const char* name;
        std::string file, backup, bad;
        bool found;
    };
    // A damaged save still counts as found if its backup loads. A copy under .bad is not
    // considered, even when its content is whole.
    for (const Case& c :
         {Case{"file", whole, "", "", true}, Case{"backup", "", whole, "", true},
          Case{"damaged, with backup", "{ half", whole, "", true}, Case{"damaged", "{ half", "", "", false},
          Case{"no run", "{}", "{}", "", false}, Case{"only refused before", "", "", whole, false}}) {
        SCOPED_TRACE(c.name);
        for (const auto& [path, text] :
             {std::pair(file, c.file), std::pair(file + ".bak", c.backup), std::pair(file + ".bad", c.bad)}) {
            // Deleting first keeps files of the previous case from deciding this one.
            engine::Files::Delete(path);
            if (!text.empty())
                engine::Files::WriteNew(path, text);
        }
        std::string save;
        EXPECT_EQ(GameSnapshot::TryFindLatestAutosave(save), c.found);
        // The name comes back without its extension, which callers add themselves, and stays empty
        // if nothing is found.
        EXPECT_EQ(save, c.found ? "autosave" : "");
    }
}

/// Writes, but gives back nothing of the saved run.
struct DiskWithoutTheRun : engine::FileSystem {
    // Refuses reads of any path containing "autosave", which also covers copies with a suffix such
    // as .bak. Writes go through to the real system, so an unwanted overwrite would really happen.
    int Open(const std::string& path, Mode mode) override
    {
        const bool isRun = path.find("autosave") != std::string::npos;
        return mode == Mode::Read && isRun ? -5 : FileSystem::Open(path, mode);
    }
};

TEST(MatchFlow, ASaveThatCantBeReadNowWaitsForAnotherDay)
{
    TestMatch match;
    match.expectsErrors = true;
    match.WaitFor([&] { return match.player().HandsPlayed() == 1; });
    match.Leave();
    const std::string file = GameSnapshot::AutosaveFilePath(), whole = engine::Files::Read(file);

    // Swapped in after the good text has been read, since that read would fail from here on.
    engine::Files::UseSystem(std::make_shared<DiskWithoutTheRun>());
    std::string save;
    // A save that cannot be opened still counts as found, unlike one that opens but is damaged.
    EXPECT_TRUE(GameSnapshot::TryFindLatestAutosave(save));
    match.manager().SetTargetSnapshot(save + ".json");
    match.manager().ContinueGame();
    match.Advance(8);
    // A failed read leads back to the menu and not into a new run, whose autosave would replace
    // the good file.
    EXPECT_EQ(match.runtime.world.ActiveScene().Name(), "Start-Screen");
    EXPECT_EQ(FrontPanel(), "MenuPanel");
    EXPECT_EQ(Locks(), 0);
    // Brings back the normal file system, without which the comparison could not read the file.
    engine::Files::UseSystem(nullptr);
    EXPECT_EQ(engine::Files::Read(file), whole);

    engine::Files::UseSystem(std::make_shared<DiskWithoutTheRun>());
    match.manager().ContinueGame();
    match.Advance(8);
    // The failed attempt must not block saving for good: a run started from the menu may overwrite
    // the old file.
    match.Start();
    match.WaitFor([&] { return match.player().HandsPlayed() == 1; });
    match.Advance(0.1);
    engine::Files::UseSystem(nullptr);
    EXPECT_NE(engine::Files::Read(file), whole) << "a run that the player began himself is saved";
}

TEST(MatchFlow, ARunThatIsOverIsSavedNoMore)
{
    TestMatch match;
    match.WaitFor([&] { return match.player().HandsPlayed() == 1; });
    Instance().TriggerGameOver(GameOverCause::Overflow);
    // A shuffle and a direct request both try to save after the loss. The short pause lets a
    // delayed write finish before the file is looked for.
    GameEvents::OnPlayerDeckShuffle.Raise();
    match.manager().SaveAt(GameManager::OnShuffle);
    match.Advance(0.2);
    EXPECT_FALSE(engine::Files::Exists(GameSnapshot::AutosaveFilePath()));
}

TEST(MatchFlow, ARefusedSaveLeavesNothingOfItself)
{
    TestMatch match;
    match.WaitFor([&] { return match.player().HandsPlayed() == 1; });
    match.expectsErrors = true;
    // Values a run cannot use are saved on purpose. Loading replaces them one by one, 0 hands by 1
    // and group7 by group1, while the money of 77 shows that the rest of the save is kept.
    match.player().HandsPerGoal = 0;
    match.player().activeGroup = "group7";
    match.player().SetMoney(77);
    match.Leave();
    match.manager().SetTargetSnapshot("autosave.json");
    match.manager().ContinueGame();
    ASSERT_TRUE(match.WaitFor([&] { return match.player().IsActive(); }));
    EXPECT_EQ(match.player().Money(), 77);
    EXPECT_EQ(match.player().HandsPerGoal, 1);
    EXPECT_EQ(match.player().activeGroup, "group1");
    match.Leave();

    // A deck, but without a card in it.
    const std::string file = GameSnapshot::AutosaveFilePath();
    // The backup has to go as well, or it would be loaded in place of the broken file.
    engine::Files::Delete(file + ".bak");
    engine::Files::Delete(file);
    // The other fields are well apart from the defaults, so that one applied before the deck is
    // refused would show: 9 hands per goal instead of 5, or 500 money instead of 10.
    engine::Files::WriteNew(file, R"({"EndlessMode": true, "PedigreeMode": true, "HandsPerGoal": 9, "Deck": [null],
                                      "hand": [1], "ActiveNPCards": [{"_idName": 3}], "Money": 500})");
    match.manager().ContinueGame();
    ASSERT_TRUE(match.WaitFor([&] { return match.player().IsActive(); }));
    EXPECT_FALSE(match.player().EndlessMode);
    EXPECT_FALSE(match.player().PedigreeMode);
    EXPECT_EQ(match.player().HandsPerGoal, 5);
    EXPECT_EQ(match.player().Money(), 10);
    EXPECT_TRUE(match.player().ActiveNPCards().empty());
    EXPECT_EQ(match.player().Deck().size(), Decks::All().front()->cards.Items().size());
    EXPECT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
}

TEST(MatchFlow, TheYardJostlesForAMomentAfterEachDogAndStandsStillWhileItIsLocked)
{
    TestMatch match;
    // The yard also jostles when a run opens; that must be over before the effect of a single dog
    // can be seen.
    ASSERT_TRUE(match.WaitFor([&] { return !match.player().IsJostling(); }));
    Spawning::SpawnEntity(DogCard("Dog-x2"), Vector3{0, -2.4f, 0});
    match.Advance(0.5);
    EXPECT_TRUE(match.player().IsJostling());
    EXPECT_TRUE(match.WaitFor([&] { return !match.player().IsJostling(); }));

    match.manager().AddLocks({"physics"});
    engine::Rigidbody* dog = YardEntity::ActiveEntities()[0]->Body();
    EXPECT_TRUE(dog->IsKinematic());
    // Spawned while the lock is held, to show that it applies to newcomers and not just to dogs
    // already there. It hangs at y = 2 until the lock is removed.
    YardEntity* late = Spawning::SpawnEntity(DogCard("Dog-x4"), Vector3{0, 2, 0});
    match.Advance(0.5);
    EXPECT_FLOAT_EQ(late->Object().Position().y, 2);
    match.manager().RemoveLocks({"physics"});
    EXPECT_FALSE(dog->IsKinematic());
    match.Advance(0.5);
    EXPECT_LT(late->Object().Position().y, 1);
}

TEST(MatchFlow, TheWholeGameCanBeginAnew)
{
    TestMatch match;
    match.runtime.world.Create("Button").Add<ResetScene>()._ResetScene();
    // The reset needs a frame to take hold; without it the old, fully loaded manager could satisfy
    // the wait at once. The wait also allows for a time without any manager.
    match.Frame();
    EXPECT_TRUE(match.WaitFor([] { return GameManager::Instance() && !GameManager::IsLoading(); }));
    EXPECT_EQ(FrontPanel(), "MenuPanel");
    match.Start();
    EXPECT_TRUE(match.player().IsActive());
}
