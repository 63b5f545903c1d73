#include "game/interface/UILoadComponent.h"

#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

void UILoadComponent::SetComponent(std::string id)
{
    componentID = std::move(id);
    Find();
}

void UILoadComponent::SetComponentID(const IComponentID* component)
{
    if (component)
        SetComponent(component->ID());
}

void UILoadComponent::Find()
{
    std::string key = FormatString(componentID);
    std::erase(key, '_');
    key = Tamsel::LowerCase(key);
    const IComponentID* component = Constants::FindOfType<IComponentID>(key);
    if (!component)
        component = IUnlockable::TryGetUnlock(key);
    if (component)
        (Unlocks::IsUnlocked(component) ? onUnlocked : onLocked).Raise();
}

}  // namespace Scrumble
