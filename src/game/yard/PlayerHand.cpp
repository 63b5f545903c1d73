/*
 * Places the hand over a touched dog, plays its patting animation and sound, and reports the pat
 * to the platform. SelectEntity stores the dog as the target, and OnFrame then keeps the hand with
 * it until Hide lets go.
 */
#include "game/yard/PlayerHand.h"

#include "audio/AudioPlayHelper.h"
#include "engine/animation/Animator.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/ScrumblePlatform.h"
#include "game/yard/Dog.h"

namespace Scrumble {

namespace {

constexpr float kFirstOffset = 100;  // towards the camera

}  // namespace

void PlayerHand::OnStart()
{
    GameEvents::AddListener(this, &PlayerHand::OnYardEntitySelect);
}

Tamsel::ListenerResponse PlayerHand::OnYardEntitySelect(InputEvents::OnYardEntitySelect& event)
{
    SelectEntity(event.entity.Get());
    return Tamsel::ListenerResponse::Continue;
}

void PlayerHand::SelectEntity(YardEntity* entity)
{
    // Other bodies are ignored, and an earlier target is kept.
    auto* dog = dynamic_cast<Dog*>(entity);
    if (!dog)
        return;
    target_ = dog;
    // Starts at the first offset; from the next OnFrame on, zOffset decides the distance.
    Object().SetPosition(dog->PattingPosition() - Vector3{0, 0, kFirstOffset});
    if (animator)
        animator->Play("playerhand_pat", 0.0f);
    Sonwick::AudioPlayHelper::Play("sfx_handPat_random", Object().Position());
    if (IScrumblePlatform* platform = Instance().Platform()) {
        platform->UnlockAchievement("ACH_PAT_1");
        platform->IncrementStat("STAT_PATS", 1, false);
    }
}

void PlayerHand::Hide()
{
    // Only ends the following: the hand stays where it is.
    target_ = nullptr;
}

void PlayerHand::OnFrame(float)
{
    if (target_)
        Object().SetPosition(target_->PattingPosition() - Vector3{0, 0, zOffset});
}

}  // namespace Scrumble
