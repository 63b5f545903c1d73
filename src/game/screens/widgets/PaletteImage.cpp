/*
 * Colours an image from a theme entry and switches it between an active and a dimmed colour.
 * UpdateFromData brings in both colours, while Follow and SetDimmed decide which one holds. The
 * change is made by a number in the material, at once on the image, or gradually in OnStep,
 * depending on applyToMaterial and dimTime.
 */
#include "game/screens/widgets/PaletteImage.h"

#include "engine/draw/Material.h"
#include "engine/objects/SceneObject.h"
#include "foundation/helpers/ColorExtensions.h"
#include "game/common/GameEvents.h"
#include "game/screens/garden/EnvironmentData.h"

namespace Scrumble {

void PaletteImage::OnCreate()
{
    if (!image)
        image = Object().Get<engine::Image>();
    name_ = Object().Name();
    if (colorID.empty())
        colorID = name_;
    // After this, applyToMaterial implies an image; SetDimmed relies on that and does not check
    // again.
    applyToMaterial = applyToMaterial && image;
    applyToColor_ = dimTime == 0 && image;
}

void PaletteImage::OnStart()
{
    if (!ignoreHighlighting && UIHighlight::ActiveHighlight().Enabled())
        Follow(UIHighlight::ActiveHighlight());
    if (compareToHighlightEvents)
        GameEvents::AddListener(this, &PaletteImage::OnHighlight);
}

void PaletteImage::Follow(const UIHighlight::HighlightData& data)
{
    // Without compareToHighlightEvents no name is looked at, so an enabled highlight dims the
    // image even if it names it.
    const bool named = compareToHighlightEvents && (data.ContainsHighlight(colorID) || data.ContainsHighlight(name_) ||
                                                    data.ContainsHighlight(&Object()));
    SetDimmed(data.enabled && !named);
}

void PaletteImage::SetDimmed(bool dimmed)
{
    if (ignoreHighlighting)
        return;
    dimmed_ = dimmed;
    if (applyToMaterial)
        image->OwnMaterial().SetFloat("_Dimmed", dimmed ? 1 : 0);
    else if (applyToColor_ && image)
        image->color = dimmed ? dimmedColor_ : activeColor_;
}

void PaletteImage::UpdateFromData(EnvironmentData& data)
{
    // The theme may arrive before OnCreate has filled in the id.
    if (colorID.empty())
        colorID = Object().Name();
    if (applyToMaterial && image) {
        engine::Material& material = image->OwnMaterial();
        material.SetColor("_DimmedFill", data.GetDimmedColor(colorID));
        material.SetFloat("_Dimmed", dimmed_ ? 1 : 0);
        return;
    }
    activeColor_ = data.GetColor(colorID);
    dimmedColor_ = data.GetDimmedColor(colorID);
    // New theme colours show at once; dimTime only smooths the change between lit and dimmed.
    if (image)
        image->color = dimmed_ ? dimmedColor_ : activeColor_;
}

void PaletteImage::OnStep(float)
{
    if (applyToMaterial || !image)
        return;
    const Color target = dimmed_ ? dimmedColor_ : activeColor_;
    if (!Tamsel::ColorExtensions::EqualRGBA(image->color, target))
        image->color = Tamsel::ColorExtensions::SmoothDamp(image->color, target, colorVelocity_, dimTime);
}

}  // namespace Scrumble
