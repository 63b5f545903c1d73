#include "foundation/files/AtomicFile.h"

#include <random>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace Tamsel {

using engine::Files;
using engine::Log;

namespace {

std::string FolderOf(const std::string& path)
{
    const std::size_t slash = path.find_last_of('/');
    return slash == std::string::npos ? "." : slash == 0 ? "/" : path.substr(0, slash);
}

std::string RandomFileName()
{
    static std::mt19937 random{std::random_device{}()};
    std::string name;
    for (int i = 0; i < 11; ++i) {
        if (i == 8)
            name += '.';
        name += "abcdefghijklmnopqrstuvwxyz0123456789"[random() % 36];
    }
    return name;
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
    return AtomicFile::StripLeadingBOMAndZeroWidth(text).find_first_not_of(" \t\r\n\v\f") == std::string::npos;
}

}  // namespace

bool AtomicFile::SaveAtomic(const std::string& path, const std::string& content, bool generateBackup)
{
    const std::string folder = FolderOf(path);
    const std::string temporary = Files::Join(folder, RandomFileName());
    const std::string backup = path + ".bak";
    try {
        Files::MakeFolder(folder);
        Files::WriteNew(temporary, "\xEF\xBB\xBF" + content);
    } catch (const std::exception& error) {
        Log::Error(std::string("SaveJsonAtomic: Failed to write temp file: ") + error.what());
        return false;
    }
    try {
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

bool AtomicFile::TryLoadJsonWithRecovery(const std::string& path, std::string& content,
                                         const std::function<bool(const std::string&)>& isWhole)
{
    const std::string backup = path + ".bak";
    const auto read = [&](const std::string& from, std::string& why) {
        try {
            content = Files::Read(from);
            if (IsBlank(content))
                why = "it is empty";
            else if (isWhole && !isWhole(StripLeadingBOMAndZeroWidth(content)))
                why = "it is damaged";
            else
                return true;
        } catch (const std::exception& error) {
            why = error.what();
        }
        return false;
    };

    const bool exists = Files::Exists(path);
    if (!exists && !Files::Exists(backup)) {
        content.clear();
        Log::Error("File or path does not exist! " + path);
        return false;
    }
    std::string why = "it is missing", whyNotBackup;
    if (!exists || !read(path, why)) {
        if (!read(backup, whyNotBackup)) {
            content.clear();
            Log::Error("TryLoadJsonWithRecovery: failed to read " + path + ": " + why +
                       "; nor its backup: " + whyNotBackup);
            return false;
        }
        Log::Warning("TryLoadJsonWithRecovery: read the backup of " + path + ", since " + why);
        // The next save makes a backup of what stands here, so the good text has to stand here before.
        if (exists)
            Try([&] { Files::Replace(path, path + ".bad"); });
        Try([&] { Files::Copy(backup, path); });
    }
    Log::Info("<color=green>FileManager: Loaded all data from: </color>" + path);
    return true;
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
