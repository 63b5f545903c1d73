#pragma once

#include <string>

#include "engine/interface/ScrollView.h"
#include "game/interface/InteractionLocks.h"
#include "game/interface/UIPanel.h"

namespace Scrumble {

/// Who and what the game owes something to, as a list that scrolls.
class CreditsPanel final : public UIPanel, public engine::IScroll {
public:
    Ref<engine::ScrollView> scrollRect;
    float velocityForce = 150;  ///< canvas units per second

    /// Lets the list run on by itself.
    void AddDownVelocity();

    std::string ID() const override { return "credits"; }
    bool EnableHighlight() const override { return true; }
    void OnActivated() override;
    void OnDeactivated() override;
    /// Also when the gamepad has stepped to the button beside the list.
    void OnScroll(engine::PointerEvent& event) override { scrollRect->OnScroll(event); }

protected:
    void OnEnable() override;

private:
    InteractionLocks locks_;
};

/// "uipanel/creditspanel"
void BuildCredits(SceneObject& root);

}  // namespace Scrumble
