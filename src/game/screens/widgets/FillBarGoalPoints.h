#pragma once

#include <string>
#include <vector>

#include "engine/events/Event.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/Component.h"
#include "engine/particles/ParticleSystem.h"
#include "foundation/Game.h"
#include "foundation/input/IInputTarget.h"
#include "game/Engine.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/effects/Jangle.h"
#include "game/interface/IUIElement.h"

namespace Scrumble {

/// The goal: a bone that fills, the points still needed, and a paw with a pad for each hand that is left.
class FillBarGoalPoints final : public Component,
                                public IUIElement,
                                public ITooltipItem,
                                public Tamsel::IInputTarget,
                                public engine::IPointerEnter,
                                public engine::IPointerExit {
public:
    FillBarGoalPoints();

    Shared<int>& CurrentValue;
    Shared<int>& TargetValue;
    Shared<int>& HandsRemaining;

    Ref<engine::Slider> slider;
    float tweenDuration = 0.5f;
    float minFillValue = 0.12f;          ///< the bar is never quite empty
    std::vector<SpritePtr> HandSprites;  ///< for 0 to 5 hands
    Ref<engine::Image> HandImage;
    Ref<engine::Text> goalText;
    Ref<SceneObject> tooltipPos;
    Ref<engine::ParticleSystem> progressParticles, winParticles;
    Ref<SceneObject> fullBar, shine;  ///< over all else for a moment when the goal is met; the light crosses it
    Ref<Jangle> jangle;
    Ref<Sonwick::AudioAsset> pointsIncreaseSFX;

    int RequiredValue() const { return TargetValue - CurrentValue; }

    std::string ID() const override { return "bones"; }
    std::string Title() const override { return "ui.goalbar.title"; }
    std::string Description() const override;
    float TooltipWidth() const override { return 310; }
    bool TooltipRemainsOnSelect() const override { return true; }
    engine::RectTransform* UITransform() const override;

    void EnterHover();
    void ExitHover();
    void OnPointerEnter(engine::PointerEvent&) override { EnterHover(); }
    void OnPointerExit(engine::PointerEvent&) override { ExitHover(); }
    /// A second time it passes the focus on to the hand.
    bool SetAsInputTarget() override;
    void TriggerAsInputTarget() { SetAsInputTarget(); }

private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnDestroy() override;

    void OnGameStarted(Tamsel::Game::Event::GameStarted&);
    void Callback(int points);
    void UpdateFillLevel(int newValue);
    void UpdateMaxValue(int newTarget);
    void FillTo(int points);
    void ShowFullBar();

    int currentTargetValue_ = 150;
    int currentActiveValue_ = -1;  // nothing is drawn yet
    bool audioDelaySpent_ = false;
    int shownRequired_ = -1;
};

}  // namespace Scrumble
