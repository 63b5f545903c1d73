/*
 * Keeps one shared atlas of tooltip pictures and looks up sprites in it by name.
 * PreloadTooltipAtlas has to find the atlas loaded before GetSprite can return a picture.
 */
#include "game/catalogue/Tooltips.h"

#include "engine/assets/Asset.h"
#include "game/catalogue/AssetManager.h"

namespace Scrumble {

namespace {

// Returns a reference to the one static pointer, made at the first call, so that callers can also
// replace it.
std::shared_ptr<engine::SpriteAtlas>& Atlas()
{
    static std::shared_ptr<engine::SpriteAtlas> atlas;
    return atlas;
}

}  // namespace

Tooltips::BasicTooltip::BasicTooltip(std::string id, std::string title, std::string description, float tooltipWidth)
    : id_(std::move(id)), title_(std::move(title)), description_(std::move(description)), tooltipWidth_(tooltipWidth)
{
}

void Tooltips::Initialize()
{
    Atlas() = nullptr;
}

void Tooltips::PreloadTooltipAtlas()
{
    // If the atlas isn't loaded, the one already held is kept.
    if (auto atlas = AssetManager::TryGetLoadedAsset<engine::SpriteAtlas>(TooltipAtlasID))
        Atlas() = std::move(atlas);
}

SpritePtr Tooltips::GetSprite(std::string_view id)
{
    return Atlas() ? Atlas()->Find(id) : nullptr;
}

const std::shared_ptr<engine::SpriteAtlas>& Tooltips::TooltipAtlas()
{
    return Atlas();
}

}  // namespace Scrumble
