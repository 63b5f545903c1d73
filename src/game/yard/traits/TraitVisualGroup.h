#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "game/Engine.h"
#include "game/cards/ICardVisual.h"
#include "game/catalogue/ICardEntity.h"

namespace engine {
class Image;
}

namespace Scrumble {

class ITooltipItem;

/// The row of trait icons on a card, with a mark on those that fleas switch off.
class TraitVisualGroup final : public Component, public ICardVisual, public ICardDataVisual {
public:
    // -- set by the template. In the addresses, {0} is the rank of the dog and {1} the trait.
    std::string TraitAtlasKey = "trait_atlas_latest";
    std::string traitAssetKey = "behaviour_{1}";
    bool onlyUseExistingInstances = true;
    bool validateFleas = false;
    std::vector<Ref<engine::Image>> traitImages, disabledImages;
    Ref<Template> traitPrefab;
    Ref<SceneObject> traitInstanceParent;
    EntityVisualState showInVisualState = EntityVisualState::Card;

    void VisualiseCard(Card& card) override;
    void VisualiseData(CardDataPtr cardData) override;
    void SetVisualState(EntityVisualState state) override;

protected:
    void OnFrame(float seconds) override;

private:
    void ShowSide();  ///< the back of a card has no icons
    Task<void> LoadTraits(CardDataPtr cardData);
    Task<SpritePtr> LoadTraitAsset(CardDataPtr cardData, std::string trait);
    void MakeSlots(std::size_t count);

    Ref<Card> parentCard_;
    std::optional<bool> revealed_;  ///< as the icons stand now; none: not settled yet
    bool loadingTraits_ = false;
};

}  // namespace Scrumble
