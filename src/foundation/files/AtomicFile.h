#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "foundation/files/LoadResult.h"

namespace Tamsel {

/// Text files that are written whole or not at all, with the previous version beside them as ".bak".
class AtomicFile {
public:
    static bool SaveAtomic(const std::string& path, const std::string& content, bool generateBackup);

    /// Reads a file, or its backup when the file is missing, unreadable, blank or refused by `isWhole`. The backup then
    /// takes its place at once, and what stood there is kept as ".bad". Files that can't be read and have no readable
    /// backup are left alone.
    static LoadResult TryLoadJsonWithRecovery(const std::string& path, std::string& content,
                                              const std::function<bool(const std::string&)>& isWhole = {});

    /// Without the invisible characters that editors leave at the beginning.
    static std::string StripLeadingBOMAndZeroWidth(std::string_view text);
};

}  // namespace Tamsel
