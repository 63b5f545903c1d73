#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/interface/Graphic.h"
#include "game/cards/ICardVisual.h"
#include "game/catalogue/ICardEntity.h"
#include "game/interface/IUIComponentRenderer.h"
#include "game/interface/UIObject.h"

namespace Scrumble {

class YardEntity;

/// Shows something of the current run whenever its object is switched on; what, is up to its loader.
class UIComponentLoader final : public UIObject, public IUIComponentRenderer {
public:
    struct LoadPlayerDeck;
    struct LoadPlayerDog;
    struct LoadEndlessMode;

    std::shared_ptr<IUIComponentLoader> loadOnEnable;
    const IComponentID* ComponentID = nullptr;

    void SetComponentID(const IComponentID* componentID) override { ComponentID = componentID; }

protected:
    void OnEnable() override
    {
        if (loadOnEnable)
            loadOnEnable->LoadTo(*this);
    }
};

/// The looks of the run's deck.
struct UIComponentLoader::LoadPlayerDeck final : IUIComponentLoader {
    Ref<engine::Image> backing, icon;

    void LoadTo(IUIComponentRenderer& renderer) override;
};

/// The best dog of the run, with all that it wears.
struct UIComponentLoader::LoadPlayerDog final : IUIComponentLoader, std::enable_shared_from_this<LoadPlayerDog> {
    /// The last two take the first dog that there is.
    enum class DogSearchType { Largest = 0, MostTraits = 1, MostUsed = 2 };

    Ref<engine::Image> dogRenderer;
    std::string imageKey = "entities/dogs/{0}/yard/{1}/royal";  ///< {0} is the pack of the run, {1} the dog's picture
    DogSearchType searchForDog = DogSearchType::Largest;
    Ref<SceneObject> rotateTransform;  ///< is turned by `rotation` degrees for the pictures in `dogsToRotate`
    float rotation = 0;
    std::vector<std::string> dogsToRotate;

    void LoadTo(IUIComponentRenderer& renderer) override;
    void RenderDog(const CardDataPtr& record);
    bool ValidCardData(const CardData& card) const;
    bool ValidYardEntity(const YardEntity& entity) const;

private:
    bool HasWantedSize(int size) const;
    std::string address_;  ///< of the last picture that was asked for
};

/// How often an endless run met a challenge and played a King; hidden in other runs.
struct UIComponentLoader::LoadEndlessMode final : IUIComponentLoader {
    Ref<SceneObject> challengeCount, kingCount;
    Ref<engine::Text> challengeCountText, kingCountText;

    void LoadTo(IUIComponentRenderer& renderer) override;
};

/// Names the picture of one dog, and leaves it to others to show it.
struct LoadDogImage final : IUIComponentRenderer::IUIComponentLoader {
    std::string dogAssetID = "{0}";
    EntityVisualState visualState = EntityVisualState::Card;

    void LoadTo(IUIComponentRenderer&) override {}
};

}  // namespace Scrumble
