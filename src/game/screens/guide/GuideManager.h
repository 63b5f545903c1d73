#pragma once

#include <memory>
#include <string>

#include "audio/VoiceRef.h"
#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "foundation/Events.h"
#include "foundation/Game.h"
#include "game/Engine.h"
#include "game/screens/guide/GuideEvent.h"
#include "game/yard/MergeEvent.h"

namespace Scrumble {

class GuidePanel;

/// Shows the flea's tips one after the other and lets it make remarks. Lives as long as the program.
class GuideManager final : public Component {
public:
    Ref<SceneObject> panelParent;
    std::string defaultPanel = "ftue_flea_1";

    /// The tip that is shown now, or null.
    static GuideEvent* ActiveGuideEvent();

    /// A remark with the voice on, or if it is heard anyway; `event->cancellation` ends it.
    Task<void> PlayGuideEvent(std::shared_ptr<GuideEvent> event);
    /// Stands in the balloon as long as its sound lasts, and so many seconds more.
    Task<void> PlayFleaBark(std::shared_ptr<GuideEvent> event, engine::CancelSource token, double preDelay = 0,
                            double postDelay = 0);
    // At the end of a run, if the voice is on.
    void PlayWinBark() { PlayRandomBark("win.", 3); }
    void PlayLoseBark() { PlayRandomBark("lose.", 2); }

    const std::string& ShownLine() const { return line_; }

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    struct Tip;

    Task<Tamsel::ListenerResponse> OnGuideEvent(std::shared_ptr<GuideEvent> event);
    void OnGameStarted(Tamsel::Game::Event::GameStarted&);
    void OnHandDrawn();
    void OnShuffle();
    void OnMerge(const std::shared_ptr<MergeEvent>& merge);

    Task<bool> ShowPanel(std::string panelID);
    Task<void> SayLine(std::shared_ptr<GuideEvent> event, std::size_t index);
    void HidePanel();
    void PlayRandomBark(std::string_view type, double preDelay);

    Ref<GuidePanel> currentPanel_;
    std::string line_;  ///< language key
    int spoken_ = 0;    ///< grows with everything that is said
};

/// Above every panel.
GuideManager& AddGuide(SceneObject& parent);

}  // namespace Scrumble
