/*
 * Brings UTF-8 text into one canonical spelling in three passes over a list of code points. Each
 * letter is first taken apart into its base and accents, runs of accents are then sorted by
 * combining class, and at last the parts are joined again where a single sign exists. Joining
 * relies on the sorted order, because it compares each accent only with the last one that stayed
 * by itself.
 */
#include "engine/text/Compose.h"

#include <hb.h>

#include <algorithm>
#include <vector>

#include "engine/text/Utf8.h"

namespace engine {

namespace {

using Letters = std::vector<hb_codepoint_t>;

hb_unicode_funcs_t* Unicode()
{
    return hb_unicode_funcs_get_default();
}

int AccentClass(hb_codepoint_t letter)
{
    return int(hb_unicode_combining_class(Unicode(), letter));
}

// HarfBuzz undoes one step at a time, so the first part is taken apart again: U+1EA5 gives U+00E2
// and U+0301, then U+00E2 gives a and U+0302.
void TakeApart(hb_codepoint_t letter, Letters& letters)
{
    hb_codepoint_t first = 0, accent = 0;
    if (!hb_unicode_decompose(Unicode(), letter, &first, &accent)) {
        letters.push_back(letter);
        return;
    }
    TakeApart(first, letters);
    // Zero when a sign merely stands for another one, as U+212B does for U+00C5.
    if (accent)
        letters.push_back(accent);
}

/// Accents that don't touch each other may come in any order; here they have a fixed one.
void SortAccents(Letters& letters)
{
    for (auto at = letters.begin(); at != letters.end();) {
        const auto accents = std::find_if(at, letters.end(), [](auto letter) { return AccentClass(letter) != 0; });
        at = std::find_if(accents, letters.end(), [](auto letter) { return AccentClass(letter) == 0; });
        // Accents of one class do touch each other, so their order carries meaning and the sort
        // must be stable.
        std::stable_sort(accents, at, [](auto a, auto b) { return AccentClass(a) < AccentClass(b); });
    }
}

Letters PutTogether(const Letters& letters)
{
    Letters result;
    std::size_t base = 0;  // the letter that takes the accents
    int last = -1;         // class of the accent before that stayed by itself
    for (const hb_codepoint_t letter : letters) {
        const int accent = AccentClass(letter);
        hb_codepoint_t whole = 0;
        // An accent that stayed blocks later ones of the same or a lower class.
        const bool isFree = !result.empty() && (last < accent || last == -1);
        if (isFree && hb_unicode_compose(Unicode(), result[base], letter, &whole)) {
            result[base] = whole;
            continue;
        }
        if (accent == 0) {
            base = result.size();
            last = -1;
        } else {
            last = accent;
        }
        result.push_back(letter);
    }
    return result;
}

void Append(std::string& text, hb_codepoint_t letter)
{
    const auto add = [&](unsigned value) { text += char(value); };
    if (letter < 0x80) {
        add(letter);
    } else if (letter < 0x800) {
        add(0xC0 | letter >> 6);
        add(0x80 | (letter & 0x3F));
    } else if (letter < 0x10000) {
        add(0xE0 | letter >> 12);
        add(0x80 | (letter >> 6 & 0x3F));
        add(0x80 | (letter & 0x3F));
    } else {
        add(0xF0 | letter >> 18);
        add(0x80 | (letter >> 12 & 0x3F));
        add(0x80 | (letter >> 6 & 0x3F));
        add(0x80 | (letter & 0x3F));
    }
}

}  // namespace

std::string Compose(std::string_view text)
{
    Letters letters;
    for (std::size_t at = 0; at < text.size();)
        TakeApart(NextLetter(text, at), letters);
    SortAccents(letters);
    std::string result;
    for (const hb_codepoint_t letter : PutTogether(letters))
        Append(result, letter);
    return result;
}

}  // namespace engine
