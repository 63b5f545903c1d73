#pragma once

#include <string>
#include <vector>

#include "foundation/files/Platform.h"

namespace engine {
class Fields;
class JsonValue;
}  // namespace engine

namespace Tamsel {

/// Writes objects as JSON and fills them from it. What fails is logged and answers false.
class FileManager {
public:
    /// An object that knows its own file:
    ///
    ///     class Score : public FileManager::IFile {
    ///         std::string Filename() const override { return "score"; }
    ///         void Describe(engine::Fields& f) override { f("best", best); }
    class IFile {
    public:
        virtual ~IFile() = default;

        virtual std::string Filename() const = 0;  ///< without extension; a full path stands alone
        virtual std::string Extension() const { return ".json"; }
        virtual std::string Directory() const { return ""; }
        virtual bool Backup() const { return true; }
        virtual std::string FullName() const { return Filename() + Extension(); }
        virtual std::string Path() const;
        virtual PathType FileType() const { return PathType::Persistent; }

        /// The members in the file, as told at `engine::Fields`.
        virtual void Describe(engine::Fields& f) = 0;
        /// Whether this can be such a file. One that is refused gives way to its backup.
        virtual bool Accepts(const engine::JsonValue& json) const;
        /// The file can be read after all, before something is saved over it. Takes over what it holds, and keeps what
        /// has changed since `before`, when it couldn't be read: lists (read with `Fields::Replace`) are joined.
        virtual void CatchUp(const engine::JsonValue& saved, const engine::JsonValue& before);
    };

    /// Scrambled, so that the file can't be read at a glance. No protection.
    class IFileEncrypted : public virtual IFile {
    public:
        virtual int BitShift() const { return 3; }
    };

    /// Written once at the end of the frame, however often it is saved.
    class IFileSaveBuffered : public virtual IFile {
    public:
        ~IFileSaveBuffered() override;  ///< what it still had to save is lost, and logged
    };

    /// Nothing is saved over a file that couldn't be read, before it has been read after all.
    static bool SaveFile(IFile& file);
    static bool SaveInternal(IFile& file);
    /// False when it was waiting already.
    static bool QueueBufferedFile(IFileSaveBuffered& file);
    /// To be called once in every frame.
    static void UpdateBuffer();
    static bool SaveString(const std::string& jsonData, const std::string& filename, const std::string& folder,
                           bool generateBackup, PathType type);
    static void DeleteFile(IFile& file);
    /// The player begins anew: the file may be replaced, though nobody could read it.
    static void GiveUp(IFile& file);

    /// Fills the object. Nothing is changed when it can't be loaded.
    static LoadResult LoadFile(IFile& file);
    /// From another file of the same folder.
    static LoadResult LoadFrom(IFile& file, const std::string& filename);
    /// Whether it would be loaded. A missing file is nothing to complain about here.
    static LoadResult Look(IFile& file);

    static std::string ToJson(IFile& file);
    static bool FromJson(IFile& file, const std::string& jsonData);
    static std::string FilePath(IFile& file);
    static std::vector<std::string> GetFilenames(const std::string& folder, bool withExtension,
                                                 const std::string& filter);

    /// Forgets what waits to be written; for the time between two tests.
    static void Initialize();
};

}  // namespace Tamsel
