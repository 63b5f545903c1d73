#pragma once

#include <cstddef>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A file could not be read, written, moved or deleted. The text says which and why.
class FileError : public std::runtime_error {
public:
    FileError(const std::string& text, int code) : std::runtime_error(text), code(code) {}
    int code;  ///< errno
};

/// The calls to the operating system that `Files` is made of. A test puts its own in between to let any of them fail.
/// Each answers 0 or more when it worked, else the errno as a negative number.
class FileSystem {
public:
    enum class Mode { Read, New };  ///< `New` fails when there is a file of this name
    struct Status {
        bool folder = false;
        std::size_t size = 0;
    };

    virtual ~FileSystem() = default;
    virtual int Open(const std::string& path, Mode mode);              ///< gives the number of the open file
    virtual long Read(int file, void* into, std::size_t size);         ///< 0 at the end
    virtual long Write(int file, const void* from, std::size_t size);  ///< may write less than asked
    virtual int Sync(int file);                                        ///< waits until the disk has it
    virtual int Close(int file);
    virtual int Rename(const std::string& from, const std::string& to);  ///< replaces `to` in one go
    virtual int Remove(const std::string& path);
    virtual int MakeFolder(const std::string& path);
    virtual int SyncFolder(const std::string& path);  ///< makes names given and taken in it last
    virtual int GetStatus(const std::string& path, Status& status);
    virtual int List(const std::string& folder, std::vector<std::string>& names);
};

/// Files and folders. Whatever fails throws a `FileError`, except for the questions.
class Files {
public:
    static std::string Read(const std::string& path);
    /// Creates a file that isn't there yet and returns once the disk has it. Leaves nothing behind when it fails.
    static void WriteNew(const std::string& path, std::string_view content);
    /// Moves a file to a name that may be taken; at every moment that name has the old or the new content.
    static void Replace(const std::string& from, const std::string& to);
    /// Like `Replace`, but `from` stays.
    static void Copy(const std::string& from, const std::string& to);
    static void Delete(const std::string& path);      ///< a missing file is fine
    static void MakeFolder(const std::string& path);  ///< with the folders around it; one that exists is fine

    static bool Exists(const std::string& path);  ///< a file or a folder; also true when that can't be told
    static bool IsFolder(const std::string& path);
    /// Full paths of the files in a folder that match a pattern with `*` and `?`, in the order of their names. Nothing
    /// for a folder that isn't there.
    static std::vector<std::string> List(const std::string& folder, std::string_view pattern = "*");

    /// Keeps a folder for this program until it ends, however that happens. False while another one has it; a disk that
    /// knows no such thing says nothing against it.
    static bool Occupy(const std::string& folder);

    /// A name for a file that is only there for a moment. Those that a killed program left behind are known by it.
    static std::string TemporaryName(std::string_view folder);
    static void DeleteTemporary(const std::string& folder);

    /// One separator between the two; a second part that is a full path stands alone.
    static std::string Join(std::string_view first, std::string_view second);

    /// Where the game keeps what it saves. It may turn out not to be writable.
    static std::string PersistentFolder();
    /// For tests and the driver; an empty path brings the usual folder back.
    static void SetPersistentFolder(std::string path);
    /// The pictures, sounds and data that came with the game. Empty when they can't be found.
    static std::string ShippedFolder();

    /// Null brings the real one back.
    static void UseSystem(std::shared_ptr<FileSystem> system);
};

}  // namespace engine
