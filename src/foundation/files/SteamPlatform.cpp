#include "foundation/files/SteamPlatform.h"

#include "engine/base/System.h"

namespace Tamsel {

bool SteamPlatform::OpenStorePage()
{
    return engine::System::OpenLink("" + std::to_string(appId_));
}

}  // namespace Tamsel
