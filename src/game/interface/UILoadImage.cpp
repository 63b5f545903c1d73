#include "game/interface/UILoadImage.h"

#include "engine/draw/Sprite.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "game/catalogue/AssetManager.h"
#include "game/common/Locator.h"

namespace Scrumble {

Task<void> UILoadImage::PreloadAssets()
{
    if (!image)
        image = Object().Get<engine::Image>();
    // What is hidden is loaded once it is shown.
    if (!image || image->sprite || imageAssetKey.empty() || !Object().IsActive())
        co_return;
    const SceneObject* parent = Object().Parent();
    std::string address =
        Instance().FormatString(imageAssetKey, {Object().Name(), parent ? parent->Name() : std::string()});
    const auto loading = AssetManager::LoadAssetAsync<Sprite>(std::move(address));
    const SpritePtr sprite = co_await loading;
    if (!image)
        co_return;
    image->sprite = sprite;
    image->SetEnabled(true);
    if (standsBelow && sprite) {
        engine::RectTransform& place = image->GetRect();
        image->SetNativeSize();
        place.SetAnchors({0.5f, 0});
        place.SetAnchoredPosition({0, -sprite->TrimmedBounds().y});
    }
}

}  // namespace Scrumble
