/*
 * Fades a cover in and out while scenes change and shows the logo at the start. MoveToState is the
 * way in: it counts the move as running, carries it out through Move if the state is new, and then
 * tells the listeners of OnTransition. IntroLoadingScreen takes the same way and ends up in
 * ShowLogo, which leaves ShowThatItLoads running behind it. The count is shared by all instances,
 * and TransitionActive answers from it.
 */
#include "game/interface/TransitionManager.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/app/Runtime.h"
#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "engine/tweens/Tween.h"
#include "engine/view/View.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/common/GameEvents.h"
#include "game/interface/TempPickRandomAnimOnAwake.h"

namespace Scrumble {

namespace {

/// Covers stay covers while the game is paused, or leaving a paused match would never end.
engine::TimeWait PlayersSeconds(double seconds)
{
    return engine::RealMilliseconds(seconds * 1000);
}

/// On any device: the logo comes before the input manager has its schemes.
bool AnythingPressed()
{
    const engine::Devices& devices = engine::Runtime::Current().devices;
    const auto hasBegun = [](const engine::Touch& touch) { return touch.phase == engine::TouchPhase::Began; };
    const auto isPressed = [](const engine::Gamepad& pad) { return pad.buttons.AnyPressed(); };
    return devices.AnyKeyPressed() || std::ranges::any_of(devices.Touches(), hasBegun) ||
           std::ranges::any_of(devices.Gamepads(), isPressed);
}

}  // namespace

bool TransitionManager::TransitionActive()
{
    return movesRunning_ > 0;
}

void TransitionManager::Init()
{
    movesRunning_ = 0;
}

void TransitionManager::OnCreate()
{
    if (loadingText)
        loadingText->SetText("");
    SwallowTouches(false);
}

Task<void> TransitionManager::MoveToState(TransitionState state)
{
    // Tied to the life of the coroutine, so the count goes down again when Move throws or the task
    // is called off.
    struct Running {
        Running() { ++movesRunning_; }
        // Init may set the count to 0 while a move is still running; the end of that move must not
        // take it to -1.
        ~Running() { movesRunning_ = movesRunning_ > 0 ? movesRunning_ - 1 : 0; }
    } running;

    if (transitionState != state) {
        // Set before the wait, so a second call for the same state in the meantime skips Move and
        // goes straight to the listeners.
        transitionState = state;
        co_await Move(state);
    }
    try {
        GameEvents::OnTransition.Invoke(this);
    } catch (const std::exception& error) {
        Tamsel::ReportingExtensions::LogException(error, "TransitionManager");
    }
}

void TransitionManager::TriggerTransitionState(TransitionState state)
{
    MoveToState(state);
}

Task<void> TransitionManager::IntroLoadingScreen()
{
    co_await MoveToState(TransitionState::LogoEnter);
}

Task<void> TransitionManager::Move(TransitionState state)
{
    if (TransitionAnimator)
        TransitionAnimator->Stop();
    switch (state) {
        case TransitionState::Enter:
            SwallowTouches(true);
            SetLoadingMask();
            Fade(overlay, 0);
            Fade(underlay, 1);
            // The fades take 0.4 of these 2 seconds, so the underlay stands at full strength for
            // about 1.6 seconds however fast the scene loads.
            co_await PlayersSeconds(LoadingMinDuration);
            break;
        case TransitionState::Exit:
            // The scene behind the cover is drawn already, so its pictures are on their way.
            while (engine::View::Current() && engine::View::Current()->IsIncomplete())
                co_await engine::NextFrame();
            // Touches get through from the beginning of the fade, not only from its end.
            SwallowTouches(false);
            Fade(logos, 0);
            Fade(underlay, 0);
            // As long as the fades, and in real time like them, so the move ends when the cover is
            // gone.
            co_await PlayersSeconds(LoadingFadeDuration);
            break;
        case TransitionState::Inactive:
            SwallowTouches(false);
            if (TransitionAnimator)
                TransitionAnimator->Play("Off");
            break;
        case TransitionState::LogoEnter: {
            co_await ShowLogo();
            break;
        }
        // These have nothing to show; the state is changed and the listeners are told all the
        // same.
        case TransitionState::Active:
        case TransitionState::None:
            break;
    }
}

Task<void> TransitionManager::ShowLogo()
{
    // Set at once instead of faded, so the cover is complete from the first frame of the logo.
    for (const Ref<engine::CanvasGroup>& layer : {overlay, underlay, logos})
        if (layer)
            layer->alpha = 1;
    SwallowTouches(true);

    const std::shared_ptr<Template> source = logosReference;
    // Stays empty without a template; the cover is then held for the same time with no logo on it.
    Ref<SceneObject> logo;
    if (source)
        logo = &engine::World::Current().Spawn(*source, &Object());
    if (auto* animator = logo ? logo->Get<engine::Animator>() : nullptr) {
        logo->SetLocalScale(logo->LocalScale() * 0.5f);
        animator->Play("LOGO_IN");
    }
    // One that is called off takes its logo with it.
    struct Remove {
        // Refers to the local variable above. The guard is declared after it and therefore
        // destroyed before it, so the reference holds.
        Ref<SceneObject>& logo;
        ~Remove()
        {
            if (logo)
                logo->Destroy();
        }
    } remove{logo};

    double left = LogoDuration;
    // At least one frame passes before a press can end the logo. With frames of 0.5 seconds and no
    // press, the 4 seconds are used up after eight rounds.
    do {
        co_await engine::NextFrame();
        left -= engine::Time::UnscaledDelta();
    } while (left > 0 && !AnythingPressed());
    // Not awaited, so the move ends with the logo and the next state can begin during the half
    // second before the loading picture.
    ShowThatItLoads();
}

Task<void> TransitionManager::ShowThatItLoads()
{
    co_await PlayersSeconds(0.5);
    // Another move may have begun during the wait; it has charge of the layers now, and a fade
    // from here would cut across it.
    if (transitionState != TransitionState::LogoEnter)
        co_return;
    SetLoadingMask();
    Fade(overlay, 0);
}

void TransitionManager::Fade(const Ref<engine::CanvasGroup>& layer, float alpha)
{
    if (!layer)
        return;
    // Two tweens on one layer would both write its alpha. The new one starts from the present
    // value: a fade stopped at 0.3 goes on from 0.3, again over the full 0.4 seconds.
    engine::Tween::StopAll(*layer);
    engine::Tween::Value(*layer, layer->alpha, alpha, LoadingFadeDuration, [group = layer.Get()](float value) {
        group->alpha = value;
    }).SetUnscaled();
}

void TransitionManager::SetLoadingMask()
{
    if (!loadingImage)
        return;
    loadingImage->Object().SetActive(true);
    if (auto* animation = loadingImage->Object().Get<TempPickRandomAnimOnAwake>())
        animation->RandomiseAnim();
    loadingImage->SetEnabled(true);
}

void TransitionManager::SwallowTouches(bool swallow)
{
    // With hit testing on, the canvas catches the touches itself and they don't reach what lies
    // below.
    if (auto* canvas = Object().Get<engine::Canvas>())
        canvas->hitTesting = swallow;
}

}  // namespace Scrumble
