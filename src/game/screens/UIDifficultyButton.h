#pragma once

#include <string>

#include "game/interface/IUIComponentRenderer.h"
#include "game/interface/UIButton.h"
#include "game/unlocks/IDeck.h"

namespace Scrumble {

/// Chooses a difficulty. Each one above Easy opens for a deck once the one below is won with it.
class UIDifficultyButton final : public UIButton, public IUIComponentRenderer {
public:
    IDeck::Difficulty difficulty{};
    bool locked = false;
    Ref<SceneObject> lockedIcon, completedIcon;
    std::string defaultColor = "yellow", completedColor = "green", lockedColor = "grey";  ///< of the button's plate

    void SetDeck(const IDeck& deck);
    /// Looks pressed if it is this one.
    void SelectDifficulty(IDeck::Difficulty chosen);
    void SetComponentID(const IComponentID* componentID) override;
};

}  // namespace Scrumble
