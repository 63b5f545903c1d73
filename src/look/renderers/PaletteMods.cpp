/*
 * Looks up a swatch index by name in the published settings; if that fails, it logs an error and
 * keeps the current index.
 */
#include "look/renderers/PaletteMods.h"

#include "engine/base/Log.h"
#include "foundation/StyleSettings.h"

namespace Tamsel {

int PaletteMods::GetSwatchFromID::CalculateValue(int current)
{
    int index = -1;
    if (Data::styleSettings && Data::styleSettings->TryGetSwatchIndex(ID, index))
        return index;
    engine::Log::Error("GetSwatchFromID - Could not find swatch index for " + ID);
    return current;
}

}  // namespace Tamsel
