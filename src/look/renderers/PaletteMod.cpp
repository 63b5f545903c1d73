/*
 * Updates the shader values of one sprite, either on its own each frame or when a batcher asks for
 * it. Both ways lead through UpdatePaletteItem, which runs the base update and then the extra
 * modifiers. Every value set goes to the sprite's properties first and then to the base class.
 */
#include "look/renderers/PaletteMod.h"

#include "engine/base/Time.h"

namespace Tamsel {

void PaletteMod::OnStart()
{
    PaletteObject::OnStart();
    if (Variance != 0)
        AddVariance(Variance);
}

void PaletteMod::OnFrame(float)
{
    if (!batcher_)
        UpdatePaletteItem();
}

void PaletteMod::UpdatePaletteItem()
{
    if (!target)
        return;
    // A batcher passes no time, so the frame's delta is read here. The extra modifiers come after
    // the base update, so they win where both set the same value.
    PaletteObject::OnFrame(engine::Time::Delta());
    for (const auto& [id, modifier] : otherModifiers_)
        if (modifier)
            SetFloat(id, IModExtensions::GetValue<float>(modifier.get(), 0));
}

void PaletteMod::AddVariance(float variance)
{
    ValueMods.push_back(std::make_shared<FloatMods::Mods::OffsetValue>(variance));
}

void PaletteMod::AddShaderValueModifier(const std::string& valueID, FloatMod modifier)
{
    // An empty modifier stays in the map but is skipped, so the value is no longer driven.
    otherModifiers_[valueID] = std::move(modifier);
}

void PaletteMod::SetFloat(engine::PropertyId id, float value)
{
    if (target)
        target->properties.SetFloat(id, value);
    PaletteObject::SetFloat(id, value);
}

void PaletteMod::SetInt(engine::PropertyId id, int value)
{
    if (target)
        target->properties.SetInt(id, value);
    PaletteObject::SetInt(id, value);
}

void PaletteMod::SetLevelLayer(int layer)
{
    if (target)
        target->Object().layer = layer;
}

void PaletteMod::AddLevelOffsetter()
{
    if (auto* collector = Object().GetInParents<Float::IValueModConstructor>(true))
        collector->AddMod(NameComparer(Object().Name(), 0.2f));
}

}  // namespace Tamsel
