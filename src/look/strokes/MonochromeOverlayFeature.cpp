/*
 * Sets the material as the view's final pass when enabled, and clears that pass when disabled,
 * whoever set it.
 */
#include "look/strokes/MonochromeOverlayFeature.h"

#include "engine/view/View.h"

namespace Tamsel {

void MonochromeOverlayFeature::OnEnable()
{
    if (engine::View* view = engine::View::Current(); view && blitMaterial)
        view->SetFinalPass(blitMaterial);
}

void MonochromeOverlayFeature::OnDisable()
{
    if (engine::View* view = engine::View::Current())
        view->SetFinalPass(nullptr);
}

}  // namespace Tamsel
