/*
 * Plays the click, fades the panel out and then asks the shop to close; if the shop refuses, the
 * panel is brought back. The group's interactable flag also marks that a fade is running.
 */
#include "game/shops/CloseShop.h"

#include "audio/scene/AudioClickableCanvasElement.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/SceneObject.h"
#include "engine/tweens/Tween.h"
#include "game/shops/Shop.h"

namespace Scrumble {

void CloseShop::_CloseShop()
{
    if (auto* sounds = Object().Get<Sonwick::AudioClickableCanvasElement>())
        sounds->PlaySound(sounds->clickSFX.Get());
    auto* group = fadingOut ? fadingOut->Get<engine::CanvasGroup>() : nullptr;
    if (!group) {
        CallForUnload();
        return;
    }
    if (!group->interactable)
        return;  // pressed a second time
    group->interactable = group->blocksTouches = false;
    engine::Tween::Value(*group, group->alpha, 0, 0.15f, [group](float alpha) { group->alpha = alpha; }).OnEnd([this] {
        CallForUnload();
    });
}

void CloseShop::CallForUnload()
{
    if (Shop::CloseShop())
        return;
    // Something came up meanwhile, and the shop goes on.
    if (auto* group = fadingOut ? fadingOut->Get<engine::CanvasGroup>() : nullptr) {
        // Both the fade and the lock are undone, or the open shop would stay invisible and deaf to
        // touches.
        group->alpha = 1;
        group->interactable = group->blocksTouches = true;
    }
}

}  // namespace Scrumble
