/*
 * Puts the sample colour on the sprite when enabled, then lets any other tint fade back to it.
 */
#include "look/renderers/PaletteSprite.h"

#include "look/palette/Values.h"

namespace Tamsel {

void PaletteSprite::OnEnable()
{
    SetFloat(Values::UseVertexColours, 1);
    if (target)
        target->color = sampleColor;
}

void PaletteSprite::OnFrame(float seconds)
{
    constexpr float kReturn = 0.5f;  // of the way back, per second
    PaletteObject::OnFrame(seconds);
    // A frame of 0.02 seconds closes 1% of the remaining gap.
    if (target)
        target->color = engine::Lerp(target->color, sampleColor, engine::Clamp01(seconds * kReturn));
}

}  // namespace Tamsel
