/*
 * Picks the picture of one trait by the dog's rank and size, loads it and puts it on an image, a
 * sprite renderer or both. Card data and entities take the same path, as VisualiseData passes its
 * data on to VisualiseEntity.
 */
#include "game/yard/traits/TraitVisual.h"

#include "engine/interface/Graphic.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/Locator.h"

namespace Scrumble {

void TraitVisual::VisualiseData(CardDataPtr cardData)
{
    if (cardData)
        VisualiseEntity(*cardData);
}

void TraitVisual::VisualiseEntity(const ICardEntity& entity)
{
    namespace Traits = Constants::Traits;
    const bool hidden = validateFleas && traitType != Traits::Fleas && entity.HasTrait(Traits::Fleas);
    Object().SetActive(!hidden);
    // Off before the early return below, so a dog without the trait shows no icon left from the
    // one before.
    if (image)
        image->SetEnabled(false);
    const CardDataPtr data = entity.EntityData();
    if (hidden || !data || !entity.HasTrait(traitType))
        return;
    const std::string rank = Tamsel::LowerCase(Constants::PrefabToLabel(data->BaseDogPrefab()));
    std::string address = Instance().FormatString(traitAssetKey, {rank, Traits::ParseID(traitType)});
    const bool small = entity.HasTrait(Traits::Miniature), large = entity.HasTrait(Traits::Royal);
    // Miniature and Royal together cancel out, and the address gets no suffix, as for a dog with
    // neither.
    if (small != large)
        address += small ? miniatureSuffix : royalSuffix;
    // The picture may come later; if it's null, the image stays off.
    AssetManager::LoadAssetAsync<engine::Sprite>(address, this, [this](const SpritePtr& picture) {
        if (!picture)
            return;
        if (image) {
            image->sprite = picture;
            image->SetNativeSize();
            image->SetEnabled(true);
        }
        if (spriteRenderer)
            spriteRenderer->sprite = picture;
    });
}

void TraitVisual::SetVisualState(EntityVisualState state)
{
    // Sets the same active flag as VisualiseEntity, so the later call decides.
    Object().SetActive(state == showInVisualState);
}

}  // namespace Scrumble
