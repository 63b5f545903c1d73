/*
 * Lets a renderer fill a format with the names of its object and parent, and passes a component id
 * to all renderers on one object.
 */
#include "game/interface/IUIComponentRenderer.h"

#include "engine/objects/SceneObject.h"
#include "game/common/Locator.h"

namespace Scrumble {

std::string IUIComponentRenderer::FormatString(std::string_view format) const
{
    const auto* component = dynamic_cast<const Component*>(this);
    // Without an object there are no names to offer.
    if (!component)
        return Instance().FormatString(format);
    const SceneObject* parent = component->Object().Parent();
    // An object without a parent gives an empty {1}.
    return Instance().FormatString(format, {component->Object().Name(), parent ? parent->Name() : std::string()});
}

void IUIComponentRenderer::SetComponentID(Component& behaviour, const IComponentID* componentID)
{
    for (IUIComponentRenderer* renderer : behaviour.Object().GetAll<IUIComponentRenderer>())
        renderer->SetComponentID(componentID);
}

}  // namespace Scrumble
