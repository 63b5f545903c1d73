/*
 * Draws one tag from separate images and keeps it in step with what the player has unlocked. A
 * loader or SetComponentID picks one of two SetTag overloads; both fetch the shape and then the
 * icon through Load. The overload for a DogTag also remembers the tag and the state it was drawn
 * in, which Refresh and OnPointerEnter rely on. The one for card data clears the tag, so those two
 * then do nothing.
 */
#include "game/screens/glossary/UITagObject.h"

#include "engine/objects/SceneObject.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardComponentData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTags.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"
#include "game/interface/UIShowTooltip.h"
#include "game/run/Player.h"
#include "game/screens/widgets/UIPunchOnHover.h"
#include "game/tags/DogTag.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

void UITagObject::OnEnable()
{
    if (loadOnEnable)
        loadOnEnable->LoadTo(*this);
}

// With hideLockedItems off, every tag counts as unlocked. Without a tag the answer is false, even
// while card data is shown.
bool UITagObject::IsUnlocked() const
{
    return tag_ && (!hideLockedItems || tag_->IsUnlocked());
}

Task<void> UITagObject::SetTag(Ref<DogTag> tag)
{
    // Null only clears the tag and leaves the pictures alone; SetComponentID is what hides the
    // object.
    tag_ = tag;
    if (!tag)
        co_return;
    const bool unlocked = shownUnlocked_ = IsUnlocked();
    if (auto* punch = Object().Get<UIPunchOnHover>())
        punch->SetEnabled(unlocked);
    if (auto* tooltip = Object().Get<UIShowTooltip>())
        tooltip->SetTooltipID(unlocked ? tag->ID() : "");
    if (color)
        color->color = Constants::RarityToColour(tag->Rarity());
    if (newOverlay)
        newOverlay->SetEnabled(unlocked && !Unlocks::IsSeen(*tag));

    using namespace Constants::Tags;
    const std::string outline = unlocked ? RarityShapeAddress(tag->Rarity()) : RarityShapeAddressLocked(tag->Rarity());
    const std::string picture = tag->SpriteAddress();
    co_await Load(shape, outline, "tag_shape_common");
    // A locked tile stops after this, so one that showed another tag before doesn't keep that
    // tag's icon.
    if (icon)
        icon->SetEnabled(false);
    if (!unlocked)
        co_return;
    co_await Load(icon, picture, "tag_icon_backup");
}

Task<void> UITagObject::SetTag(const CardComponentData* data)
{
    tag_ = nullptr;
    if (!data)
        co_return;
    if (auto* tooltip = Object().Get<UIShowTooltip>())
        tooltip->SetTooltipID(data->ID());
    // Read before the first wait, so that data isn't needed after it.
    const std::string picture = data->SpriteAddress();
    co_await Load(shape, Constants::Tags::RarityShapeAddress(data->Rarity()), "tag_shape_common");
    co_await Load(icon, picture, "tag_icon_backup");
}

Task<void> UITagObject::Load(Ref<engine::Image> image, std::string address, std::string backup)
{
    if (!image)
        co_return;
    image->SetEnabled(false);
    const SpritePtr sprite = co_await AssetManager::LoadAssetAsync<Sprite>(std::move(address), {}, std::move(backup));
    // The image may have gone during the load, so it is tested a second time. Without a sprite it
    // stays hidden.
    if (!image)
        co_return;
    image->sprite = sprite;
    image->SetEnabled(sprite != nullptr);
}

void UITagObject::SetComponentID(const IComponentID* componentID)
{
    Object().SetActive(componentID != nullptr);
    if (const auto* tag = dynamic_cast<const DogTag*>(componentID))
        SetTag(Ref<DogTag>(const_cast<DogTag*>(tag)));  // the catalogue's example, which nobody changes
    else if (const auto* data = dynamic_cast<const CardComponentData*>(componentID))
        SetTag(data);
}

void UITagObject::Refresh()
{
    // A tag drawn as locked and unlocked since needs new pictures and a tooltip. Otherwise only
    // the dot can have changed, and nothing is loaded.
    if (tag_ && IsUnlocked() != shownUnlocked_)
        SetTag(tag_);
    else if (tag_ && newOverlay)
        newOverlay->SetEnabled(shownUnlocked_ && !Unlocks::IsSeen(*tag_));
}

void UITagObject::OnPointerEnter(engine::PointerEvent&)
{
    // SetTag lights the dot just for unlocked tags not yet seen, so a locked one isn't marked
    // here, and a second visit marks nothing.
    if (!tag_ || !newOverlay || !newOverlay->IsEnabled())
        return;
    newOverlay->SetEnabled(false);
    Unlocks::MarkAsSeen(*tag_);
}

void UITagObject::LoadGameInstanceDogTag::LoadTo(IUIComponentRenderer& renderer)
{
    const Player* player = Instance().Player();
    const auto& cards = player->TagCards();
    // A place beyond the last tag gives null, which hides the tile: index 2 with two cards, for
    // example. The index must not be negative.
    const Card* card = dogTagIndex < int(cards.size()) ? cards[std::size_t(dogTagIndex)].Get() : nullptr;
    renderer.SetComponentID(card ? card->Object().Get<DogTag>() : nullptr);
}

UITagObject& AddTagTile(SceneObject& parent, std::string name, Vector2 center, float size)
{
    // As large as the pictures, whose middle lies a little above the tag's.
    const Vector2 area = Vector2{129.6f, 135.6f} * size;
    SceneObject& object = Build::Box(parent, std::move(name), Build::Area::Around(center - Vector2{0, 7 * size}, area));
    const auto layer = [&](const char* layerName) -> engine::Image* {
        SceneObject& child = object.AddChild(layerName);
        Build::Stretch(child);
        auto& image = child.AddDisabled<engine::Image>();
        image.catchesTouches = false;
        return &image;
    };
    // The layers let touches through; this clear image catches them for the whole tile.
    auto& touch = object.Add<engine::Image>();
    touch.color = Color::Clear();
    auto& tile = object.Add<UITagObject>();
    tile.shape = layer("Shape");
    tile.icon = layer("Icon");
    tile.newOverlay = &Build::Picture(object, "glossary/new", Vector2{area.x * 0.83f, area.y * 0.25f});
    tile.newOverlay->SetEnabled(false);
    // SetTag looks for this on the object, so it must be there before the first tag is set.
    object.Add<UIShowTooltip>();
    return tile;
}

}  // namespace Scrumble
