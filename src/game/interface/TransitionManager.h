#pragma once

#include "engine/interface/Canvas.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "game/Engine.h"

namespace engine {
class Animator;
}

namespace Scrumble {

/// Covers the screen while scenes change, and shows the logo at the start.
class TransitionManager : public Component {
public:
    enum class TransitionState { None = 0, Enter = 1, Active = 2, Exit = 3, Inactive = 4, LogoEnter = 5 };

    static constexpr double LogoDuration = 4;
    static constexpr double LoadingMinDuration = 2;
    static constexpr float LoadingFadeDuration = 0.4f;

    TransitionState transitionState = TransitionState::None;
    std::shared_ptr<Template> logosReference;
    Ref<engine::Animator> TransitionAnimator;
    Ref<engine::CanvasGroup> overlay, underlay, logos;
    Ref<engine::Image> loadingImage;
    Ref<engine::Text> loadingText;  ///< how far a scene is loaded

    /// Runs the move and ends with it, also when the state is the present one. Errors of those who hear of it are
    /// reported, not thrown.
    Task<void> MoveToState(TransitionState state);
    void TriggerTransitionState(TransitionState state);
    Task<void> IntroLoadingScreen();
    void SetLoadingMask();

    /// Presses are ignored meanwhile.
    static bool TransitionActive();
    static void Init();  ///< at the start of the program

protected:
    void OnCreate() override;

private:
    Task<void> Move(TransitionState state);
    Task<void> ShowLogo();
    Task<void> ShowThatItLoads();  ///< when there is still nothing to see after the logo
    void Fade(const Ref<engine::CanvasGroup>& layer, float alpha);
    void SwallowTouches(bool swallow);

    static inline int movesRunning_ = 0;
};

}  // namespace Scrumble
