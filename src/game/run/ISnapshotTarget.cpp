/*
 * Loading and saving share one Remember; the Memory handed to it decides in which direction the
 * values go.
 */
#include "game/run/ISnapshotTarget.h"

#include "game/catalogue/Memory.h"

namespace Scrumble {

void ISnapshotTarget::LoadFrom(const CardData& record)
{
    Memory memory = Memory::ReadFrom(record);
    Remember(memory);
}

void ISnapshotTarget::SaveTo(CardData& record)
{
    Memory memory = Memory::WriteTo(record);
    Remember(memory);
}

}  // namespace Scrumble
