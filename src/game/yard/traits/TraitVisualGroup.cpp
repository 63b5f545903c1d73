/*
 * Fills a row of images with the trait icons of a card, one after another, as each has to be
 * loaded. Each new card data starts a load, and loads take turns through loadingTraits_, because
 * they write to the same images. A load first blanks the row, then fills it from the left, and at
 * the end ShowSide makes the filled images visible if the card is face up. OnFrame calls ShowSide
 * again when the card is turned.
 */
#include "game/yard/traits/TraitVisualGroup.h"

#include <fmt/core.h>

#include "engine/assets/Asset.h"
#include "engine/base/Log.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/World.h"
#include "foundation/helpers/LowerCase.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/yard/traits/TraitTable.h"

namespace Scrumble {

using Tamsel::LowerCase;

namespace {

/// Whatever ends the load, the next one may begin.
struct Turn {
    explicit Turn(Ref<TraitVisualGroup> group, bool& taken) : group(std::move(group)), taken(taken) { taken = true; }
    ~Turn()
    {
        // The flag lives inside the group, which may be gone before the load ends, so it's written
        // only while the group still exists.
        if (group)
            taken = false;
    }
    Turn(const Turn&) = delete;
    Ref<TraitVisualGroup> group;
    bool& taken;
};

}  // namespace

void TraitVisualGroup::VisualiseCard(Card& card)
{
    parentCard_ = &card;
    VisualiseData(card.Data());
}

void TraitVisualGroup::VisualiseData(CardDataPtr cardData)
{
    if (cardData)
        LoadTraits(std::move(cardData));
}

void TraitVisualGroup::SetVisualState(EntityVisualState state)
{
    Object().SetActive(state == showInVisualState);
}

void TraitVisualGroup::OnFrame(float)
{
    // An empty revealed_ differs from both true and false, so the first frame with a card always
    // settles the icons.
    if (parentCard_ && parentCard_->isRevealed != revealed_)
        ShowSide();
}

void TraitVisualGroup::ShowSide()
{
    if (!parentCard_)
        return;
    revealed_ = parentCard_->isRevealed;
    for (const Ref<engine::Image>& image : traitImages)
        if (image)
            image->Object().SetActive(*revealed_ && image->sprite);
}

void TraitVisualGroup::MakeSlots(std::size_t count)
{
    if (!traitPrefab)
        return;
    // Only adds: with two images and a count of five, three are spawned. Spare ones stay for later
    // cards and are blanked by the load.
    while (traitImages.size() < count) {
        SceneObject& slot = World::Current().Spawn(*traitPrefab, traitInstanceParent.Get());
        traitImages.emplace_back(slot.GetInChildren<engine::Image>(true));
    }
}

Task<void> TraitVisualGroup::LoadTraits(CardDataPtr cardData)
{
    // A loop and not a single check, since several loads may wait, and another may have taken the
    // turn when this one wakes.
    while (loadingTraits_)
        co_await GameEvents::GameplayYield();
    // Lasts until the coroutine ends, so an exception also gives the turn back.
    const Turn turn(this, loadingTraits_);

    std::vector<const ITooltipItem*> items;
    cardData->ValidOverlayTraits(items, validateFleas);
    // The IDs are copied before the first load is awaited, so that no item pointer is used after
    // it.
    std::vector<std::string> traits;
    for (const ITooltipItem* item : items)
        traits.push_back(item->ID());
    if (!onlyUseExistingInstances)
        MakeSlots(traits.size());
    else if (traits.size() > traitImages.size())
        Log::Warning(
            fmt::format("TraitVisual - Too many traits on cardData {} to display! Found {}, can only render {}",
                        cardData->IDName(), traits.size(), traitImages.size()));
    for (const Ref<engine::Image>& image : traitImages) {
        if (!image)
            continue;
        image->SetEnabled(false);
        // ShowSide goes by the sprite, so one left from the last card would make its image active
        // again.
        image->sprite = nullptr;
    }
    for (const Ref<engine::Image>& image : disabledImages)
        if (image)
            image->SetEnabled(false);

    const bool fleas = cardData->HasTrait(Constants::Traits::Fleas);
    // The first place of a template is next to the corner, where only trainers have room.
    std::size_t slot = onlyUseExistingInstances && !cardData->IsRealTrainer() ? 1 : 0;
    // With three fixed images, a dog fills places 1 and 2 and a trainer 0 to 2; traits beyond the
    // last place are dropped.
    for (std::size_t i = 0; i < traits.size() && slot < traitImages.size(); ++i, ++slot) {
        const std::string trait = traits[i];
        SpritePtr picture;
        // A failed load costs only its own icon: the picture stays null, the place stays blank and
        // the loop goes on.
        try {
            picture = co_await LoadTraitAsset(cardData, trait);
        } catch (const std::exception& error) {
            Tamsel::ReportingExtensions::LogException(error, "TraitVisualGroup.LoadTraits");
        }
        // Fetched only after the wait, as the image may have been destroyed meanwhile.
        engine::Image* image = traitImages[slot].Get();
        if (!image)
            break;
        image->sprite = picture;
        image->SetEnabled(bool(picture));
        if (picture)
            image->SetNativeSize();
        // With fleas, Barky gets the mark, but Fleas and Fostered don't.
        if (slot < disabledImages.size() && disabledImages[slot])
            disabledImages[slot]->SetEnabled(fleas && !TraitRow::Find(trait)->withstandsSilence);
    }
    ShowSide();
}

// Tries a sprite of its own first, then the atlas, where the same key names the sprite. The
// parameters are taken by value because the coroutine still needs them after it has been
// suspended.
Task<SpritePtr> TraitVisualGroup::LoadTraitAsset(CardDataPtr cardData, std::string trait)
{
    const Locator::Texts values{LowerCase(Constants::PrefabToLabel(cardData->BaseDogPrefab())),
                                Constants::Traits::ParseID(trait)};
    const std::string key = Instance().FormatString(traitAssetKey, values);
    const auto load = AssetManager::LoadAssetAsync<Sprite>(key);
    if (const SpritePtr picture = co_await load)
        co_return picture;
    const auto atlas =
        co_await AssetManager::LoadAssetAsync<engine::SpriteAtlas>(Instance().FormatString(TraitAtlasKey, values));
    co_return atlas ? atlas->Find(key) : SpritePtr();
}

}  // namespace Scrumble
