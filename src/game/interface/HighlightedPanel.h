#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "game/interface/UIPanel.h"

namespace Scrumble {

/// The usual full screen: it names what stays lit around it, opens with its object and closes with it.
class HighlightedPanel : public UIPanel {
public:
    /// Called one after the other.
    using Calls = std::vector<std::function<void()>>;

    std::string id;
    std::vector<std::string> highlightedComponents;
    bool showPeekButton = true;
    /// Opening and closing shows and hides the object. Off: showing the object opens the panel instead.
    bool setObjectActiveState = true;
    /// Instead of what a panel does by default; an empty list replaces it too.
    std::optional<Calls> onWake, onSleep;
    /// Behind another panel it is only out of sight: its pages, lists and cards stay as they were left.
    void OnlyHideAsleep();

    std::string ID() const override { return id; }
    bool EnableHighlight() const override { return true; }
    void EnterHighlight(UIHighlight::HighlightData& data) override;
    void OnActivated() override;
    void OnWake() override;
    void OnDeactivated() override;
    void OnSleep() override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace Scrumble
