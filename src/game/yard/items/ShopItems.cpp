/*
 * Opens a shop from the item's first frame hook, then removes the item a second later, whether the
 * shop opened or not. Subclasses name the shop and may refuse entry; the pet shop can charge for
 * it and keeps in its memory that it was paid.
 */
#include "game/yard/items/ShopItems.h"

#include "audio/AudioPlayHelper.h"
#include "engine/objects/SceneObject.h"
#include "game/catalogue/Memory.h"
#include "game/common/Locator.h"
#include "game/common/ShopType.h"
#include "game/rules/decks/GamesAsAService.h"
#include "game/run/GameManager.h"
#include "game/run/Player.h"
#include "game/shops/FailToBuyFeedback.h"

namespace Scrumble {

void ShopItem::OnFrame(float seconds)
{
    NonDogEntity::OnFrame(seconds);
    if (Triggered)
        return;
    // Set before anything else, since the frame hook keeps running during the second of waiting.
    Triggered = true;
    if (PayEntry()) {
        GameManager& manager = *GameManager::Instance();
        manager.Player()->shops.Add(Shop(), *this);
        manager.LoadShop(Shop());
        Sonwick::AudioPlayHelper::Play("sfx_item_" + ID() + "_cue", Object().Position());
    }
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

bool OpenPetShop::PayEntry()
{
    Player& player = *GameManager::Instance()->Player();
    int cost = 0;
    // Without a price, entry is free. A remembered payment lets the item open the shop again
    // without charging twice.
    if (!GamesAsAService::ShopCostOverride(cost) || hasPaid_)
        return true;
    hasPaid_ = player.Money() > cost;
    if (hasPaid_)
        player.SpendMoney(cost);
    else if (FailToBuyFeedback* feedback = FailToBuyFeedback::Instance())
        feedback->FailToBuy();
    return hasPaid_;
}

std::string OpenPetShop::Description() const
{
    int cost = 0;
    const std::string description = ShopItem::Description();
    // The plain key is enough alone; with a price, both parts are localised here because they are
    // joined into one string.
    if (!GamesAsAService::ShopCostOverride(cost))
        return description;
    const Locator& game = Instance();
    return game.GetLocalisedString(description) + "\n" +
           game.GetLocalisedString("deck.deck.14.gamesasaservice.cost", {std::to_string(cost)});
}

void OpenPetShop::Remember(Memory& memory)
{
    memory("petshoppaid", hasPaid_);
}

}  // namespace Scrumble
