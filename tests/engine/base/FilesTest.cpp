/*
 * Runs the file functions in a fresh temporary folder for each fixture test, and twice on a file
 * system that fails at a chosen call, to prove that a failed write leaves neither damage nor
 * debris. The file system set with `UseSystem` stays in use until it is replaced, so the tests and
 * the fixture's destructor set it back to null. The last two tests turn to links and language,
 * which also change settings that outlive a single call and are reset at the end.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>

#include "engine/base/Files.h"
#include "engine/base/System.h"
#include "engine/draw/Picture.h"

namespace engine {
namespace {

/// A disk on which the nth call that changes something fails, and which writes only a few bytes at a time.
class BadDisk final : public FileSystem {
public:
    // Counts from zero. With -1 nothing fails, since `calls` starts at 0 and only grows.
    int failAt = -1;
    int error = ENOSPC;
    // Also read from outside: if it is not above `failAt` after a run, the chosen call was never
    // reached.
    int calls = 0;

    int Open(const std::string& path, Mode mode) override
    {
        // The order of the conditions matters: opening a file in another mode doesn't reach
        // `Fails()` and so isn't counted.
        return mode == Mode::New && Fails() ? -error : FileSystem::Open(path, mode);
    }
    long Write(int file, const void* from, std::size_t size) override
    {
        // At most three bytes are taken, so the caller has to go on with the rest after a short
        // write.
        return Fails() ? -error : FileSystem::Write(file, from, std::min<std::size_t>(size, 3));
    }
    int Sync(int file) override { return Fails() ? -error : FileSystem::Sync(file); }
    int Close(int file) override
    {
        // The file is really closed before the failure is made up, or each simulated failure would
        // leak a descriptor.
        const int result = FileSystem::Close(file);
        return Fails() ? -error : result;
    }
    int Rename(const std::string& from, const std::string& to) override
    {
        return Fails() ? -error : FileSystem::Rename(from, to);
    }

private:
    bool Fails() { return calls++ == failAt; }
};

class FilesTest : public testing::Test {
protected:
    FilesTest()
    {
        // `mkdtemp` writes the final name over the six X, which is why it needs a string that can
        // be changed.
        std::string pattern = testing::TempDir() + "filesXXXXXX";
        folder = mkdtemp(pattern.data());
    }
    ~FilesTest() override
    {
        // The usual system has to be back before the cleanup, or a disk that is set to fail could
        // still be in use. `rmdir` removes only an empty folder, so the files go first.
        Files::UseSystem(nullptr);
        for (const std::string& file : Files::List(folder))
            Files::Delete(file);
        rmdir(folder.c_str());
    }
    std::string In(const char* name) const { return folder + "/" + name; }

    std::string folder;
};

TEST_F(FilesTest, CreateReadReplaceCopyAndDelete)
{
    // The explicit length keeps what follows the zero byte; without it the string would end after
    // "dogs".
    const std::string text("dogs\0 and\r\nbones", 16);
    Files::WriteNew(In("new"), text);
    EXPECT_EQ(Files::Read(In("new")), text);
    EXPECT_THROW(Files::WriteNew(In("new"), "other"), FileError);
    EXPECT_EQ(Files::Read(In("new")), text) << "a file that was there is left alone";

    const std::string large(1000000, 'x');
    Files::WriteNew(In("old"), large);
    EXPECT_EQ(Files::Read(In("old")), large);
    // The first file takes the place of the second: its name is gone and "old" now holds the short
    // text.
    Files::Replace(In("new"), In("old"));
    EXPECT_FALSE(Files::Exists(In("new")));
    Files::Copy(In("old"), In("copy"));
    // Copying onto a file that exists and deleting one that is gone are both allowed, so each is
    // done twice.
    Files::Copy(In("old"), In("copy"));
    EXPECT_EQ(Files::Read(In("copy")), text);
    Files::Delete(In("old"));
    Files::Delete(In("old"));
    EXPECT_EQ(Files::List(folder), std::vector{In("copy")});
    try {
        Files::Read(In("old"));
        FAIL();
    } catch (const FileError& error) {
        EXPECT_EQ(error.code, ENOENT);
        EXPECT_NE(std::string(error.what()).find(In("old")), std::string::npos);
    }
}

TEST_F(FilesTest, APictureThatFindsNoRoomLeavesNothingBehind)
{
    const Picture picture(8, 8, Color::White());
    const auto disk = std::make_shared<BadDisk>();
    // Call 0 creates the file, call 1 is the first write.
    disk->failAt = 1;  // while it is written
    Files::UseSystem(disk);
    EXPECT_FALSE(picture.WriteJpeg(In("a.jpg")));
    Files::UseSystem(nullptr);
    EXPECT_FALSE(Files::Exists(In("a.jpg")));
    EXPECT_TRUE(picture.WriteJpeg(In("a.jpg")));
    EXPECT_TRUE(picture.WriteJpeg(In("a.jpg"))) << "it replaces the last one";
    // These two bytes open every JPEG file.
    EXPECT_EQ(Files::Read(In("a.jpg")).substr(0, 2), "\xFF\xD8");
}

TEST_F(FilesTest, WhateverFailsTheOldContentStaysWhole)
{
    Files::WriteNew(In("a"), "new content");
    Files::WriteNew(In("b"), "old content");
    int failures = 0;
    // Each round lets the copy fail one call later than the round before, until a round gets
    // through without reaching the chosen call.
    for (int at = 0;; ++at) {
        SCOPED_TRACE(at);
        const auto disk = std::make_shared<BadDisk>();
        disk->failAt = at;
        Files::UseSystem(disk);
        bool failed = false;
        try {
            Files::Copy(In("a"), In("b"));
        } catch (const FileError& error) {
            EXPECT_EQ(error.code, ENOSPC);
            failed = true;
        }
        Files::UseSystem(nullptr);
        EXPECT_EQ(Files::List(folder).size(), 2u) << "nothing half-written is left";
        // The copy made fewer calls than needed to fail. This has to come before the reset below,
        // so that "b" keeps the new content for the last check.
        if (disk->calls <= at)
            break;
        failures += failed;
        // Opening the source isn't counted but closing it is, so call 0 is that close, and the
        // copy still succeeds. Calls 1 to 8 are the ones listed at the end: the 11 bytes go out as
        // 3 + 3 + 3 + 2, hence four writes. Round 9 ends the loop.
        if (failed)
            EXPECT_EQ(Files::Read(In("b")), "old content");
        else
            EXPECT_EQ(at, 0) << "only closing the file that was read may fail unnoticed";
        if (!failed) {
            // The copy went through, so the old content is put back for the next round to start
            // from.
            Files::Delete(In("b"));
            Files::WriteNew(In("b"), "old content");
        }
    }
    EXPECT_EQ(failures, 8);  // create, four writes, sync, close, rename
    EXPECT_EQ(Files::Read(In("b")), "new content");
}

TEST_F(FilesTest, ListsByPattern)
{
    for (const char* name : {"settings.local", "settings.global", "autosave.json", "a.json.bak"})
        Files::WriteNew(In(name), "");
    // Neither folder may turn up in the lists below, although the inner one ends in ".json".
    Files::MakeFolder(In("deep/deeper.json"));
    struct Case {
        const char* pattern;
        std::vector<std::string> names;
    };
    // The names are expected in alphabetical order. A question mark stands for exactly one
    // character: five of them match "local" but not "global".
    for (const Case& c :
         {Case{"*", {In("a.json.bak"), In("autosave.json"), In("settings.global"), In("settings.local")}},
          Case{"*.json", {In("autosave.json")}}, Case{"*json*", {In("a.json.bak"), In("autosave.json")}},
          Case{"settings.?????", {In("settings.local")}}, Case{"", {}}, Case{"*.*.*", {In("a.json.bak")}}})
        EXPECT_EQ(Files::List(folder, c.pattern), c.names) << c.pattern;
    EXPECT_TRUE(Files::List(In("nowhere")).empty());
    // `List` reports no folders, so the destructor would not remove these, and its `rmdir` would
    // fail. The inner one has to go first.
    rmdir(In("deep/deeper.json").c_str());
    rmdir(In("deep").c_str());
}

TEST_F(FilesTest, AFolderHasOneOwner)
{
    // A `flock` lock belongs to the opened file, not to the process, so a second descriptor in
    // this same program competes like another program would.
    const int other = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    ASSERT_EQ(flock(other, LOCK_EX | LOCK_NB), 0);
    EXPECT_FALSE(Files::Occupy(folder));
    close(other);  // as when its program ends
    EXPECT_TRUE(Files::Occupy(folder));
    EXPECT_TRUE(Files::Occupy(folder)) << "it is ours already";
    EXPECT_TRUE(Files::Occupy(In("missing"))) << "nobody else has it";
}

TEST(Files, JoinsPaths)
{
    EXPECT_EQ(Files::Join("a", "b"), "a/b");
    // A slash at the end isn't doubled, and a second part that begins with a slash replaces the
    // first.
    EXPECT_EQ(Files::Join("a/", "b"), "a/b");
    EXPECT_EQ(Files::Join("", "b"), "b");
    EXPECT_EQ(Files::Join("a", "/b"), "/b");
}

TEST(System, OpensOnlyLinks)
{
    std::vector<std::string> opened;
    // The list is a local variable, so recording has to be switched off before the test returns.
    System::RecordLinks(&opened);
    EXPECT_TRUE(System::OpenLink("https://example.org/a?b=c&d=%20"));
    for (const char* address : {"", "file:///etc/passwd", "--help", "/bin/sh", "https://a b", "javascript:alert(1)"})
        EXPECT_FALSE(System::OpenLink(address)) << address;
    System::RecordLinks(nullptr);
    EXPECT_EQ(opened.size(), 1u);
}

TEST(System, SpeaksTheLanguageOfTheDevice)
{
    struct Case {
        const char *locale, *code, *name;
    };
    // "C" names no language, and English is expected for it. The country and encoding after the
    // language are dropped.
    for (const Case& c :
         {Case{"de_DE.UTF-8", "de", "German"}, Case{"C", "en", "English"}, Case{"pt_BR", "pt", "Portuguese"}}) {
        setenv("LANG", c.locale, 1);
        setenv("LANGUAGE", "", 1);
        System::SetLanguage("");
        EXPECT_EQ(System::LanguageCode(), c.code) << c.locale;
        EXPECT_EQ(System::LanguageName(), c.name);
    }
    // The environment belongs to the whole process, so later tests would see the last locale.
    unsetenv("LANG");
    System::SetLanguage("");
}

}  // namespace
}  // namespace engine
