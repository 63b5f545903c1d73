#include "game/shops/Shops.h"

#include "engine/assets/Assets.h"

namespace Scrumble {

void RegisterShops()
{
    using engine::Assets;
}

}  // namespace Scrumble
