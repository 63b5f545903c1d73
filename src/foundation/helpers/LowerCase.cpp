/*
 * Makes A to Z small in a copy; other bytes, those of UTF-8 letters included, stay.
 */
#include "foundation/helpers/LowerCase.h"

namespace Tamsel {

std::string LowerCase(std::string_view text)
{
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z')
            letter = static_cast<char>(letter - 'A' + 'a');
    return lower;
}

}  // namespace Tamsel
