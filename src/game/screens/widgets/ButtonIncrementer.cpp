/*
 * Steps an index by incrementBy within 0 to incrementMax, both included; past an end it stays or,
 * with Wrap, lands exactly on the other end: with a maximum of 3, 3 + 2 gives 0.
 */
#include "game/screens/widgets/ButtonIncrementer.h"

#include "game/catalogue/IndexVariable.h"

namespace Scrumble {

void ButtonIncrementer::DoIncrement()
{
    if (!toIncrement)
        return;
    int next = toIncrement->Value() + incrementBy;
    if (next < 0 || next > incrementMax) {
        if (!Wrap)
            return;
        next = next < 0 ? incrementMax : 0;
    }
    toIncrement->SetValue(next);
}

}  // namespace Scrumble
