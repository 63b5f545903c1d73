/*
 * Shows the way to the goal from three shared numbers: score, target and hands left. Nothing is
 * drawn on the bar until the game has started; then OnGameStarted subscribes and draws the first
 * values. Changes of score or target pass through UpdateFillLevel or UpdateMaxValue to FillTo,
 * while OnFrame polls for the paw and the points still needed. A completed goal sets off the
 * particles and the light over the full bar.
 */
#include "game/screens/widgets/FillBarGoalPoints.h"

#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "engine/objects/RectTransform.h"
#include "engine/tweens/Tween.h"
#include "foundation/helpers/StringExtensions.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/SharedVariables.h"
#include "game/interface/InputManager.h"

namespace Scrumble {

using engine::Tween;
using Tamsel::StringExtensions;

FillBarGoalPoints::FillBarGoalPoints()
    : CurrentValue(SharedVariables::Int("score")),
      TargetValue(SharedVariables::Int("currentPointsTarget")),
      HandsRemaining(SharedVariables::Int("handsRemaining"))
{
}

void FillBarGoalPoints::OnStart()
{
    if (slider) {
        slider->minimum = 0;
        slider->maximum = 1;
    }
    GameEvents::AddListener(this, &FillBarGoalPoints::OnGameStarted);
}

void FillBarGoalPoints::OnDestroy()
{
    // The tween from FillTo is started on the slider, so it is ended there.
    if (slider)
        Tween::StopAll(*slider);
}

void FillBarGoalPoints::OnGameStarted(Tamsel::Game::Event::GameStarted&)
{
    Listen(CurrentValue, &FillBarGoalPoints::UpdateFillLevel);
    Listen(TargetValue, &FillBarGoalPoints::UpdateMaxValue);
    GameEvents::OnGoalCompleted.AddListener(this, &FillBarGoalPoints::Callback);
    // The target goes first, so that the score is measured against the right one. If it equals the
    // preset 150 this call returns at once and the next one draws the bar.
    UpdateMaxValue(TargetValue);
    UpdateFillLevel(CurrentValue);
    // Until this has run, UpdateFillLevel plays no points sound, so the first drawing stays quiet.
    CallAfter(1, [this] { audioDelaySpent_ = true; });
}

void FillBarGoalPoints::Callback(int)
{
    if (winParticles)
        winParticles->Play();
    ShowFullBar();
}

void FillBarGoalPoints::ShowFullBar()
{
    constexpr float kSeconds = 0.5f;
    if (!fullBar || !shine || !shine->Rect())
        return;
    Tween::StopAll(*shine, true);  // two goals can be met at once
    fullBar->SetActive(true);
    // Has to be read after the stop above: a place halfway along would become the new start, and
    // the light would end there.
    const Vector2 start = shine->Rect()->AnchoredPosition();
    // With a bar 400 wide and a light 60 wide the way is 400 + 2 * 60 = 520.
    const Vector2 end = start + Vector2{fullBar->Rect()->Size().x + 2 * shine->Rect()->Size().x, 0};
    Tween::Value(*shine, start, end, kSeconds, [light = shine](Vector2 place) {
        if (light)
            light->Rect()->SetAnchoredPosition(place);
    }).OnEnd([this, start] {
        shine->Rect()->SetAnchoredPosition(start);
        fullBar->SetActive(false);
    });
}

void FillBarGoalPoints::UpdateMaxValue(int newTarget)
{
    if (newTarget == currentTargetValue_)
        return;
    currentTargetValue_ = newTarget;
    // The same points are now another part of the way.
    if (currentActiveValue_ >= 0)
        FillTo(currentActiveValue_);
    // Does something just when the score has changed as well; otherwise it returns early, without
    // jangle or sound.
    UpdateFillLevel(CurrentValue);
}

void FillBarGoalPoints::UpdateFillLevel(int newValue)
{
    if (newValue == currentActiveValue_)
        return;
    currentActiveValue_ = newValue;
    if (jangle)
        jangle->PlayEffect(audioDelaySpent_);
    if (newValue > 0 && audioDelaySpent_ && pointsIncreaseSFX)
        Sonwick::AudioPlayHelper::Play(pointsIncreaseSFX.Get(), Object().Position());
    FillTo(newValue);
}

void FillBarGoalPoints::FillTo(int points)
{
    // With 75 of 150 points the share is 0.5, the slider goes to 0.12 + 0.88 * 0.5 = 0.56 and the
    // particle rate to 2.65. No points or no target give 0, which also avoids dividing by zero;
    // more points than needed stay at 1.
    const float share =
        points > 0 && currentTargetValue_ > 0 ? std::min(float(points) / float(currentTargetValue_), 1.0f) : 0;
    if (slider) {
        // The new tween starts from the value now shown, so a change halfway goes on without a
        // jump.
        Tween::StopAll(*slider);
        Tween::Value(*slider, slider->Value(), minFillValue + (1 - minFillValue) * share, tweenDuration,
                     [bar = slider.Get()](float value) { bar->SetValue(value); });
    }
    if (progressParticles)
        progressParticles->rate = 0.3f + 4.7f * share;
}

void FillBarGoalPoints::OnFrame(float)
{
    if (HandImage && !HandSprites.empty()) {
        // More hands than there are pictures show the last usable one: with six sprites, 7 hands
        // give index 5.
        const int last = std::min(int(HandSprites.size()) - 1, 5);
        HandImage->sprite = HandSprites[std::size_t(std::clamp(HandsRemaining.Get(), 0, last))];
    }
    // Past the goal the difference is negative: 150 - 180 = -30 is shown as 0. The text is set
    // again just when this number changes.
    const int required = std::clamp(RequiredValue(), 0, 1'000'000);
    if (required == shownRequired_ || !goalText)
        return;
    shownRequired_ = required;
    goalText->SetText(StringExtensions::ToCompactString(required));
}

std::string FillBarGoalPoints::Description() const
{
    return Instance().GetLocalisedString(
        "ui.goalbar.description",
        {StringExtensions::ToGroupedString(RequiredValue(), true), std::to_string(HandsRemaining.Get())});
}

engine::RectTransform* FillBarGoalPoints::UITransform() const
{
    return tooltipPos ? tooltipPos->Rect() : nullptr;
}

void FillBarGoalPoints::EnterHover()
{
    if (!Instance().IsPaused())
        InputManager::onUIElementHover.Enter(this);
}

// Unlike EnterHover it doesn't ask for the pause, so a hover begun before the pause can still end.
void FillBarGoalPoints::ExitHover()
{
    InputManager::onUIElementHover.Exit(this);
}

// The first call brings the pointer here; once this is the target, the next one gives the focus to
// the hand. The result is true in either case, and without an InputManager too.
bool FillBarGoalPoints::SetAsInputTarget()
{
    InputManager* input = InputManager::Instance();
    if (!input)
        return true;
    if (!input->IsInputTarget(this))
        input->MovePointerTo(&Object());
    else
        input->FocusHand();
    return true;
}

}  // namespace Scrumble
