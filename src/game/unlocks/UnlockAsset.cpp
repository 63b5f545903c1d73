/*
 * Binds the fields of an unlock group to their JSON names, with both lists marked as replaced.
 */
#include "game/unlocks/UnlockAsset.h"

#include "engine/json/Fields.h"

namespace Scrumble {

void UnlockAsset::Describe(Fields& f)
{
    f("id", id)("unlockedIds", unlockedIds, Fields::Replace)("wheelColors", wheelColors, Fields::Replace)(
        "backgroundColor", backgroundColor)("localisedStringKey", localisedStringKey)("unlockBarkID", unlockBarkID);
}

}  // namespace Scrumble
