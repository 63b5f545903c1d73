#pragma once

#include <map>
#include <string>

#include "engine/events/Event.h"
#include "engine/interface/Graphic.h"
#include "foundation/Contracts.h"
#include "game/interface/IUIComponentRenderer.h"
#include "game/interface/UIObject.h"

namespace Scrumble {

/// Finds a card component whenever its object is shown, and tells whether the player has unlocked it.
class UILoadComponent final : public UIObject, public IUIComponentRenderer, public Tamsel::IAssetPreloader {
public:
    std::string componentID = "{0}";          ///< {0} is the name of its object, {1} that of the parent
    const IComponentID* component = nullptr;  ///< the last one that was found
    Event<> onUnlocked, onLocked;

    void SetComponent(std::string id);
    void SetComponentID(const IComponentID* componentID) override;
    Task<void> PreloadAssets() override;

    /// For those two events: shows what the component looks like in the yard, or on its card.
    void SetEntityYardSprite(engine::Image& image) { SetEntitySprite(image, true); }
    void SetEntityCardSprite(engine::Image& image) { SetEntitySprite(image, false); }

    /// What a name stands for in the catalogue: without underscores, in lower case.
    static std::string KeyOf(std::string name);

protected:
    void OnEnable() override { PreloadAssets(); }

private:
    void SetEntitySprite(engine::Image& image, bool inYard);

    std::map<const engine::Image*, std::string> asked_;  ///< the last address for each image
};

}  // namespace Scrumble
