/*
 * Counts the single-letter edits between two texts and picks the nearest of several candidates.
 * Texts are decoded from UTF-8 first, so a letter of several bytes is one edit. A single row of
 * distances is enough, rewritten for each letter of the first text.
 */
#include "foundation/helpers/LevenshteinDistance.h"

#include <algorithm>
#include <numeric>
#include <vector>

#include "engine/text/Utf8.h"

namespace Tamsel {

namespace {

std::u32string Letters(std::string_view text)
{
    std::u32string letters;
    for (std::size_t at = 0; at < text.size();)
        letters += engine::NextLetter(text, at);
    return letters;
}

}  // namespace

int LevenshteinDistance::Compute(std::string_view s, std::string_view t)
{
    const std::u32string a = Letters(s), b = Letters(t);
    std::vector<int> row(b.size() + 1);  // distances of the beginnings of b to the part of a seen so far
    // From an empty beginning of a, j letters must be put in to reach j letters of b.
    std::iota(row.begin(), row.end(), 0);
    for (std::size_t i = 1; i <= a.size(); ++i) {
        // Keeps the old upper left value, which the row is about to overwrite.
        int diagonal = row[0]++;
        for (std::size_t j = 1; j <= b.size(); ++j) {
            const int changed = diagonal + (a[i - 1] != b[j - 1]);
            diagonal = row[j];
            row[j] = std::min({row[j] + 1, row[j - 1] + 1, changed});
        }
    }
    return row.back();
}

bool LevenshteinDistance::Compute(std::string_view target, std::span<const std::string> comparisons, int& compareIndex,
                                  int maxDistance)
{
    compareIndex = -1;
    int best = std::numeric_limits<int>::max();
    for (std::size_t i = 0; i < comparisons.size(); ++i) {
        if (const int distance = Compute(target, comparisons[i]); distance < best) {
            best = distance;
            compareIndex = static_cast<int>(i);
        }
    }
    // The index is set even when the nearest is too far away.
    return best <= maxDistance;
}

}  // namespace Tamsel
