/*
 * Passes sorting, fading and touch rules down the object tree. Both Enter methods change the
 * ViewContext they are handed, building on what the objects above left in it. TakesTouches and
 * IsInteractable answer for one object without such a walk, by climbing its parents, so a change
 * to the rules in Enter has to be made there too.
 */
#include "engine/interface/Canvas.h"

#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"

namespace engine {

namespace {
constexpr int kOverlayLayers = 1000;  // above every named layer
}

bool Canvas::TakesTouches(const SceneObject& object)
{
    // The nearest canvas that is off or that overrides decides; one that is merely on leaves it to
    // the next above.
    for (const SceneObject* parent = &object; parent; parent = parent->Parent()) {
        const auto* canvas = parent->Get<Canvas>();
        if (canvas && (!canvas->hitTesting || canvas->overrideHitTesting))
            return canvas->hitTesting;
    }
    return true;
}

bool Canvas::IsRoot() const
{
    return !Object().Parent() || !Object().Parent()->GetInParents<Canvas>(true);
}

void Canvas::Fit()
{
    if (space == Space::World || !IsRoot())
        return;
    const Camera* view = camera ? camera.Get() : Camera::Main();
    if (!view)
        return;
    const Rect seen = view->ViewRect();
    Object().SetLocalScale(kCanvasUnit);
    Object().SetPosition(Vector3(seen.Center(), Object().Position().z));
    Object().SetRotation(view->Object().Rotation());
    // Divided by the unit because the scale set above multiplies by it again.
    Object().MakeRect().SetSize(seen.Size() / kCanvasUnit);
}

void Canvas::Enter(ViewContext& context)
{
    const bool isRoot = !context.canvas;
    if (isRoot)
        Fit();
    if (isRoot || overrideSorting) {
        // An overlay root with sortingLayer 2 gets layer 1002.
        context.layer = sortingLayer + (isRoot && space == Space::Overlay ? kOverlayLayers : 0);
        context.order = sortingOrder;
        context.z = Object().Position().z;
    }
    context.canvas = this;
    context.open = hitTesting && (overrideHitTesting || context.open);
}

void CanvasGroup::Enter(ViewContext& context)
{
    if (ignoreParents) {
        context.alpha = 1;
        context.interactable = context.touchable = true;
    }
    context.alpha *= alpha;
    context.interactable = context.interactable && interactable;
    context.touchable = context.touchable && blocksTouches;
}

bool CanvasGroup::IsInteractable(const SceneObject& object)
{
    for (const SceneObject* parent = &object; parent; parent = parent->Parent())
        for (const auto& component : parent->Components()) {  // asked in each frame, so without a list of its own
            const auto* group = dynamic_cast<const CanvasGroup*>(component.get());
            if (!group || !group->IsActiveAndEnabled())
                continue;
            // Asked before ignoreParents, so a group that is off mutes its content even if it
            // ignores those above.
            if (!group->interactable)
                return false;
            if (group->ignoreParents)
                return true;
        }
    return true;
}

}  // namespace engine
