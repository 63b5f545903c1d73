/*
 * Picks the address of a picture by the component's lock state, loads it and puts it on an image.
 * Enabling the object or setting a component starts this again, and `address_` keeps the same
 * picture from being loaded twice in a row. It also tells a late load that it has been overtaken.
 */
#include "game/interface/UILoadImage.h"

#include "engine/draw/Sprite.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/interface/UILoadComponent.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

void UILoadImage::SetComponentID(const IComponentID* component)
{
    if (!component)
        return;
    componentID = component->ID();
    PreloadAssets();
}

Task<void> UILoadImage::PreloadAssets()
{
    if (!image)
        image = Object().Get<engine::Image>();
    // What is hidden is loaded once it is shown.
    if (!image || imageAssetKey.empty() || !Object().IsActive())
        co_return;
    std::string address = FormatString(imageAssetKey);
    const auto* component = Constants::FindOfType<IComponentID>(UILoadComponent::KeyOf(FormatString(componentID)));
    // A name without a component counts as unlocked and gets the normal picture.
    if (component && !Unlocks::IsUnlocked(component)) {
        if (lockedComponentImageKey.empty()) {
            image->SetEnabled(false);
            // Forgotten, so that the picture is applied again after an unlock and a load still
            // under way is dropped.
            address_.clear();
            co_return;
        }
        address = FormatString(lockedComponentImageKey);
    }
    if (address == address_)
        co_return;
    address_ = address;
    const SpritePtr sprite = co_await AssetManager::LoadAssetAsync<Sprite>(address);
    // Somebody may have asked for another one meanwhile, which then came first.
    if (!image || address != address_)
        co_return;
    image->sprite = sprite;
    image->SetEnabled(true);
    if (standsBelow && sprite) {
        engine::RectTransform& place = image->GetRect();
        image->SetNativeSize();
        place.SetAnchors({0.5f, 0});
        // If the drawn part begins at y = -12, the picture is placed at 12, which makes up for it.
        place.SetAnchoredPosition({0, -sprite->TrimmedBounds().y});
    }
}

}  // namespace Scrumble
