/*
 * Lets file calls fail, or the whole process die, at one point after another and checks what can
 * be read afterwards. BreakingSystem gets the number of the call that breaks; the loops raise it
 * until a pass runs through unbroken, so each step of the work has its turn. Saved writes one
 * number into settings, unlocks and player, and reading them back shows whether a file is old, new
 * or a mixture. The other tests cover a start whose reads fail and the text that tells of the last
 * save.
 */
#include <sys/wait.h>
#include <unistd.h>

#include "engine/interface/Graphic.h"
#include "engine/json/Json.h"
#include "game/TestMatch.h"
#include "game/catalogue/CardData.h"
#include "game/screens/SettingsPanel.h"
#include "support/BreakingSystem.h"

using namespace Scrumble;
using engine::Files;
using Tamsel::FileManager;

namespace {

/// Everything that is saved tells the same number twice, so that half a file shows.
struct Saved {
    explicit Saved(TestMatch& match) : settings(*match.manager().settings), player(match.player()) {}

    void Save(int number)
    {
        settings.musicVolume = float(number);
        settings.sfxVolume = float(number);
        settings.unlocks.winCounter = settings.unlocks.playCounter = number;
        player.SetMoney(number);
        player.startingDeckID = std::to_string(number);
        settings.SaveAll();
        FileManager::UpdateBuffer();
        player.SaveSnapshot();
    }

    /// The three numbers that the files hold.
    std::array<int, 3> Load()
    {
        // Wipes the values in memory with -1 first. A file that isn't really read would otherwise
        // pass with what Save left behind.
        const int nothing = -1;
        settings.musicVolume = settings.sfxVolume = float(nothing);
        settings.unlocks.winCounter = settings.unlocks.playCounter = nothing;
        player.SetMoney(nothing);
        player.startingDeckID.clear();
        FileManager::Initialize();
        for (FileManager::IFile* file :
             {(FileManager::IFile*)&settings, (FileManager::IFile*)&settings.unlocks, (FileManager::IFile*)&player})
            EXPECT_TRUE(FileManager::LoadFile(*file)) << file->Filename();
        EXPECT_EQ(settings.musicVolume, settings.sfxVolume);
        EXPECT_EQ(settings.unlocks.winCounter, settings.unlocks.playCounter);
        EXPECT_EQ(player.startingDeckID, std::to_string(player.Money()));
        return {int(settings.musicVolume), settings.unlocks.winCounter, player.Money()};
    }

    // Both refer into the match, which has to outlive this object.
    SettingsAsset& settings;
    Player& player;
};

}  // namespace

TEST(SafeSaves, AreOldOrNewWhateverFails)
{
    TestMatch match({.starts = false});
    match.expectsErrors = true;
    match.player().SetDeck({std::make_shared<CardData>(1, "", "Dog-x1")});
    Saved saved(match);
    for (const bool forEver : {false, true}) {
        bool broke = true;
        // Ends by itself: once call is higher than the number of file calls in a save, nothing
        // breaks any more. In that last pass all three files must hold the new number.
        for (int call = 0; broke; ++call) {
            SCOPED_TRACE(testing::Message() << "call " << call << (forEver ? " and all after it" : ""));
            // The limit of 1 << 30 is far beyond what a save needs, so this system doesn't break.
            // It puts the old number 1 into the files before the next attempt with 2.
            Files::UseSystem(std::make_shared<BreakingSystem>(1 << 30, false));
            saved.Save(1);
            const auto system = std::make_shared<BreakingSystem>(call, forEver);
            Files::UseSystem(system);
            saved.Save(2);
            broke = system->broke;
            Files::UseSystem(std::make_shared<BreakingSystem>(1 << 30, false));
            const std::array<int, 3> numbers = saved.Load();
            // The files are judged one by one. Settings may already be new while the player is
            // still old, but each has to be whole.
            EXPECT_THAT(numbers, testing::Each(testing::AnyOf(1, 2)));
            if (!broke)
                EXPECT_THAT(numbers, testing::Each(2));
        }
    }
}

TEST(SafeSaves, AStartThatCantReadForgetsNothing)
{
    TestMatch match({.starts = false});
    match.expectsErrors = true;
    SettingsAsset& settings = *match.manager().settings;
    settings.Reset(false);
    bool broke = true;
    for (int call = 0; broke; ++call) {
        SCOPED_TRACE(call);
        // Writes the same old state in each pass, because the pass before has added to it.
        settings.musicVolume = 0.25f;
        settings.guideEvents = {"intro.1"};
        settings.local.SelectedDogGroup = true;
        settings.unlocks.unlocks = {"base", "trait.cool"};
        settings.unlocks.winCounter = 3;
        settings.unlocks.playCounter = 7;
        settings.SaveAll();
        FileManager::UpdateBuffer();

        // A new start; what is new since then comes on top.
        FileManager::Initialize();
        settings.Reset(false);
        settings.local.Reset(false);
        settings.unlocks.Reset(false);
        // One file call fails somewhere between here and the end of UpdateBuffer, so the break can
        // hit the loading as well as the saving.
        const auto system = std::make_shared<BreakingSystem>(call, false);
        Files::UseSystem(system);
        settings.TryLoad();
        // These changes are made even if the loading has just failed. They have to be joined with
        // what the disk still holds and not replace it: 3 wins become 4, 7 plays become 8, and
        // trait.fleas stands beside trait.cool.
        settings.AddUnlock("trait.fleas");
        settings.unlocks.UpdatePlayCounter(true);
        settings.sfxVolume = 0.5f;
        settings.SaveAll();
        FileManager::UpdateBuffer();
        broke = system->broke;
        // From here on files work again. What couldn't be written gets another chance, and a
        // second start then shows the final result.
        Files::UseSystem(nullptr);
        settings.local.Save();
        FileManager::UpdateBuffer();
        FileManager::Initialize();
        settings.TryLoad();
        EXPECT_EQ(settings.musicVolume, 0.25f);
        EXPECT_TRUE(settings.HasSeenGuideEvent("intro.1"));
        EXPECT_TRUE(settings.local.SelectedDogGroup);
        EXPECT_TRUE(settings.HasUnlock("trait.cool"));
        EXPECT_EQ(settings.sfxVolume, 0.5f);
        EXPECT_EQ(settings.unlocks.winCounter, 4);
        EXPECT_EQ(settings.unlocks.playCounter, 8);
        EXPECT_TRUE(settings.HasUnlock("trait.fleas"));
    }
}

TEST(SafeSaves, AreToldOfOnlyWhenTheySucceed)
{
    TestMatch match({.starts = false});
    match.expectsErrors = true;
    // Opens the panel anew for each question, so that its text is up to date, and closes it again
    // for the next one.
    const auto told = [&] {
        UIPanel::ShowPanel<SettingsPanel>();
        match.Advance(0.1);
        SettingsPanel::Instance()->SetActive(false);
        return SettingsPanel::Instance()->lastSavedText->GetText();
    };
    const std::string folder = Files::PersistentFolder();
    // No folder can be made below /proc, so whatever is saved during the next two seconds fails
    // and the panel must not speak of it.
    Files::SetPersistentFolder("/proc/nowhere");
    match.Start();
    match.Advance(2);
    EXPECT_EQ(told(), "");
    Files::SetPersistentFolder(folder);
    GameSnapshot::Autosave(match.manager());
    // Only a moment has passed, yet the text says one minute; that is the least it shows here.
    EXPECT_EQ(told(), "Saved 1 min ago");
    match.Leave();
    ASSERT_TRUE(match.Continue());
    EXPECT_EQ(told(), "Saved 1 min ago");
}

TEST(SafeSaves, SurviveTheEndOfTheGameAtAnyMoment)
{
    TestMatch match({.starts = false});
    match.player().SetDeck({std::make_shared<CardData>(1, "", "Dog-x1")});
    Saved saved(match);
    Files::UseSystem(std::make_shared<BreakingSystem>(1 << 30, false));  // no need to wait for the disk
    saved.Save(1);
    std::array<int, 3> last{1, 1, 1};
    bool killed = true;
    for (int call = 0; killed; ++call) {
        SCOPED_TRACE(call);
        // Counts on from the player, whose snapshot comes last in Save and can lag behind after a
        // kill. Files that got ahead then receive the same number again, which the comparison with
        // last allows.
        const int number = last[2] + 1;
        // The child gets a copy of the game's memory and shares only the files. It can die in the
        // middle of a save while the test lives on to look at what is left.
        const pid_t game = ::fork();
        ASSERT_GE(game, 0);
        if (game == 0) {
            const auto system = std::make_shared<BreakingSystem>(call, false);
            system->kills = true;
            Files::UseSystem(system);
            // If no call kills it, the child leaves by _exit, so that the test's clean-up and the
            // static destructors don't run a second time.
            saved.Save(number);
            ::_exit(0);
        }
        int end = 0;
        ::waitpid(game, &end, 0);
        // Death by a signal means that the call was reached. A normal exit means that the save
        // needs fewer calls, so this is the last pass and the number must be in all three files.
        killed = WIFSIGNALED(end);

        match.manager().Platform()->Initialise();
        const std::array<int, 3> now = saved.Load();
        for (std::size_t i = 0; i < 3; ++i)
            EXPECT_GE(now[i], last[i]);
        if (!killed)
            EXPECT_THAT(now, testing::Each(number));
        EXPECT_THAT(FileManager::GetFilenames("", true, "~"), testing::IsEmpty());
        last = now;
        // Later passes build on last, so after a failure they would only add errors that follow
        // from it.
        if (HasFailure())
            break;
    }
    Files::UseSystem(nullptr);
}
