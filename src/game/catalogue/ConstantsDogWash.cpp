/*
 * Keeps one shared object for each dog-wash action and lets callers load, find or draw them. The
 * objects are handed out by reference or pointer, so a change made through one caller is seen by
 * all. `InitialiseBehaviours` has to finish before the icons can be relied on, and `GetRandomItem`
 * updates the rarity of Cut before it draws.
 */
#include "game/catalogue/ConstantsDogWash.h"

#include <algorithm>
#include <array>

#include "engine/assets/Asset.h"
#include "foundation/chance/Identifier.h"
#include "foundation/chance/WeightedItemExtensions.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ConstantsKeys.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"

namespace Scrumble::Constants::DogWash {

DogWashTooltip::DogWashTooltip(std::string title, std::string description, std::string icon, std::string cardImage,
                               Tamsel::Rarity rarity)
    : TooltipItem(std::move(title), std::move(description), std::move(icon)),
      cardImage_(std::move(cardImage)),
      rarity_(rarity)
{
}

Task<void> DogWashTooltip::LoadAssets()
{
    // If the atlas can't be loaded, `sprite` stays as it was.
    const auto atlas = co_await AssetManager::LoadAssetAsync<engine::SpriteAtlas>(Keys::TraitAtlasKey);
    if (atlas)
        sprite = atlas->Find(spriteAddress);
}

CardDataPtr DogWashTooltip::CreateCardDataInstance() const
{
    // Each call draws a new random number for the card. It carries two keywords: an id of "Cut"
    // gives "Cut" and "DogWashCut".
    return std::make_shared<CardData>(Tamsel::Identifier::RandomInt(), cardImage_, "",
                                      std::vector<std::string>{id, "DogWash" + id});
}

DogWashTooltip& PamperTooltip()
{
    static DogWashTooltip action(Pamper, "Give Dog\n{1}", "dogwash_icon_pamper", "Card_DW_Pamper", 0);
    return action;
}

DogWashTooltip& WashTooltip()
{
    static DogWashTooltip action(Wash, "Remove\nBad Traits", "dogwash_icon_wash", "Card_DW_Wash");
    return action;
}

DogWashTooltip& CutTooltip()
{
    static DogWashTooltip action(Cut, "Cut\nfrom Deck", "dogwash_icon_cut", "Card_DW_Cut");
    return action;
}

DogWashTooltip& StyleTooltip()
{
    static DogWashTooltip action(Style, "Upgrade\nDog Tier", "dogwash_icon_style", "Card_DW_Style");
    return action;
}

Task<void> InitialiseBehaviours()
{
    // Each action is awaited before the next begins, so the icons load one after the other.
    for (DogWashTooltip* action : {&PamperTooltip(), &WashTooltip(), &CutTooltip(), &StyleTooltip()})
        co_await action->LoadAssets();
}

DogWashTooltip* GetTooltip(std::string_view id)
{
    // Capitals matter here.
    for (DogWashTooltip* action : {&PamperTooltip(), &WashTooltip(), &CutTooltip(), &StyleTooltip()})
        if (action->id == id)
            return action;
    return nullptr;
}

DogWashTooltip& GetRandomItem()
{
    const Player* player = Instance().Player();
    const int cards = player && player->deckAsset ? player->deckAsset->cards.Count() : 0;
    // The weight grows by 5 a card: 4 cards give 70, and from 10 cards on it stays at 100. Without
    // a player or deck it is 50. It is set before the draw, which goes by rarity, and stays on the
    // shared object afterwards.
    CutTooltip().SetRarity(float(std::clamp(50 + 5 * cards, 50, 100)));
    const std::array actions{&CutTooltip(), &StyleTooltip(), &WashTooltip()};
    return *Tamsel::WeightedItemExtensions::SelectItemByRarity(actions);
}

}  // namespace Scrumble::Constants::DogWash
