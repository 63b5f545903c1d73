#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/interface/UIPanel.h"

namespace engine {
class CanvasGroup;
}

namespace Scrumble {

class EnvironmentData;
class UIButton;

/// The main menu, at the bottom of all panels. Other panels only cover it: it fades out, and can't be closed.
class MenuPanel final : public UIPanel {
public:
    Ref<engine::CanvasGroup> canvasGroup;
    std::vector<Ref<UIButton>> buttons;

    // What the buttons do. Those that open something wait for three frames' time, so that the press is seen.
    void PlayButton() { After(&MenuPanel::InvokedPlay); }
    void ContinueButton() { After(&MenuPanel::InvokedContinue); }
    void OptionsButton() { After(&MenuPanel::InvokedOptions); }
    void GlossaryButton() { After(&MenuPanel::InvokedGlossary); }
    void QuitButton();
    void WishlistButton();

    void InvokedPlay();
    void InvokedContinue();
    void InvokedOptions();
    void InvokedGlossary();
    /// The saved run that is gone on with.
    void SetTargetSnapshot(std::string filename);

    std::string ID() const override { return "MenuPanel"; }
    bool EnableHighlight() const override { return false; }
    bool IgnoreExitRequests() const override { return true; }
    void OnActivated() override;
    void OnDeactivated() override;

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void SetActiveEnvironment();
    void SetUsable(bool usable);
    void After(void (MenuPanel::*action)());

    std::shared_ptr<EnvironmentData> activeEnvData_;
};

}  // namespace Scrumble
