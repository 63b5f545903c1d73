/*
 * Adds sprite values to the palette object: flips are written at the start and, unless updates are
 * ignored, in each frame, but the vertex alpha only at the start.
 */
#include "look/renderers/PaletteTest.h"

#include "look/palette/Values.h"

namespace Tamsel {

void PaletteTest::OnStart()
{
    PaletteObject::OnStart();
    WriteFlip();
    if (target && std::abs(target->color.a - 1) > 1e-6f)
        SetFloat(Values::AlphaOverride, target->color.a);
    // The base start settles this value without writing it.
    SetFloat(Values::RendererLightOffset, ValueActive);
}

void PaletteTest::OnFrame(float seconds)
{
    PaletteObject::OnFrame(seconds);
    if (!ignoreUpdate)
        WriteFlip();
    SetFloat(Values::RendererLightOffset, ValueActive);
}

void PaletteTest::WriteFlip()
{
    if (target)
        target->OwnMaterial().SetVector(Values::Flip,
                                        {target->flipX ? -1.0f : 1.0f, target->flipY ? -1.0f : 1.0f, 1, 1});
}

}  // namespace Tamsel
