#pragma once

#include "engine/interface/Canvas.h"
#include "engine/objects/World.h"
#include "engine/view/Visual.h"

namespace engine {

/// Visits active objects in the order in which they are drawn: an object's own visuals change what it inherits, then it
/// is visited, then its children.
template <class Visit>
void WalkTree(const SceneObject& object, const ViewContext& inherited, const Visit& visit)
{
    if (!object.IsActive())
        return;
    const auto go = [&](const ViewContext& context) {
        visit(context, object);
        for (int i = 0; i < object.ChildCount(); ++i)
            WalkTree(object.Child(i), context, visit);
    };
    const Matrix4* correction = object.DrawCorrection();
    if (!correction && object.Visuals().empty()) {
        go(inherited);
        return;
    }
    ViewContext context = inherited;
    if (correction)
        context.correction = correction;
    for (Visual* visual : object.Visuals()) {
        if (visual->IsActiveAndEnabled())
            visual->Enter(context);
        else if (dynamic_cast<const Canvas*>(visual))
            return;  // nothing is seen of a canvas that is switched off
    }
    go(context);
}

template <class Visit>
void WalkScenes(const ViewContext& context, const Visit& visit)
{
    World& world = World::Current();
    for (const Scene* scene : {&world.ActiveScene(), &world.LastingScene()})
        for (const auto& root : scene->Roots())
            WalkTree(*root, context, visit);
}

}  // namespace engine
