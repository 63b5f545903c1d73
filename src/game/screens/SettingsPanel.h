#pragma once

#include <memory>
#include <string>

#include "engine/interface/Graphic.h"
#include "game/interface/InteractionLocks.h"
#include "game/interface/UIPanel.h"

namespace Scrumble {

class GuideEvent;

/// The player's options. Time stands still while they are open.
class SettingsPanel final : public UIPanel {
public:
    static SettingsPanel* Instance();
    /// Opens or closes it.
    static void Toggle();

    Ref<SceneObject> quitMatchButton;  ///< there during a run only
    Ref<SceneObject> voiceOverOn, voiceOverOff;
    Ref<engine::Text> lastSavedText;  ///< there during a run only

    // For its buttons.
    void TutorialButton();
    void CreditsButton();
    void ReportButton();
    void QuitGameButton();
    void ToggleVO();
    /// Puts back whatever is held or half done in the run.
    void EmergencyButton();

    std::string ID() const override { return "SettingsPanel"; }
    bool EnableHighlight() const override { return true; }
    bool KeepsShopOpen() const override { return true; }
    std::string RaycasterID() const override { return "settings"; }
    void OnActivated() override;
    void OnDeactivated() override;
    /// What is chosen so far. The game may end, or be put aside, while the options are open.
    void KeepChoices();

protected:
    void OnCreate() override;
    void OnFocus(bool focused) override;

private:
    void ShowVoice();

    InteractionLocks locks_;
    std::shared_ptr<GuideEvent> remark_;  ///< of the flea, about its voice
};

}  // namespace Scrumble
