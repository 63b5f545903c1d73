#include "game/yard/items/ShopItems.h"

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
    Open();
    CallAfter(1, [this] { DestroyYardEntity(this); });
}

void OpenDogWash::Open()
{
    GameManager::Instance()->LoadShop(ShopType::DogWash);
}

void OpenPetShop::Open()
{
    GameManager::Instance()->LoadShop(ShopType::PetShop);
}

}  // namespace Scrumble
