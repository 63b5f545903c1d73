/*
 * Runs a light value through the modifiers in turn and eases the shown value towards the result.
 * The start settles it at once; later frames recompute and write it when the timer allows. Both
 * setters do nothing without a target renderer.
 */
#include "look/renderers/PaletteObject.h"

#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/view/Visual.h"
#include "look/palette/Values.h"

namespace Tamsel {

void PaletteObjectBase::OnStart()
{
    UpdateValueTarget();
    // The update above may have gone only part of the way.
    ValueActive = ValueTarget;
    Variance = engine::Sparkle::RandomFloat(-varianceRange / 2, varianceRange / 2);
    SetInt(Values::IgnoreIndex, ignorePaletteColor);
}

void PaletteObjectBase::OnFrame(float)
{
    if (ignoreUpdate || !Values::OnTimerInterval(Values::UpdateRate))
        return;
    UpdateValueTarget();
    SetFloat(Values::RendererLightOffset, ValueActive);
}

void PaletteObjectBase::SetFloat(engine::PropertyId id, float value)
{
    if (engine::Visual* renderer = TargetRenderer())
        renderer->OwnMaterial().SetFloat(id, value);
}

void PaletteObjectBase::SetInt(engine::PropertyId id, int value)
{
    if (engine::Visual* renderer = TargetRenderer())
        renderer->OwnMaterial().SetInt(id, value);
}

void PaletteObjectBase::UpdateValueTarget()
{
    constexpr float kEasing = 15;  // of the gap, per second
    ValueTarget = 0;
    for (const FloatMod& mod : ValueMods)
        if (mod)
            ValueTarget = IModExtensions::GetValue<float>(mod.get(), ValueTarget, *this);
    // The clamp prevents overshooting: a delta of 0.1 gives 1.5, which is cut to 1.
    ValueActive += (ValueTarget - ValueActive) * engine::Clamp01(engine::Time::Delta() * kEasing);
}

}  // namespace Tamsel
