#include "game/yard/items/ShopItems.h"

#include "audio/AudioPlayHelper.h"
#include "engine/objects/SceneObject.h"
#include "game/catalogue/Tooltips.h"
#include "game/common/ShopType.h"
#include "game/run/GameManager.h"

namespace Scrumble {

SpritePtr ShopItem::TooltipOuter() const
{
    return Tooltips::GetSprite("trainer_" + ArtName());
}

void ShopItem::OnFrame(float seconds)
{
    NonDogEntity::OnFrame(seconds);
    if (Triggered)
        return;
    Triggered = true;
    GameManager& manager = *GameManager::Instance();
    manager.Player()->shops.Add(Shop(), *this);
    manager.LoadShop(Shop());
    Sonwick::AudioPlayHelper::Play("sfx_item_" + ID() + "_cue", Object().Position());
    CallAfter(1, [this] { DestroyYardEntity(this); });
}

ShopType OpenDogWash::Shop() const
{
    return ShopType::DogWash;
}

ShopType OpenPetShop::Shop() const
{
    return ShopType::PetShop;
}

}  // namespace Scrumble
