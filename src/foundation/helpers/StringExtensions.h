#pragma once

#include <string>
#include <string_view>

namespace Tamsel {

class StringExtensions {
public:
    /// With one separator, unless one of the two is empty.
    static std::string AppendDirectory(std::string_view path, std::string_view directory);
    static bool EqualsOrContains(std::string_view main, std::string_view other)
    {
        return main.find(other) != std::string_view::npos;
    }

    /// English: "box" becomes "boxes", "city" "cities". One thing keeps its word.
    static std::string Pluralize(const std::string& word, int count, std::string_view explicitPlural = {});
    static bool IsConsonant(char c);
    /// Replaces every match, whatever its case, and gives the replacement the case of the input.
    static std::string RegexReplacePreserveCase(const std::string& input, const std::string& pattern,
                                                const std::string& replacementLower);

    /// For small displays: 9999, 15K, 1.5M, 2B; in some languages 1,5M.
    static std::string ToCompactString(int value);
    /// 1,234,567 or 1 234 567
    static std::string ToGroupedString(int value, bool useCommas);
};

}  // namespace Tamsel
