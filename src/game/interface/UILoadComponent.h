#pragma once

#include <string>

#include "engine/events/Event.h"
#include "game/interface/IUIComponentRenderer.h"
#include "game/interface/UIObject.h"

namespace Scrumble {

/// Finds a card component whenever its object is shown, and tells whether the player has unlocked it.
class UILoadComponent final : public UIObject, public IUIComponentRenderer {
public:
    std::string componentID = "{0}";  ///< {0} is the name of its object, {1} that of the parent
    Event<> onUnlocked, onLocked;

    void SetComponent(std::string id);
    void SetComponentID(const IComponentID* componentID) override;

protected:
    void OnEnable() override { Find(); }

private:
    void Find();
};

}  // namespace Scrumble
