/*
 * Works out a light, a swatch index and further shader values for each target in turn, at the
 * start and then whenever the timer allows. The modifiers receive this object as their argument
 * and can ask it for the index of the target being worked on. Results go to that target's own
 * properties and to the materials of all targets.
 */
#include "look/renderers/PaletteUpdater.h"

#include "engine/objects/SceneObject.h"
#include "engine/view/Visual.h"
#include "look/palette/Values.h"

namespace Tamsel {

using engine::Visual;

void PaletteUpdater::OnStart()
{
    if (Targets.empty())
        if (auto* own = Object().Get<Visual>())
            Targets.emplace_back(own);
    UpdatePaletteItem();
}

void PaletteUpdater::OnFrame(float)
{
    if (Values::OnTimerInterval(Values::UpdateRate))
        UpdatePaletteItem();
}

void PaletteUpdater::UpdatePaletteItem()
{
    // The counter is a member because Index() hands it to the modifiers; a local one would leave
    // them without the current target.
    for (index_ = 0; index_ < int(Targets.size()); ++index_) {
        Visual* target = Targets[std::size_t(index_)].Get();
        if (!target)
            continue;

        float light = 0;
        // Each modifier gets the result of the one before, so their order counts.
        for (const FloatMod& mod : LightValueModifiers)
            light = IModExtensions::GetValueWithArgs<float>(mod.get(), light, *this);
        SetFloat(Values::RendererLightOffset, light, *target);

        // With no swatch modifiers, -1 is what gets written.
        int swatch = -1;
        for (const IntMod& mod : SwatchIndexModifiers)
            swatch = IModExtensions::GetValueWithArgs<int>(mod.get(), swatch, *this);
        SetInt(Values::ForceIndex, swatch, *target);

        for (const auto& [id, modifier] : otherModifiers_)
            if (modifier)
                SetFloat(id, IModExtensions::GetValueWithArgs<float>(modifier.get(), 0, *this), *target);
    }
}

void PaletteUpdater::AddVariance(float variance)
{
    // Repeated calls add up as further modifiers, and each runs after those already in the list.
    LightValueModifiers.push_back(std::make_shared<FloatMods::Mods::OffsetValue>(variance));
}

void PaletteUpdater::AddShaderValueModifier(const std::string& valueID, FloatMod modifier)
{
    // The map holds one modifier for each property, so a second one for the same name replaces the
    // first.
    otherModifiers_[valueID] = std::move(modifier);
}

// The picture's own value counts when it is drawn. The materials all hold the last one, for those who read them.
void PaletteUpdater::SetFloat(engine::PropertyId id, float value, Visual& target)
{
    target.properties.SetFloat(id, value);
    for (const auto& any : Targets)
        if (any)
            any->OwnMaterial().SetFloat(id, value);
}

void PaletteUpdater::SetInt(engine::PropertyId id, int value, Visual& target)
{
    target.properties.SetInt(id, value);
    for (const auto& any : Targets)
        if (any)
            any->OwnMaterial().SetInt(id, value);
}

void PaletteUpdater::SetLevelLayer(int layer)
{
    for (const auto& target : Targets)
        if (target)
            target->Object().layer = layer;
}

}  // namespace Tamsel
