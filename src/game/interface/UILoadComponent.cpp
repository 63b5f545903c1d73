/*
 * Turns a name into a component of the catalogue and raises the event for its lock state.
 * `PreloadAssets` does this when an id is set or the object is enabled, and stores what it finds
 * in `component`. `SetEntitySprite` reads that field, so it has nothing to show before a search
 * has succeeded.
 */
#include "game/interface/UILoadComponent.h"

#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/ICardComponent.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

void UILoadComponent::SetComponent(std::string id)
{
    componentID = std::move(id);
    PreloadAssets();
}

void UILoadComponent::SetComponentID(const IComponentID* id)
{
    if (id)
        SetComponent(id->ID());
}

std::string UILoadComponent::KeyOf(std::string name)
{
    std::erase(name, '_');
    return Tamsel::LowerCase(name);
}

Task<void> UILoadComponent::PreloadAssets()
{
    const std::string key = KeyOf(FormatString(componentID));
    const IComponentID* found = Constants::FindOfType<IComponentID>(key);
    if (!found)
        found = IUnlockable::TryGetUnlock(key);
    // A name that isn't found raises neither event and leaves the earlier `component` in place.
    if (!found)
        co_return;
    component = found;
    (Unlocks::IsUnlocked(component) ? onUnlocked : onLocked).Raise();
}

void UILoadComponent::SetEntitySprite(engine::Image& image, bool inYard)
{
    const auto* art = dynamic_cast<const ICardImageResource*>(component);
    if (!art)
        return;
    const std::string address = inYard ? art->Yard() : art->CardImage();
    asked_[&image] = address;
    AssetManager::LoadAssetAsync<Sprite>(
        address, this, [this, address, key = &image, image = Ref<engine::Image>(&image)](const SpritePtr& picture) {
            // Loads may finish out of order, so a picture is dropped when its image is gone or was
            // given another address since.
            if (!image || asked_[key] != address)
                return;
            image->sprite = picture;
            image->SetEnabled(bool(picture));
            if (picture)
                image->SetNativeSize();
        });
}

}  // namespace Scrumble
