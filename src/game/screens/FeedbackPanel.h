#pragma once

#include <string>

#include "engine/interface/TextField.h"
#include "foundation/reporting/Reporting.h"
#include "game/interface/InteractionLocks.h"
#include "game/interface/UIPanel.h"

namespace Scrumble {

/// A letter to us: the player's own words, or what happened before an error. Lives as long as the program, and opens
/// when the reporter asks.
class FeedbackPanel final : public UIPanel {
public:
    Ref<engine::TextField> inputField;
    Ref<SceneObject> bugReportLayout, feedbackLayout;
    Ref<SceneObject> sign;  ///< says why it is open

    /// For the options: writes a letter, or puts it away.
    void EnableForFeedback();
    void SendReport();
    void Disable() { SetActive(false); }  ///< not now

    std::string ID() const override { return "feedback"; }
    bool EnableHighlight() const override { return true; }
    void OnActivated() override;
    void OnWake() override;
    void OnDeactivated() override;
    void OnClose() override;

protected:
    void OnStart() override;

private:
    void OnRequest(Tamsel::Reporting::RequestEvent& request);
    Task<void> Open(bool isBug);
    void Answer(Tamsel::Reporting::ResponseEvent::Response response, std::string message = {});

    InteractionLocks locks_;
    bool asked_ = false;  ///< somebody waits for an answer
};

/// "uipanel/feedbackpanel"
void BuildFeedback(SceneObject& root);

}  // namespace Scrumble
