#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "game/Engine.h"
#include "game/cards/ICardVisual.h"
#include "game/catalogue/ICardEntity.h"

namespace engine {
class Image;
class SpriteRenderer;
}  // namespace engine

namespace Scrumble {

/// The picture of one trait, on whatever dog has it.
class TraitVisual final : public Component, public ICardEntityVisual, public ICardDataVisual {
public:
    std::string traitAssetKey = "behaviour_{1}";  ///< {0} is the rank of the dog
    std::string miniatureSuffix = "_miniature";
    std::string royalSuffix = "_royal";
    bool validateFleas = false;  ///< hidden while the dog has fleas
    std::string traitType;       ///< the keyword
    Ref<engine::Image> image;    ///< hidden without the trait, and while its picture is on its way
    Ref<engine::SpriteRenderer> spriteRenderer;
    EntityVisualState showInVisualState = EntityVisualState::Card;

    void VisualiseData(CardDataPtr cardData) override;
    void VisualiseEntity(const ICardEntity& entity) override;
    void SetVisualState(EntityVisualState state) override;
};

}  // namespace Scrumble
