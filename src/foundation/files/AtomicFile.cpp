/*
 * Saves a text by writing it to a temporary file in the target's folder and moving that over the
 * target, after the old file has moved to the backup's name if one is wanted. Loading tries the
 * file and then the backup, and copies the backup into place when only that one passes. A text
 * passes when it isn't blank and the caller's check accepts it. Both halves use the same ".bak"
 * name, so a run that ends between the two moves is mended by the next load.
 */
#include "foundation/files/AtomicFile.h"

#include <cerrno>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace Tamsel {

using engine::Files;
using engine::Log;

namespace {

// "a/b.json" gives "a", "b.json" gives "." and "/b.json" gives "/", since cutting at position 0
// would leave an empty name.
std::string FolderOf(const std::string& path)
{
    const std::size_t slash = path.find_last_of('/');
    return slash == std::string::npos ? "." : slash == 0 ? "/" : path.substr(0, slash);
}

template <class Act>
bool Try(Act act)
{
    try {
        act();
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

bool IsBlank(const std::string& text)
{
    // SaveAtomic() puts a mark of three bytes before the text, so even an empty one has to be
    // stripped before it shows as blank.
    return AtomicFile::StripLeadingBOMAndZeroWidth(text).find_first_not_of(" \t\r\n\v\f") == std::string::npos;
}

}  // namespace

bool AtomicFile::SaveAtomic(const std::string& path, const std::string& content, bool generateBackup)
{
    const std::string folder = FolderOf(path);
    const std::string temporary = Files::TemporaryName(folder);
    const std::string backup = path + ".bak";
    try {
        Files::MakeFolder(folder);
        Files::WriteNew(temporary, "\xEF\xBB\xBF" + content);
    } catch (const std::exception& error) {
        Log::Error(std::string("SaveJsonAtomic: Failed to write temp file: ") + error.what());
        return false;
    }
    try {
        // Between these two moves nothing stands at `path`; if the second one fails, the handler
        // below moves the backup back.
        if (generateBackup && Files::Exists(path))
            Files::Replace(path, backup);
        Files::Replace(temporary, path);
    } catch (const std::exception& error) {
        Log::Error(std::string("SaveJsonAtomic: Failed to replace target file: ") + error.what());
        if (generateBackup && !Files::Exists(path) && Files::Exists(backup))
            Try([&] { Files::Replace(backup, path); });
        Try([&] { Files::Delete(temporary); });
        return false;
    }
    Log::Info("<color=green>FileManager: Saved data to: </color>" + path);
    return true;
}

LoadResult AtomicFile::TryLoadJsonWithRecovery(const std::string& path, std::string& content,
                                               const std::function<bool(const std::string&)>& isWhole)
{
    const std::string backup = path + ".bak";
    const auto read = [&](const std::string& from, std::string& why) -> LoadResult {
        try {
            content = Files::Read(from);
        } catch (const engine::FileError& error) {
            why = error.what();
            // ENOTDIR means that a part of the path before the name is no folder, so the file
            // can't be there either.
            return error.code == ENOENT || error.code == ENOTDIR ? LoadResult::Missing : LoadResult::Unreadable;
        }
        if (IsBlank(content))
            why = "it is empty";
        else if (isWhole && !isWhole(StripLeadingBOMAndZeroWidth(content)))
            why = "it is damaged";
        else
            return LoadResult::Loaded;
        return LoadResult::Damaged;
    };

    std::string why, whyNotBackup;
    LoadResult file = read(path, why);
    if (file.IsUnreadable())
        file = read(path, why);  // a disk may fail for a moment
    if (!file) {
        // This read overwrites `content` and runs `isWhole` again, so whatever the check stores on
        // the way now comes from the backup.
        const LoadResult spare = read(backup, whyNotBackup);
        if (!spare) {
            content.clear();
            if (file.kind == LoadResult::Missing && spare.kind == LoadResult::Missing) {
                Log::Error("File or path does not exist! " + path);
                return file;
            }
            Log::Error("TryLoadJsonWithRecovery: failed to read " + path + ": " + why +
                       "; nor its backup: " + whyNotBackup);
            if (file.IsUnreadable() || spare.IsUnreadable())
                return LoadResult::Unreadable;
        }
        if (file.kind != LoadResult::Missing)
            Try([&] { Files::Replace(path, path + ".bad"); });
        // Neither text is good, and at least one was read and refused: a missing file with a
        // damaged backup ends here too, as Damaged.
        if (!spare)
            return LoadResult::Damaged;
        Log::Warning("TryLoadJsonWithRecovery: read the backup of " + path + ", since " + why);
        // The next save makes a backup of what stands here, so the good text has to stand here before.
        Try([&] { Files::Copy(backup, path); });
    }
    Log::Info("<color=green>FileManager: Loaded all data from: </color>" + path);
    return LoadResult::Loaded;
}

std::string AtomicFile::StripLeadingBOMAndZeroWidth(std::string_view text)
{
    // U+FEFF and U+200B to U+200F
    while (text.starts_with("\xEF\xBB\xBF") ||
           (text.starts_with("\xE2\x80") && text.size() > 2 && text[2] >= '\x8B' && text[2] <= '\x8F'))
        text.remove_prefix(3);
    return std::string(text);
}

}  // namespace Tamsel
