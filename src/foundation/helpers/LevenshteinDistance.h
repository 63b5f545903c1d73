#pragma once

#include <limits>
#include <span>
#include <string>
#include <string_view>

namespace Tamsel {

/// How many letters have to be put in, taken out or changed to make one text of another.
class LevenshteinDistance {
public:
    static int Compute(std::string_view s, std::string_view t);
    /// Finds the nearest text, the first of several; -1 when there is none. Answers whether it is near enough.
    static bool Compute(std::string_view target, std::span<const std::string> comparisons, int& compareIndex,
                        int maxDistance = std::numeric_limits<int>::max());
};

}  // namespace Tamsel
