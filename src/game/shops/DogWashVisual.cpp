/*
 * Extends the usual card picture with an icon for the trait that a pampering tool gives, loaded in
 * the background once the card is known.
 */
#include "game/shops/DogWashVisual.h"

#include "engine/interface/Graphic.h"
#include "game/cards/Card.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ConstantsDogWash.h"
#include "game/yard/traits/Trait.h"

namespace Scrumble {

void DogWashVisual::InitialiseVisuals(Card& card)
{
    CardVisual::InitialiseVisuals(card);
    if (!pamperIcon)
        return;
    // Hidden first, so that cards without such a trait, and those still loading, show no icon.
    pamperIcon->SetEnabled(false);
    const Trait* trait = card.Data()->HasTrait(Constants::DogWash::Pamper) ? card.Object().Get<Trait>() : nullptr;
    if (!trait)
        return;
    AssetManager::LoadAssetAsync<engine::Sprite>(trait->SpriteAddress() + "_large", this,
                                                 [this](std::shared_ptr<engine::Sprite> icon) {
                                                     pamperIcon->sprite = std::move(icon);
                                                     // A load that yields no sprite leaves the icon
                                                     // hidden.
                                                     pamperIcon->SetEnabled(pamperIcon->sprite != nullptr);
                                                 });
}

}  // namespace Scrumble
