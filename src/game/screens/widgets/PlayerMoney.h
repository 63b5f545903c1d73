#pragma once

#include <string>
#include <vector>

#include "audio/AudioAsset.h"
#include "engine/events/Event.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"
#include "engine/objects/Component.h"
#include "foundation/input/IInputTarget.h"
#include "game/Engine.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/effects/Jangle.h"
#include "game/interface/IUIElement.h"

namespace Scrumble {

/// The player's money. It hops and chimes when that changes.
class PlayerMoney final : public Component,
                          public IUIElement,
                          public ITooltipItem,
                          public Tamsel::IInputTarget,
                          public engine::IPointerEnter,
                          public engine::IPointerExit {
public:
    PlayerMoney();

    Shared<int>& playerMoneyAsset;
    Ref<engine::Text> moneyUI;
    Ref<engine::Image> WalletImage;
    std::vector<SpritePtr> MoneySprite;  ///< up to 0, 15, 40, and more
    Ref<Jangle> jangle;
    Ref<SceneObject> tooltipPos;

    /// One more, up to what the player has: a coin has arrived.
    void TickDisplayUp();
    void ForceSetToValue();

    std::string ID() const override { return "ui.money.title"; }
    std::string Title() const override { return "ui.money.title"; }
    std::string Description() const override { return "ui.money.description"; }
    bool TooltipRemainsOnSelect() const override { return true; }
    engine::RectTransform* UITransform() const override;

    void EnterHover();
    void ExitHover();
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent&) override { ExitHover(); }
    /// False if it has the focus already.
    bool SetAsInputTarget() override;
    /// A second time it passes the focus on to the hand.
    void TriggerAsInputTarget();

private:
    void OnStart() override;
    void UpdateMoney();
    void ShowValue();
    void ShowText();

    int displayValue_ = -1;
    Ref<Sonwick::AudioAsset> moneyGainSFX_;
    bool audioInitialized_ = false;
};

}  // namespace Scrumble
