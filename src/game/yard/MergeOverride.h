#pragma once

#include <string>
#include <vector>

namespace Scrumble {

/// What a body merges with besides its own size, or doesn't. Rules, traits and tags write it. What is added wins over
/// what is excluded.
struct MergeOverride {
    bool forceMerge = false;  ///< with whatever it touches
    std::vector<int> additionalValidSizes;
    std::vector<int> excludedSizes;
    std::vector<std::string> additionalTraits;  ///< keywords: it merges with whoever has one
    std::vector<std::string> excludedTraits;

    void Reset() { *this = {}; }
};

}  // namespace Scrumble
