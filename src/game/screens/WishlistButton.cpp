/*
 * Opens the platform's store page when selected, and does nothing without a platform.
 */
#include "game/screens/WishlistButton.h"

#include "game/flow/Locator.h"
#include "game/flow/ScrumblePlatform.h"

namespace Scrumble {

void WishlistButton::Select()
{
    if (IScrumblePlatform* platform = Instance().Platform())
        platform->OpenStorePage();
}

}  // namespace Scrumble
