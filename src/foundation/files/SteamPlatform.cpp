/*
 * Opens the store page at `storeAddress` plus the application's number, if there is an address.
 */
#include "foundation/files/SteamPlatform.h"

#include "engine/base/System.h"

namespace Tamsel {

bool SteamPlatform::OpenStorePage()
{
    return !storeAddress.empty() && engine::System::OpenLink(storeAddress + std::to_string(appId_));
}

}  // namespace Tamsel
