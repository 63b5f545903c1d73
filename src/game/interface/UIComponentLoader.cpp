/*
 * Fills parts of the interface with what the current player has: the pictures of the deck, the
 * picture of a dog and the counts of endless mode. Each LoadTo gets the player from Instance() and
 * does nothing without one. The dog takes the longest way: it is looked for in the yard, then in
 * the deck, and is otherwise made up from its size. Each of these ends in RenderDog, which asks
 * for the picture and shows it once it has arrived.
 */
#include "game/interface/UIComponentLoader.h"

#include <algorithm>

#include "engine/objects/SceneObject.h"
#include "foundation/helpers/StringExtensions.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"
#include "game/yard/Dog.h"

namespace Scrumble {

void UIComponentLoader::LoadPlayerDeck::LoadTo(IUIComponentRenderer&)
{
    const Player* player = Instance().Player();
    if (!player || !player->deckAsset)
        return;
    const auto show = [](const Ref<engine::Image>& image, SpritePtr picture) {
        if (!image)
            return;
        // Has to come before the move below, which leaves the pointer empty. An image without a
        // picture is switched off.
        image->SetEnabled(bool(picture));
        image->sprite = std::move(picture);
    };
    show(backing, player->deckAsset->Backing());
    show(icon, player->deckAsset->Icon());
}

bool UIComponentLoader::LoadPlayerDog::HasWantedSize(int size) const
{
    // Only a search for the largest dog looks at the size; any other accepts all sizes. The player
    // must exist here, which LoadTo has checked before it searches.
    return searchForDog != DogSearchType::Largest || size == Instance().Player()->LargestDog();
}

bool UIComponentLoader::LoadPlayerDog::ValidCardData(const CardData& card) const
{
    return card.IsRealDog() && HasWantedSize(card.Size());
}

bool UIComponentLoader::LoadPlayerDog::ValidYardEntity(const YardEntity& entity) const
{
    return dynamic_cast<const Dog*>(&entity) && HasWantedSize(entity.Size());
}

void UIComponentLoader::LoadPlayerDog::LoadTo(IUIComponentRenderer&)
{
    const Player* player = Instance().Player();
    if (!player || !dogRenderer)
        return;
    // Hidden until the new picture arrives, so the previous dog isn't seen meanwhile. If no dog is
    // found it stays hidden.
    dogRenderer->SetEnabled(false);

    for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
        if (entity && entity->EntityData() && ValidYardEntity(*entity))
            return RenderDog(entity->EntityData()->Copy());
    // It has left the yard. Its card may still be there, or at least what a dog of this size looks like.
    const int size = player->LargestDog();
    if (size < Constants::ACE_SIZE)
        return;  // there was no dog at all
    // The last resort: a record with nothing but the picture and prefab that belong to the size.
    auto record = std::make_shared<CardData>(0, Constants::SizeToImage(size), Constants::SizeToPrefab(size));
    if (player->deckAsset) {
        const CardDataPtr card =
            player->deckAsset->Cards().Find([this](const CardData& one) { return ValidCardData(one); });
        // Unless the largest is wanted, the search gives the first real dog in the deck, which may
        // be too small. With a largest dog of 7 and a first card of 3, the card is passed over and
        // the record for 7 is shown.
        if (card && card->Size() >= size)
            return RenderDog(card);
    }
    RenderDog(record);
}

void UIComponentLoader::LoadPlayerDog::RenderDog(const CardDataPtr& record)
{
    const Player* player = Instance().Player();
    if (!player || !dogRenderer || !record)
        return;
    for (ICardDataVisual* visual : dogRenderer->Object().GetAllInChildren<ICardDataVisual>(true))
        visual->VisualiseData(record);
    // Remembers the latest wish. If A is asked for and then B, and the picture of A comes in last,
    // its address no longer matches and it is dropped.
    address_ = Instance().FormatString(imageKey, {player->activeGroup, record->Image()});
    // The callback holds a shared pointer to this loader, which keeps it alive until the picture
    // comes; the loader must therefore itself be owned by a shared pointer.
    AssetManager::LoadAssetAsync<Sprite>(address_, dogRenderer,
                                         [self = shared_from_this(), address = address_](const SpritePtr& picture) {
                                             if (!picture || !self->dogRenderer || address != self->address_)
                                                 return;
                                             self->dogRenderer->sprite = picture;
                                             self->dogRenderer->SetNativeSize();
                                             self->dogRenderer->SetEnabled(true);
                                         });
    if (rotateTransform) {
        // Dogs not in the list are set back to 0, or one that follows a turned dog would stay
        // turned.
        const bool turned = std::ranges::find(dogsToRotate, record->Image()) != dogsToRotate.end();
        rotateTransform->SetRotation(Quaternion::Euler({0, 0, turned ? rotation : 0}));
    }
}

void UIComponentLoader::LoadEndlessMode::LoadTo(IUIComponentRenderer&)
{
    const Player* player = Instance().Player();
    if (!player)
        return;
    // The parts are shown only in endless mode, while the texts below are filled in either way.
    for (const Ref<SceneObject>& part : {challengeCount, kingCount})
        if (part)
            part->SetActive(player->EndlessMode);
    if (challengeCountText)
        challengeCountText->SetText(Tamsel::StringExtensions::ToCompactString(player->ChallengesPlayed()));
    if (kingCountText)
        kingCountText->SetText(Tamsel::StringExtensions::ToCompactString(player->KingsPlayed()));
}

}  // namespace Scrumble
