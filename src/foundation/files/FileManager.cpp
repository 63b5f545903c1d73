/*
 * Turns objects into JSON text and back, and hands the text to the platform. A save writes at
 * once, or queues a buffered object for UpdateBuffer(). When a load meets a file that is there but
 * can't be read, the object's state at that moment is kept under the full path; the next save
 * tries the file again, and is refused if that fails or merges both contents if it succeeds. The
 * queue and these states are static and have no lock, so the calls belong on one thread.
 */
#include "foundation/files/FileManager.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/json/Json.h"
#include "foundation/Game.h"
#include "foundation/files/SimpleBitShiftCrypto.h"
#include "foundation/files/UnsavedFiles.h"

namespace Tamsel {

using engine::Files;
using engine::Log;

namespace {

using Buffer = std::vector<FileManager::IFileSaveBuffered*>;

Buffer& Waiting()
{
    static Buffer files;
    return files;
}

std::string Write(FileManager::IFile& file)
{
    std::string text = engine::WriteJson(file);
    // IFile is a virtual base, from which static_cast can't go down; dynamic_cast also gives null
    // for a file that isn't scrambled.
    if (const auto* scrambled = dynamic_cast<FileManager::IFileEncrypted*>(&file))
        return SimpleBitShiftCrypto::Encrypt(text, scrambled->BitShift());
    return text;
}

/// Throws when the text can't be unscrambled; `error` says why it is no JSON.
engine::JsonValue Parse(FileManager::IFile& file, const std::string& text, std::string& error)
{
    const auto* scrambled = dynamic_cast<FileManager::IFileEncrypted*>(&file);
    return engine::ParseJson(scrambled ? SimpleBitShiftCrypto::Decrypt(text, scrambled->BitShift()) : text, &error);
}

// The check parses as a side effect: `json` holds the last text tried, which is the backup's when
// the file itself was refused. It can also hold a refused value, so it counts only when the result
// is Loaded.
LoadResult LoadJson(FileManager::IFile& file, const std::string& path, engine::JsonValue& json)
{
    const auto isWhole = [&](const std::string& text) {
        try {
            std::string error;
            json = Parse(file, text, error);
            return error.empty() && file.Accepts(json);
        } catch (const std::invalid_argument&) {  // not even scrambled
            return false;
        }
    };
    std::string text;
    return Game::Platform().Load(path, file.FileType(), text, isWhole);
}

/// Files that are there and couldn't be read, with what their objects held then.
std::map<std::string, engine::JsonValue>& Unread()
{
    static std::map<std::string, engine::JsonValue> files;
    return files;
}

LoadResult Load(FileManager::IFile& file, const std::string& path)
{
    try {
        engine::JsonValue json;
        const LoadResult result = LoadJson(file, path, json);
        const std::string fullPath = Game::Platform().FilePath(path, file.FileType());
        Unread().erase(fullPath);
        // Writing and parsing gives a copy that later changes to the object don't touch; CatchUp()
        // measures those changes against it.
        if (result.IsUnreadable())
            Unread()[fullPath] = engine::ParseJson(engine::WriteJson(file));
        if (result)
            engine::ReadJsonValue(json, file, path);
        return result;
    } catch (const std::exception& error) {
        Log::Error("FileManager: could not read " + path + ": " + error.what());
        return LoadResult::Damaged;
    }
}

/// False for a file that still can't be read.
bool MayBeReplaced(FileManager::IFile& file)
{
    const auto unread = Unread().find(FileManager::FilePath(file));
    if (unread == Unread().end())
        return true;
    engine::JsonValue saved;
    const LoadResult result = LoadJson(file, file.Path(), saved);
    // Missing or Damaged lets the save go on with what the object holds. Unreadable stops it, and
    // the entry stays for the next try.
    if (result.IsUnreadable()) {
        Log::Warning("FileManager: not saved, since the file that is there can't be read: " + file.Path());
        return false;
    }
    const engine::JsonValue before = std::move(unread->second);
    Unread().erase(unread);
    if (result)
        file.CatchUp(saved, before);
    return true;
}

}  // namespace

std::string FileManager::IFile::Path() const
{
    return Files::Join(Directory(), FullName());
}

bool FileManager::IFile::Accepts(const engine::JsonValue& json) const
{
    return json.IsObject();
}

// Merges three states: `saved` from the disk, `before` from the failed load, and the object now. A
// member that hasn't changed takes the saved value; a changed one wins, except that lists are
// joined. Before [1], saved [1, 2] and now [1, 3] give [1, 2, 3]; a number that was 0, is saved as
// 9 and is now 5 stays 5. An element removed since then comes back if the file has it.
void FileManager::IFile::CatchUp(const engine::JsonValue& saved, const engine::JsonValue& before)
{
    const auto text = [](const engine::JsonValue& value) { return engine::WriteJson(value); };
    const engine::JsonValue now = engine::ParseJson(engine::WriteJson(*this));
    engine::JsonValue changed = engine::JsonValue::Object();
    for (std::size_t i = 0; i < now.Size(); ++i) {
        const std::string& name = now.NameAt(i);
        if (text(now[i]) == text(before[name]))
            continue;
        engine::JsonValue& member = changed.Add(name, now[i].IsList() ? saved[name] : now[i]);
        if (!now[i].IsList())
            continue;
        if (!member.IsList())
            member = engine::JsonValue::List();
        for (const engine::JsonValue& element : now[i])
            if (std::none_of(member.begin(), member.end(), [&](const auto& old) { return text(old) == text(element); }))
                member.Add(element);
    }
    // The order matters: the file's values first, then the changes over them. `now` had to be
    // taken before this overwrites the object.
    engine::ReadJsonValue(saved, *this, Path());
    engine::ReadJsonValue(changed, *this, Path());
}

// Without this, UpdateBuffer() would follow a pointer to a dead object. Saving here would be too
// late: the derived part is gone, and Describe() no longer reaches it.
FileManager::IFileSaveBuffered::~IFileSaveBuffered()
{
    if (std::erase(Waiting(), this))
        Log::Warning("FileManager: a file was to be saved at the end of the frame and is gone");
}

void FileManager::Initialize()
{
    Waiting().clear();
    Unread().clear();
    UnsavedFiles::ForgetAll();
}

// For a buffered file, true means only that it was queued; a failure of the later write just
// reaches the log.
bool FileManager::SaveFile(IFile& file)
{
    auto* buffered = dynamic_cast<IFileSaveBuffered*>(&file);
    if (!buffered)
        return SaveInternal(file);
    Log::Info("<color=green>FileManager: Buffered Save requested: </color>" + file.Path());
    return QueueBufferedFile(*buffered);
}

bool FileManager::SaveInternal(IFile& file)
{
    try {
        // MayBeReplaced() has to come first, as CatchUp() may change the object that Write() then
        // turns into text.
        return MayBeReplaced(file) && Game::Platform().Save(file.Path(), Write(file), file.FileType(), file.Backup());
    } catch (const std::exception& error) {
        Log::Error(std::string("FileManager: could not save: ") + error.what());
        return false;
    }
}

bool FileManager::QueueBufferedFile(IFileSaveBuffered& file)
{
    if (std::find(Waiting().begin(), Waiting().end(), &file) != Waiting().end())
        return false;
    Waiting().push_back(&file);
    return true;
}

void FileManager::UpdateBuffer()
{
    // Taken one by one: a file that is saved or destroyed by the writing of another must not upset the walk.
    for (std::size_t left = Waiting().size(); left > 0 && !Waiting().empty(); --left) {
        IFileSaveBuffered& file = *Waiting().front();
        // Taken off before it is saved, so a request made during the save is queued again and not
        // refused as a duplicate.
        Waiting().erase(Waiting().begin());
        SaveInternal(file);
    }
}

bool FileManager::SaveString(const std::string& jsonData, const std::string& filename, const std::string& folder,
                             bool generateBackup, PathType type)
{
    return Game::Platform().Save(Files::Join(folder, filename), jsonData, type, generateBackup);
}

void FileManager::DeleteFile(IFile& file)
{
    GiveUp(file);
    Game::Platform().Delete(file.Path(), file.FileType());
}

void FileManager::GiveUp(IFile& file)
{
    if (!Unread().empty())
        Unread().erase(FilePath(file));
}

LoadResult FileManager::LoadFile(IFile& file)
{
    return Load(file, file.Path());
}

LoadResult FileManager::LoadFrom(IFile& file, const std::string& filename)
{
    return Load(file, filename);
}

// The object isn't filled, but on an atomic platform the files can change, as a good backup
// replaces a damaged file. Asking for both paths first keeps the error for a missing file out of
// the log.
LoadResult FileManager::Look(IFile& file)
{
    const std::string path = FilePath(file);
    if (!Game::Platform().PathExists(path) && !Game::Platform().PathExists(path + ".bak"))
        return LoadResult::Missing;
    engine::JsonValue json;
    return LoadJson(file, file.Path(), json);
}

std::string FileManager::ToJson(IFile& file)
{
    try {
        return Write(file);
    } catch (const std::exception& error) {
        Log::Exception(error, "FileManager.ToJson");
        return {};
    }
}

// Unlike LoadFile(), this throws std::invalid_argument for a bad text and doesn't ask Accepts().
// For an IFileEncrypted the text has to be scrambled.
bool FileManager::FromJson(IFile& file, const std::string& jsonData)
{
    std::string error;
    const engine::JsonValue json = Parse(file, jsonData, error);
    if (!error.empty())
        throw std::invalid_argument(error);
    return engine::ReadJsonValue(json, file, file.Path());
}

std::string FileManager::FilePath(IFile& file)
{
    return Game::Platform().FilePath(file.Path(), file.FileType());
}

std::vector<std::string> FileManager::GetFilenames(const std::string& folder, bool withExtension,
                                                   const std::string& filter)
{
    std::vector<std::string> names = Game::Platform().GetAllFiles(folder, filter, PathType::Persistent);
    for (std::string& name : names) {
        // Without a slash, find_last_of() gives npos, and npos + 1 is 0, so nothing is cut. Below,
        // a name without a dot keeps its size, and "score.json.bak" becomes "score.json".
        name.erase(0, name.find_last_of('/') + 1);
        if (!withExtension)
            name.resize(std::min(name.rfind('.'), name.size()));
    }
    return names;
}

}  // namespace Tamsel
