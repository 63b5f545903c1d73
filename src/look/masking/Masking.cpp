/*
 * Sets the stencil values on the materials of pictures, so that some act as masks and others are
 * tested against them. The calls for masks, insides and outsides are fixed combinations of
 * comparison, number and operation, and all end in the overload for a single picture. Mask and
 * tested pictures need the same number, and the mask has to be drawn first.
 */
#include "look/masking/Masking.h"

#include "engine/view/Visual.h"

namespace Tamsel {

using engine::Visual;

void Masking::EnableMasking(Visual& renderer, StencilComparison comparison, int stencilReference,
                            StencilOperation operation)
{
    engine::Material& material = renderer.OwnMaterial();
    // The enum's position is what the shader gets, so the order of its names must not change.
    material.SetInt(StencilComp, int(comparison));
    if (stencilReference != None)
        material.SetInt(Stencil, stencilReference);
    // `None` only means "don't touch" and must not reach the shader as an operation.
    if (operation != StencilOperation::None)
        material.SetInt(StencilOp, int(operation));
}

void Masking::EnableMasking(Renderers renderers, StencilComparison comparison, int stencilReference,
                            StencilOperation operation)
{
    for (Visual* renderer : renderers)
        if (renderer)
            EnableMasking(*renderer, comparison, stencilReference, operation);
}

void Masking::EnableMasking(RendererOwners renderers, StencilComparison comparison, int stencilReference,
                            StencilOperation operation)
{
    // Both a missing owner and an owner without a picture are passed over.
    for (const IRenderer* owner : renderers)
        if (Visual* renderer = owner ? owner->Renderer() : nullptr)
            EnableMasking(*renderer, comparison, stencilReference, operation);
}

void Masking::DisableMasking(Visual& renderer)
{
    // The old number stays in the material, but `Always` passes whatever it is and `Keep` writes
    // nothing.
    EnableMasking(renderer, StencilComparison::Always, None, StencilOperation::Keep);
}

void Masking::DisableMasking(Renderers renderers)
{
    EnableMasking(renderers, StencilComparison::Always, None, StencilOperation::Keep);
}

void Masking::DisableMasking(RendererOwners renderers)
{
    EnableMasking(renderers, StencilComparison::Always, None, StencilOperation::Keep);
}

void Masking::SetAsMask(Renderers renderers, int stencilReference)
{
    EnableMasking(renderers, StencilComparison::Always, stencilReference, StencilOperation::Replace);
}

void Masking::ShowInsideMask(Visual& renderer, int stencilReference)
{
    // `Keep` leaves the mask's number standing, so further pictures can be tested against the same
    // mask.
    EnableMasking(renderer, StencilComparison::Equal, stencilReference, StencilOperation::Keep);
}

void Masking::ShowInsideMask(Renderers renderers, int stencilReference)
{
    EnableMasking(renderers, StencilComparison::Equal, stencilReference, StencilOperation::Keep);
}

void Masking::ShowOutsideMask(Renderers renderers, int stencilReference)
{
    EnableMasking(renderers, StencilComparison::NotEqual, stencilReference, StencilOperation::Keep);
}

}  // namespace Tamsel
