#pragma once

namespace Tamsel {

/// What became of loading a file; as a condition it says whether it was loaded.
class LoadResult {
public:
    enum Kind {
        Loaded,
        Missing,
        Damaged,    ///< read, and refused
        Unreadable  ///< it is there, but the disk or its rights keep it; perhaps only for now
    };

    LoadResult(Kind kind) : kind(kind) {}
    explicit operator bool() const { return kind == Loaded; }
    bool IsUnreadable() const { return kind == Unreadable; }

    Kind kind;
};

}  // namespace Tamsel
