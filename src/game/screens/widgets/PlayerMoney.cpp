/*
 * Shows the shared money as text and as a wallet picture, and acts as a tooltip item and input
 * target. displayValue_ is the amount on screen; comparing it with the shared number keeps an
 * amount already shown from setting off the effects again. TickDisplayUp raises it by one at a
 * time and stops at the real amount.
 */
#include "game/screens/widgets/PlayerMoney.h"

#include "audio/AudioPlayHelper.h"
#include "engine/objects/RectTransform.h"
#include "foundation/helpers/StringExtensions.h"
#include "game/common/Locator.h"
#include "game/common/SharedVariables.h"
#include "game/interface/InputManager.h"
#include "game/screens/ShopPanel.h"

namespace Scrumble {

PlayerMoney::PlayerMoney() : playerMoneyAsset(SharedVariables::Int("money")) {}

void PlayerMoney::OnStart()
{
    Listen(playerMoneyAsset, &PlayerMoney::UpdateMoney);
    moneyGainSFX_ = Sonwick::AudioPlayHelper::Find("ui_money_gain_random");
    // -1 differs from every amount from 0 up, so ShowValue does not return early and the first
    // text and picture are set.
    displayValue_ = -1;
    ShowValue();
}

void PlayerMoney::UpdateMoney()
{
    if (displayValue_ == playerMoneyAsset)
        return;
    if (jangle)
        jangle->PlayEffect();
    ShowValue();
}

void PlayerMoney::ShowValue()
{
    const int money = playerMoneyAsset;
    if (displayValue_ == money)
        return;
    // What the player starts with is no gain.
    if (audioInitialized_ && moneyGainSFX_)
        Sonwick::AudioPlayHelper::Play(moneyGainSFX_.Get(), Object().Position());
    audioInitialized_ = true;
    ForceSetToValue();

    // The upper bounds are inclusive: 15 gives picture 1, 16 gives 2 and 41 gives 3. If
    // MoneySprite is too short for that, the old picture stays.
    const std::size_t picture = money <= 0 ? 0 : money <= 15 ? 1 : money <= 40 ? 2 : 3;
    if (WalletImage && picture < MoneySprite.size())
        WalletImage->sprite = MoneySprite[picture];
}

void PlayerMoney::ForceSetToValue()
{
    displayValue_ = playerMoneyAsset;
    ShowText();
}

void PlayerMoney::TickDisplayUp()
{
    if (displayValue_ >= playerMoneyAsset)
        return;
    ++displayValue_;
    ShowText();
}

void PlayerMoney::ShowText()
{
    if (moneyUI)
        moneyUI->SetText("$" + Tamsel::StringExtensions::ToCompactString(displayValue_));
}

engine::RectTransform* PlayerMoney::UITransform() const
{
    return tooltipPos ? tooltipPos->Rect() : Object().Rect();
}

void PlayerMoney::EnterHover()
{
    if (!UIPanel::ActivePanel())
        InputManager::onUIElementHover.Enter(this);
}

void PlayerMoney::ExitHover()
{
    InputManager::onUIElementHover.Exit(this);
}

void PlayerMoney::OnPointerEnter(engine::PointerEvent&)
{
    // With a panel open, the pointer counts only if that panel is the shop; EnterHover accepts no
    // open panel at all.
    const UIPanel* panel = UIPanel::ActivePanel();
    if (!panel || dynamic_cast<const ShopPanel*>(panel))
        InputManager::onUIElementHover.Enter(this);
}

bool PlayerMoney::SetAsInputTarget()
{
    InputManager* input = InputManager::Instance();
    if (!input || input->IsInputTarget(this))
        return false;
    input->MovePointerTo(&Object());
    return true;
}

void PlayerMoney::TriggerAsInputTarget()
{
    if (!SetAsInputTarget())
        InputManager::Instance()->FocusHand();
}

}  // namespace Scrumble
