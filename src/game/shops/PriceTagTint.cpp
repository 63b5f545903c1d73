/*
 * Reads the shared price on each frame and tints the picture to match; a negative price leaves the
 * last colour.
 */
#include "game/shops/PriceTagTint.h"

#include "game/common/Settings.h"
#include "game/common/SharedVariables.h"

namespace Scrumble {

void PriceTagTint::OnFrame(float)
{
    const int price = SharedVariables::Int(ExternalPrice);
    if (PriceSpriteRenderer && price >= 0 && Settings::Instance())
        PriceSpriteRenderer->color = Settings::Instance()->GetPriceColor(price);
}

}  // namespace Scrumble
