#pragma once

#include <string>

#include "engine/interface/Canvas.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Moves the flea's mouth while it talks.
class FleaMouthAnimator final : public Component {
public:
    Ref<engine::Image> flea;
    SpritePtr idle, talking;

    void PlayTalkingAnimation() { talks_ = true; }
    void PlayIdleAnimation() { talks_ = false; }

protected:
    void OnFrame(float seconds) override;

private:
    bool talks_ = false;
};

/// The flea and its balloon.
class GuidePanel final : public Component {
public:
    Ref<engine::CanvasGroup> canvasGroup;
    Ref<engine::Text> text;
    Ref<engine::Image> arrowImage;  ///< the player can go on
    Ref<engine::Image> timerImage;  ///< fills up in its place while a timer runs
    Ref<FleaMouthAnimator> mouth;
    float followSpeed = 5;  ///< towards the place of its parent

    void EnableGroup(bool shown);
    void ShowLine(const std::string& key);
    /// The arrow comes after so many seconds.
    void StartTimer(float seconds);

protected:
    void OnFrame(float seconds) override;

private:
    float currentTime_ = 0, targetTime_ = 0;
    bool showsArrow_ = false;
};

/// "ftue_flea_1" speaks from the left garden, "ftue_flea_2" where something has been unlocked.
/// "ftue_flea_3" covers neither yard nor shops, for tips that speak of what is there.
void BuildGuidePanel(SceneObject& root);
void BuildUnlockGuidePanel(SceneObject& root);
void BuildSideGuidePanel(SceneObject& root);

}  // namespace Scrumble
