/*
 * Builds the flea's panels and keeps them moving on the unscaled clock. The three public builders
 * hand their pictures and places to BuildPanel, which creates the balloon, the words, the body
 * with its mouth and, where a place is given, the arrow. ShowLine sets the words, StartTimer
 * resets the state that OnFrame reads, and OnFrame brings in the arrow and lets the panel glide
 * after its parent.
 */
#include "game/screens/guide/GuidePanel.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "engine/base/Time.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "engine/tweens/Tween.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"

namespace Scrumble {

// All of it on the player's clock: the game may be paused.

void FleaMouthAnimator::OnFrame(float)
{
    constexpr double kPerSecond = 8;
    // One round is 2 / 8 = 0.25 seconds: the mouth is open for the first 0.15 and shut for the
    // other 0.1.
    const bool open = talks_ && std::fmod(engine::Time::Real() * kPerSecond, 2) < 1.2;
    flea->sprite = open ? talking : idle;
}

void GuidePanel::EnableGroup(bool shown)
{
    // Just the alpha changes. The object is not switched off here, so following and timing go on
    // while it can't be seen.
    canvasGroup->alpha = shown ? 1 : 0;
}

void GuidePanel::ShowLine(const std::string& key)
{
    Instance().UpdateLocalisedComponent(*text, key);
    text->style.font = Instance().GetFallbackFontThin();
}

void GuidePanel::StartTimer(float seconds)
{
    currentTime_ = 0;
    targetTime_ = seconds;
    showsArrow_ = false;
    if (timerImage)
        timerImage->Object().SetLocalScale(1);
    if (arrowImage)
        arrowImage->Object().SetLocalScale(0);
}

void GuidePanel::OnFrame(float)
{
    const SceneObject* parent = Object().Parent();
    // At 60 frames a second and speed 5 the panel covers about a twelfth of what is left in each
    // frame. A frame of half a second would give 2.5; the limit of 1 keeps it from shooting past
    // its parent.
    const float share = std::clamp(engine::Time::UnscaledDelta() * followSpeed, 0.0f, 1.0f);
    if (parent)
        Object().SetPosition(Object().Position() + (parent->Position() - Object().Position()) * share);
    if (timerImage && currentTime_ < targetTime_) {
        currentTime_ += engine::Time::UnscaledDelta();
        timerImage->fill.amount = currentTime_ / targetTime_;
        return;
    }
    // Lets the swap begin once for each StartTimer. Without it new tweens would start in every
    // frame.
    if (std::exchange(showsArrow_, true))
        return;
    const auto scale = [](const Ref<engine::Image>& image, float size) {
        if (image)
            engine::Tween::Scale(image->Object(), size, 0.3f).SetEase(engine::Ease::InOutElastic).SetUnscaled();
    };
    scale(timerImage, 0);
    scale(arrowImage, 1);
}

static GuidePanel& BuildPanel(SceneObject& root, const char* picture, Build::Area balloon, Build::Area words,
                              Vector2 flea, std::optional<Vector2> arrow)
{
    constexpr float kFleaSize = 1.12f;
    root.MakeRect().SetSizeDelta({1920, 1080});
    auto& panel = root.Add<GuidePanel>();
    panel.canvasGroup = &root.Add<engine::CanvasGroup>();
    panel.canvasGroup->blocksTouches = panel.canvasGroup->interactable = false;
    Build::Plate(root, picture, balloon).catchesTouches = false;
    panel.text = &Build::Text(root, words, "", Build::Sentence(42).Centered().ShrinkTo(32));
    // The pictures' middle lies a little below and beside that of the flea.
    engine::Image& body = Build::Picture(root, "flea/smile", flea + Vector2{4, -28} * kFleaSize, kFleaSize);
    auto& mouth = body.Object().Add<FleaMouthAnimator>();
    mouth.flea = &body;
    mouth.idle = body.sprite;
    mouth.talking = Build::FindSprite("flea/talk");
    panel.mouth = &mouth;
    // The arrow starts at size 0 and is grown by OnFrame. Without a place arrowImage stays null,
    // so its users test it first.
    if (arrow) {
        panel.arrowImage = &Build::Picture(root, "flea/next", *arrow);
        panel.arrowImage->Object().SetLocalScale(0);
    }
    return panel;
}

void BuildGuidePanel(SceneObject& root)
{
    BuildPanel(root, "flea/balloon", {300, 230, 922, 262}, {455, 260, 690, 196}, {192, 594}, Vector2{1156, 448});
}

void BuildUnlockGuidePanel(SceneObject& root)
{
    BuildPanel(root, "flea/balloon_above", {38, 190, 544, 376}, {80, 204, 460, 274}, {192, 816}, {});
}

void BuildSideGuidePanel(SceneObject& root)
{
    BuildPanel(root, "flea/balloon_above", {14, 286, 478, 340}, {40, 309, 426, 206}, {192, 868}, Vector2{458, 530});
}

}  // namespace Scrumble
