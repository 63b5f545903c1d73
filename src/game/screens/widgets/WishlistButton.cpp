/*
 * Sends a press on to the platform's store page; without a platform nothing happens.
 */
#include "game/screens/widgets/WishlistButton.h"

#include "game/common/Locator.h"
#include "game/common/ScrumblePlatform.h"

namespace Scrumble {

void WishlistButton::Select()
{
    if (IScrumblePlatform* platform = Instance().Platform())
        platform->OpenStorePage();
}

}  // namespace Scrumble
