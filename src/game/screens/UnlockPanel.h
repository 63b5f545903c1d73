#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"
#include "game/interface/UIPanel.h"
#include "game/unlocks/IUnlockable.h"

namespace Scrumble {

class UIObject;

/// Celebrates what has just been unlocked, before a wheel of colours that turns.
class UnlockPanel final : public UIPanel, public engine::IPointerEnter, public engine::IPointerExit {
public:
    Ref<engine::Image> background;
    Ref<SceneObject> buttonTitle;  ///< a headline
    std::vector<Ref<engine::Image>> wheelSlices;
    Ref<SceneObject> wheelRotation;
    float wheelRotationSpeed = 5;                ///< degrees per second
    std::vector<Ref<UIObject>> dogTagRenderers;  ///< places for tags
    Ref<SceneObject> tagParent;
    Ref<SceneObject> tagParentPositionA, tagParentPositionB;  ///< below a deck, and without one
    Ref<UIObject> deckRenderer;
    std::vector<Color> defaultWheelColors;
    Color defaultBackgroundColor;
    std::string defaultTitleKey;

    /// Opens the panel for it, and ends once the player has closed it.
    static Task<void> ShowUnlock(IUnlockable* unlock);
    static Task<void> ShowUnlock(std::string unlockID);

    void ShowUnlockable(IUnlockable& mainUnlock);

    std::string ID() const override { return "unlocks"; }
    bool EnableHighlight() const override { return false; }
    bool ComesUnasked() const override { return true; }
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;

protected:
    void OnFrame(float seconds) override;

private:
    void SetWheelColors(const std::vector<Color>& colors);
};

/// "uipanel/unlockpanel"
void BuildUnlock(SceneObject& root);

}  // namespace Scrumble
