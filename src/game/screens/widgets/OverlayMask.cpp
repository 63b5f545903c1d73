/*
 * Dims visuals through the "_Dimmed" number of their material while an enabled highlight does not
 * name this mask. OnCreate prepares the material and takes the dimmed colour from the current
 * theme; OnStart then settles the id and begins to listen. Highlight data goes through Follow,
 * which sets both the dimming and whether the selectable can be used.
 */
#include "game/screens/widgets/OverlayMask.h"

#include "engine/draw/Material.h"
#include "engine/interface/Graphic.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/view/SpriteRenderer.h"
#include "game/common/GameEvents.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"

namespace Scrumble {

namespace {

/// What of an object is dimmed: a part of the interface, else a picture, else particles.
engine::Visual* VisualOf(const SceneObject& object)
{
    if (auto* graphic = object.Get<engine::Graphic>())
        return graphic;
    if (auto* sprite = object.Get<engine::SpriteRenderer>())
        return sprite;
    return object.Get<engine::ParticleSystem>();
}

}  // namespace

engine::Visual* OverlayMask::Target() const
{
    return VisualOf(Object());
}

void OverlayMask::OnCreate()
{
    CloneMaterial();
    if (activeMaterial) {
        if (engine::Visual* visual = Target())
            visual->sharedMaterial = activeMaterial;
        // The children share this one material, so a single change to it dims them all together
        // with the object itself.
        if (applyToChildComponents)
            for (engine::Visual* visual : Object().GetAllInChildren<engine::Visual>(true))
                if (dynamic_cast<engine::Graphic*>(visual) || dynamic_cast<engine::SpriteRenderer*>(visual) ||
                    dynamic_cast<engine::ParticleSystem*>(visual))
                    visual->sharedMaterial = activeMaterial;
    }
    if (const std::shared_ptr<EnvironmentData> theme = EnvironmentIndexVariable::CurrentTheme())
        SetColor(theme->GetDimmedColor(""));
}

void OverlayMask::CloneMaterial()
{
    // A material that is already there is kept, since visuals may be drawing with it.
    if (activeMaterial)
        return;
    // The sources are tried in order: overlayMaterial, then what the visual draws with, then a
    // blank material. The first two are copied, so dimming this object leaves other users of the
    // source as they were.
    if (overlayMaterial) {
        activeMaterial = std::make_shared<engine::Material>(*overlayMaterial);
        return;
    }
    const engine::Visual* visual = Target();
    if (visual && visual->sharedMaterial)
        activeMaterial = std::make_shared<engine::Material>(*visual->sharedMaterial);
    else if (visual || applyToChildComponents)
        activeMaterial = std::make_shared<engine::Material>();
}

void OverlayMask::OnStart()
{
    if (overlayID.empty())
        overlayID = Object().Name();
    GameEvents::AddListener(this, &OverlayMask::OnHighlight);
    // The listener hears only later events, so a highlight that is already on is applied here.
    if (UIHighlight::ActiveHighlight().Enabled())
        Follow(UIHighlight::ActiveHighlight());
}

void OverlayMask::Follow(const UIHighlight::HighlightData& data)
{
    // Without an enabled highlight everything is lit; otherwise one match by id, second name or
    // object is enough.
    const bool lit = !data.enabled || data.ContainsHighlight(overlayID) || data.ContainsHighlight(name) ||
                     data.ContainsHighlight(&Object());
    SetDimmed(!lit);
    if (selectable)
        selectable->SetInteractable(lit);
}

void OverlayMask::SetDimmed(bool dimmed)
{
    const float value = dimmed ? 1 : 0;
    if (activeMaterial)
        activeMaterial->SetFloat("_Dimmed", value);
    else if (engine::Visual* visual = Target())
        visual->OwnMaterial().SetFloat("_Dimmed", value);
}

void OverlayMask::SetColor(Color dimColor)
{
    if (activeMaterial)
        activeMaterial->SetColor("_DimmedFill", dimColor);
    else if (engine::Visual* visual = Target(); visual && !dynamic_cast<engine::ParticleSystem*>(visual))
        visual->OwnMaterial().SetColor("_DimmedFill", dimColor);
}

void OverlayMask::SetOverlayId(std::string id)
{
    overlayID = std::move(id);
    // The running highlight may name the new id but not the old one, so it is judged again.
    if (UIHighlight::ActiveHighlight().Enabled())
        Follow(UIHighlight::ActiveHighlight());
}

}  // namespace Scrumble
