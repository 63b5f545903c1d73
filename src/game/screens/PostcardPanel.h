#pragma once

#include "audio/music/MusicTrigger.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Graphic.h"
#include "game/interface/HighlightedPanel.h"

namespace Scrumble {

/// The card that the dogs write to their human when a run ends, with its numbers.
class PostcardPanel final : public HighlightedPanel {
public:
    Ref<engine::Text> hands, merges, bestGoal, money;
    Ref<SceneObject> card;
    Ref<engine::CanvasGroup> choice;  ///< what to do now
    Ref<Sonwick::MusicTrigger> music;

    /// The way back doesn't lead past the choice.
    bool IgnoreExitRequests() const override { return true; }
    bool ComesUnasked() const override { return true; }
    /// It shades the screen itself.
    bool EnableHighlight() const override { return false; }
    void OnOpen() override;
    void OnActivated() override;

protected:
    void OnStart() override;

private:
    void ShowNumbers();
};

}  // namespace Scrumble
