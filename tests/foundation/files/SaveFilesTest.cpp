/*
 * Checks that saved games survive damage, interruption, full disks and delayed writing. Tests go
 * in through the file manager, the platform or the atomic file, and look at the folder itself to
 * see what really reached the disk. To make the disk fail, they swap the engine's file system for
 * one that breaks, refuses or waits. ReadAll and WriteAll go round that system, so they show and
 * set up the true contents even while it fails. The swapped system and the background setting are
 * global, so a test that changes them between steps must keep the order.
 */
#include <atomic>
#include <fstream>
#include <future>
#include <sstream>

#include "engine/json/Json.h"
#include "engine/objects/World.h"
#include "foundation/TestGame.h"
#include "foundation/files/AtomicFile.h"
#include "foundation/files/SimpleBitShiftCrypto.h"
#include "foundation/files/UnsavedFiles.h"
#include "support/BreakingSystem.h"

namespace {

using Tamsel::AtomicFile;
using Tamsel::FileManager;
using Tamsel::PathType;
using Tamsel::SimpleBitShiftCrypto;

struct Score : FileManager::IFile {
    std::string Filename() const override { return "score"; }
    void Describe(engine::Fields& f) override { f("best", best)("names", names); }
    int best = 0;
    std::vector<std::string> names;
};

// Stored scrambled, and written only when the buffer is updated.
struct Unlocks : FileManager::IFileEncrypted, FileManager::IFileSaveBuffered {
    std::string Filename() const override { return "unlocks"; }
    std::string Extension() const override { return ".global"; }
    void Describe(engine::Fields& f) override { f("count", count); }
    int count = 0;
};

// Gives an empty text if there is no file, which some of the checks below count on.
std::string ReadAll(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    std::stringstream text;
    text << file.rdbuf();
    return text.str();
}

void WriteAll(const std::string& path, const std::string& text)
{
    std::ofstream(path, std::ios::binary) << text;
}

class SaveFiles : public TestGame {
protected:
    std::string At(const std::string& name) const { return folder + "/data/" + name; }
};

TEST_F(SaveFiles, KeepTheLastVersionAsBackup)
{
    Score score;
    score.best = 1;
    ASSERT_TRUE(FileManager::SaveFile(score));
    // The file begins with the three bytes of a UTF-8 byte order mark, which is why texts read
    // straight from the disk are stripped before they are compared.
    EXPECT_EQ(ReadAll(At("score.json")), "\xEF\xBB\xBF{\n  \"best\": 1,\n  \"names\": []\n}");
    EXPECT_FALSE(std::filesystem::exists(At("score.json.bak")));

    const std::string first = ReadAll(At("score.json"));
    score.best = 2;
    ASSERT_TRUE(FileManager::SaveFile(score));
    EXPECT_EQ(ReadAll(At("score.json.bak")), first);

    Score loaded;
    // The saved list is empty, and loading it must not clear what the object already holds.
    loaded.names = {"kept"};
    ASSERT_TRUE(FileManager::LoadFile(loaded));
    EXPECT_EQ(loaded.best, 2);
    EXPECT_EQ(loaded.names, std::vector<std::string>{"kept"});

    FileManager::DeleteFile(score);
    // Deleting takes the backup along. Left behind, it could bring the deleted file back at the
    // next load.
    EXPECT_TRUE(std::filesystem::is_empty(folder + "/data"));
    EXPECT_TRUE(complaints.empty());
}

TEST_F(SaveFiles, AreWrittenOncePerFrameWhenBuffered)
{
    Unlocks unlocks;
    // The first call puts the object in line, and the second finds it there and returns false.
    // Nothing is on the disk before the update, which writes the object as it is by then: the 7
    // set after both calls is what gets saved.
    EXPECT_TRUE(FileManager::SaveFile(unlocks));
    EXPECT_FALSE(FileManager::SaveFile(unlocks));
    EXPECT_FALSE(std::filesystem::exists(At("unlocks.global")));
    unlocks.count = 7;
    FileManager::UpdateBuffer();

    const std::string stored = ReadAll(At("unlocks.global"));
    EXPECT_EQ(stored.find("count"), std::string::npos) << "not scrambled: " << stored;
    // A second write would have turned the first into a backup.
    EXPECT_FALSE(std::filesystem::exists(At("unlocks.global.bak"))) << "written twice";
    Unlocks loaded;
    EXPECT_TRUE(FileManager::LoadFile(loaded));
    EXPECT_EQ(loaded.count, 7);

    {
        // Goes out of scope while still waiting to be written. The update has to notice this and
        // complain once instead of using it.
        Unlocks gone;
        FileManager::SaveFile(gone);
    }
    FileManager::UpdateBuffer();
    EXPECT_EQ(complaints.size(), 1u);
}

TEST_F(SaveFiles, ThatAreDamagedComeBackFromTheirBackup)
{
    const std::string good = "{\"best\": 5}";
    struct Case {
        const char* name;
        std::optional<std::string> file;
        std::optional<std::string> backup;
        bool loads;
    };
    // The damaged texts hold 1 and the good one 5, so the number loaded tells where it came from.
    // The text "12" is valid JSON, but not an object, and counts as damaged too. The random bytes
    // need their length given because they start with a zero, which would otherwise end the
    // string.
    const Case cases[] = {
        {"cut", "{\"best\": 1", good, true},
        {"empty", "", good, true},
        {"blank", " \r\n\t", good, true},
        {"missing", std::nullopt, good, true},
        {"random", std::string("\x00\xFF\x17{[", 5), good, true},
        {"another thing", "12", good, true},
        {"cut, no backup", "{\"best\": 1", std::nullopt, false},
        {"both damaged", "{\"best\": 1", "]", false},
        {"nothing", std::nullopt, std::nullopt, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        std::filesystem::remove_all(folder + "/data");
        std::filesystem::create_directory(folder + "/data");
        complaints.clear();
        if (c.file)
            WriteAll(At("score.json"), *c.file);
        if (c.backup)
            WriteAll(At("score.json.bak"), *c.backup);

        Score score;
        EXPECT_EQ(bool(FileManager::LoadFile(score)), c.loads);
        EXPECT_EQ(score.best, c.loads ? 5 : 0);
        EXPECT_EQ(complaints.size(), 1u);
        // The damaged text is set aside and not thrown away. Where there was no file to begin
        // with, both sides are empty.
        EXPECT_EQ(ReadAll(At("score.json.bad")), c.file.value_or(""));
        if (!c.loads)
            continue;
        EXPECT_EQ(ReadAll(At("score.json")), good) << "the next save would make the damaged text the backup";
    }
}

// Breaks the save at its first call to the file system, then at its second and so on, for each
// starting state, with and without a backup, and with and without a power cut. Whatever the
// moment, a load afterwards must find a whole text, old or new.
TEST_F(SaveFiles, AreOldOrNewWhereverASaveIsInterrupted)
{
    enum Before { Nothing, OldFile, Recovered };
    for (const Before before : {Nothing, OldFile, Recovered}) {
        for (const bool backup : {true, false}) {
            for (const bool powerCut : {true, false}) {
                bool broke = true;
                // Goes on until a save gets through without reaching the breaking point, which
                // means that each of its calls has had its turn. The limit of 50 stops the test if
                // that never happens.
                for (int call = 0; broke; ++call) {
                    SCOPED_TRACE(testing::Message() << "before " << before << ", backup " << backup << ", power cut "
                                                    << powerCut << ", call " << call);
                    ASSERT_LT(call, 50);
                    // Breaks so late that the preparation, and further down the loading, run
                    // undisturbed.
                    engine::Files::UseSystem(std::make_shared<BreakingSystem>(1000, false));
                    std::filesystem::remove_all(folder + "/data");
                    const std::string path = At("run.json");
                    std::string text;
                    if (before != Nothing) {
                        ASSERT_TRUE(AtomicFile::SaveAtomic(path, "older", true));
                        ASSERT_TRUE(AtomicFile::SaveAtomic(path, "old", true));
                    }
                    // The file is empty and only the backup is good, so the load has to repair it
                    // first. The save that follows must not lose the text just recovered.
                    if (before == Recovered) {
                        WriteAll(path, "");
                        WriteAll(path + ".bak", "old");
                        ASSERT_TRUE(AtomicFile::TryLoadJsonWithRecovery(path, text));
                    }

                    const auto system = std::make_shared<BreakingSystem>(call, powerCut);
                    engine::Files::UseSystem(system);
                    const bool saved = AtomicFile::SaveAtomic(path, "new", backup);
                    broke = system->broke;
                    engine::Files::UseSystem(std::make_shared<BreakingSystem>(1000, false));

                    const bool found(AtomicFile::TryLoadJsonWithRecovery(path, text));
                    text = AtomicFile::StripLeadingBOMAndZeroWidth(text);
                    // Finding nothing is allowed only if there was nothing before and the save
                    // admitted its failure.
                    EXPECT_TRUE(found || (before == Nothing && !saved));
                    // If the new text isn't there, it must be the last one, not "older", and the
                    // save must not have claimed success. The reverse is allowed: a save may
                    // report failure although the new text arrived.
                    if (found && text != "new") {
                        EXPECT_EQ(text, "old");
                        EXPECT_FALSE(saved);
                    }
                }
            }
        }
    }
}

/// Writes, but gives nothing back.
struct WriteOnlySystem : engine::FileSystem {
    long Read(int, void*, std::size_t) override { return -5; }
};

TEST_F(SaveFiles, ThatCantBeReadAreNeverReplacedUnseen)
{
    // Hides the outer Score to give the list another way of loading, so that names from the file
    // take the place of those in the object.
    struct Score : ::Score {
        void Describe(engine::Fields& f) override { f("best", best)("names", names, engine::Fields::Replace); }
    } score;
    score.best = 5;
    ASSERT_TRUE(FileManager::SaveFile(score));
    score.best = 6;
    score.names = {"Rex"};
    ASSERT_TRUE(FileManager::SaveFile(score));
    const std::string saved = ReadAll(At("score.json"));

    engine::Files::UseSystem(std::make_shared<WriteOnlySystem>());
    Score now;
    // Unreadable is not the same as damaged: the contents may be fine, so nothing is set aside and
    // the next save is refused.
    EXPECT_TRUE(FileManager::LoadFile(now).IsUnreadable());
    EXPECT_TRUE(FileManager::Look(now).IsUnreadable());
    now.names = {"Bello"};
    EXPECT_FALSE(FileManager::SaveFile(now));
    EXPECT_EQ(ReadAll(At("score.json")), saved);
    EXPECT_FALSE(std::filesystem::exists(At("score.json.bad")));

    engine::Files::UseSystem(nullptr);
    // Now that the file can be read, saving joins both sides: the 6 and Rex from the disk stay,
    // and Bello from the object is added. Simply writing the object would have lost the earlier
    // progress.
    EXPECT_TRUE(FileManager::SaveFile(now));
    Score kept;
    ASSERT_TRUE(FileManager::LoadFile(kept));
    EXPECT_EQ(kept.best, 6);
    EXPECT_EQ(kept.names, (std::vector<std::string>{"Rex", "Bello"}));

    engine::Files::UseSystem(std::make_shared<WriteOnlySystem>());
    EXPECT_TRUE(FileManager::LoadFile(now).IsUnreadable());
    // Drops the claim of the old file, so that a save may replace it although it still can't be
    // read.
    FileManager::GiveUp(now);
    EXPECT_TRUE(FileManager::SaveFile(now)) << "the player began anew";
}

/// One file lies on a spot of the disk that is worn out.
struct WornSystem : engine::FileSystem {
    int Open(const std::string& path, Mode mode) override
    {
        // The backup's name ends in .bak, so it doesn't match and opens as usual.
        return path.ends_with("score.json") ? -5 : FileSystem::Open(path, mode);
    }
};

TEST_F(SaveFiles, OnAWornDiskComeBackFromTheirBackup)
{
    Score score;
    // Saves 5 and then 6, which leaves 5 in the backup. That is what the load has to come up with
    // while the newer file can't be opened.
    for (score.best = 5; score.best < 7; ++score.best)
        ASSERT_TRUE(FileManager::SaveFile(score));
    engine::Files::UseSystem(std::make_shared<WornSystem>());
    Score loaded;
    EXPECT_TRUE(FileManager::LoadFile(loaded));
    EXPECT_EQ(loaded.best, 5);
    engine::Files::UseSystem(nullptr);
    EXPECT_EQ(ReadAll(At("score.json")), ReadAll(At("score.json.bak")));
    EXPECT_TRUE(std::filesystem::exists(At("score.json.bad"))) << "perhaps somebody can read it after all";
}

TEST_F(SaveFiles, OfAKilledGameGoAtTheNextStart)
{
    Score score;
    ASSERT_TRUE(FileManager::SaveFile(score));
    // Looks like a write that was cut off before its file got its final name. Starting the
    // platform clears it away and leaves the real save alone.
    WriteAll(engine::Files::TemporaryName(folder + "/data"), "half of a ru");
    EXPECT_EQ(FileManager::GetFilenames("", true, "score").size(), 1u);
    platform.Initialise();
    EXPECT_EQ(FileManager::GetFilenames("", true, ""), std::vector<std::string>{"score.json"});
}

TEST_F(SaveFiles, DontStopTheGameWhenNothingCanBeWritten)
{
    engine::Files::UseSystem(std::make_shared<BreakingSystem>(0, true));
    Score score;
    EXPECT_FALSE(FileManager::SaveFile(score));
    // The failed text stays in memory and answers the load. Deleting has to forget it there too,
    // or the next load would still find it.
    EXPECT_TRUE(FileManager::LoadFile(score)) << "what was saved is known until the game ends";
    FileManager::DeleteFile(score);
    EXPECT_FALSE(FileManager::LoadFile(score));
    EXPECT_TRUE(FileManager::GetFilenames("", true, "").empty());
    EXPECT_FALSE(complaints.empty());
}

/// A disk that has to be waited for, and may be full.
struct SlowSystem : engine::FileSystem {
    // Holds up a save at the point where it waits for the disk, until the test lets it go. After
    // that each call returns at once.
    int Sync(int) override
    {
        ready.wait();
        return isFull ? -28 : 0;
    }
    // Must stand before the future, which is made from it: members are set up in the order of
    // their declaration.
    std::promise<void> isReady;
    std::shared_future<void> ready = isReady.get_future().share();
    // Atomic because the test sets it while a save in the background may read it.
    std::atomic<bool> isFull = false;
};

TEST_F(SaveFiles, AreWrittenInOrderWhileTheGameGoesOn)
{
    engine::World world;
    const auto disk = std::make_shared<SlowSystem>();
    engine::Files::UseSystem(disk);
    Tamsel::Platform::IAtomicSavingPlatform::SaveInBackground(true);
    Score score, loaded;
    // Each save returns true at once, although the first is still stuck at the disk. Eight of them
    // pile up, and the load below must wait for the last and give 8, not an earlier number.
    for (score.best = 1; score.best < 9; ++score.best)
        EXPECT_TRUE(FileManager::SaveFile(score));
    const engine::Task<bool> saved = platform.Saved();
    EXPECT_FALSE(saved.IsDone());
    disk->isReady.set_value();
    EXPECT_TRUE(FileManager::LoadFile(loaded)) << "waits for all of them";
    EXPECT_EQ(loaded.best, 8);
    // The task is checked only after a frame has passed in the world.
    world.Frame(0.02);
    EXPECT_TRUE(saved.IsDone() && saved.Result());

    disk->isFull = true;
    FileManager::SaveFile(score);
    // The load comes after the refused save and still succeeds, while the result of Saved tells
    // that the text isn't on the disk.
    EXPECT_TRUE(FileManager::LoadFile(loaded));
    EXPECT_FALSE(platform.Saved().Result());
    Tamsel::Platform::IAtomicSavingPlatform::SaveInBackground(false);
}

struct FullSystem : engine::FileSystem {
    // Refuses each write and counts it, which shows how often the game tried. The counter is
    // atomic because writes may come from another thread.
    long Write(int, const void*, std::size_t) override
    {
        ++tries;
        return -28;
    }
    std::atomic<int> tries = 0;
};

TEST_F(SaveFiles, ThatAFullDiskRefusedFollowWhenThereIsRoom)
{
    const auto save = [this](const char* name, const char* text) {
        platform.Save(name, text, PathType::Persistent, true);
    };
    const auto disk = [this](const char* name) { return AtomicFile::StripLeadingBOMAndZeroWidth(ReadAll(At(name))); };
    for (const bool inBackground : {false, true}) {
        SCOPED_TRACE(inBackground);
        Tamsel::Platform::IAtomicSavingPlatform::SaveInBackground(inBackground);
        save("unlocks", "1");
        save("score", "1");
        const auto full = std::make_shared<FullSystem>();
        const auto fill = [&](bool isFull) {
            // Swapping the system while saves are under way would let some of them reach the wrong
            // disk.
            platform.PathExists("");  // waits for what is being saved
            engine::Files::UseSystem(isFull ? full : nullptr);
        };
        fill(true);
        for (const char* name : {"unlocks", "score", "run"})
            for (const char* text : {"2", "3"})
                save(name, text);
        std::string text;
        EXPECT_TRUE(platform.Load("unlocks", PathType::Persistent, text));
        EXPECT_EQ(text, "3") << "what the game saved last";
        EXPECT_TRUE(platform.PathExists(At("run")));
        platform.Delete("run", PathType::Persistent);
        EXPECT_FALSE(platform.PathExists(At("run")));
        EXPECT_EQ(disk("unlocks"), "1");
        // Three names with two texts each make six writes. A seventh would mean that an earlier
        // text was tried again.
        EXPECT_EQ(full->tries, 6) << "nothing is tried again while the disk is full";

        fill(false);
        // A save that gets through takes the waiting ones along: unlocks arrives with its 3
        // without being saved again. For score the new 4 has to replace the waiting 3, and run was
        // deleted while it waited, so it must not come back.
        save("score", "4");
        save("other", "1");
        fill(false);
        EXPECT_EQ(disk("unlocks"), "3");
        EXPECT_EQ(disk("score"), "4") << "an older text came back";
        EXPECT_FALSE(std::filesystem::exists(At("run"))) << "it was deleted";

        fill(true);
        save("unlocks", "5");
        fill(false);
        // Writes what is waiting without needing another save to set it off.
        Tamsel::UnsavedFiles::SaveWaiting();
        EXPECT_EQ(disk("unlocks"), "5");
    }
    // The setting outlives this test, so the following ones would save in the background too.
    Tamsel::Platform::IAtomicSavingPlatform::SaveInBackground(false);
}

TEST_F(SaveFiles, AreFoundByAPartOfTheirName)
{
    for (const char* name : {"run-1.json", "run-2.json", "deck.json"})
        ASSERT_TRUE(FileManager::SaveString("{}", name, "old", false, PathType::Persistent));
    // The second argument decides whether the names keep their extension. A folder that doesn't
    // exist gives an empty list, not an error.
    EXPECT_EQ(FileManager::GetFilenames("old", false, "run"), (std::vector<std::string>{"run-1", "run-2"}));
    EXPECT_EQ(FileManager::GetFilenames("old", true, "deck"), (std::vector<std::string>{"deck.json"}));
    EXPECT_TRUE(FileManager::GetFilenames("none", true, "").empty());
}

TEST_F(SaveFiles, LoseInvisibleLettersAtTheirBeginning)
{
    // These three bytes are a zero-width space. The dash below shares the first two of them and
    // must stay, so the whole character has to be compared.
    ASSERT_TRUE(platform.Save("text", "\xE2\x80\x8Bhello", PathType::Persistent, false));
    std::string text;
    ASSERT_TRUE(platform.Load("text", PathType::Persistent, text));
    EXPECT_EQ(text, "hello");
    EXPECT_EQ(AtomicFile::StripLeadingBOMAndZeroWidth("\xE2\x80\x94 dash"), "\xE2\x80\x94 dash");
    // A path that is already absolute is left as it is.
    EXPECT_EQ(platform.FilePath("/full/path", PathType::Persistent), "/full/path");
}

TEST(Scrambler, GivesTheTextBack)
{
    EXPECT_EQ(SimpleBitShiftCrypto::Encrypt("{\"a\": 1}", 3), "2xELEdEBies=");
    EXPECT_EQ(SimpleBitShiftCrypto::Encrypt("hi", 8), "aGk=");
    for (const char* text : {"", "a", "ab", "abc", "{\"a\": 1}", "é", "🐶🦴"})
        for (int shift = -9; shift < 10; ++shift)
            EXPECT_EQ(SimpleBitShiftCrypto::Decrypt(SimpleBitShiftCrypto::Encrypt(text, shift), shift), text);
    // None of these is valid Base64: a length that isn't a multiple of four, too much padding, a
    // character outside the alphabet, and padding at the front.
    for (const char* text : {"abc", "a===", "ab*=", "=abc"})
        EXPECT_THROW(SimpleBitShiftCrypto::Decrypt(text, 3), std::invalid_argument) << text;
}

}  // namespace
