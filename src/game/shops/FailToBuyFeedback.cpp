/*
 * Answers a refused purchase with a sound and a short shake of the first child, which is hidden
 * again afterwards.
 */
#include "game/shops/FailToBuyFeedback.h"

#include "audio/AudioPlayHelper.h"
#include "engine/objects/SceneObject.h"
#include "engine/tweens/Tween.h"

namespace Scrumble {

void FailToBuyFeedback::OnCreate()
{
    instance_ = this;
    if (Object().ChildCount() > 0)
        child_ = &Object().Child(0);
}

void FailToBuyFeedback::Refuse(Vector3 place)
{
    Sonwick::AudioPlayHelper::Play("ui_invalid_cue", place);
    if (instance_)
        instance_->FailToBuy();
}

void FailToBuyFeedback::FailToBuy()
{
    constexpr float kSeconds = 0.4f;
    constexpr int kVibrato = 2;
    constexpr float kElasticity = 0.5f;
    if (!child_)
        return;
    child_->SetActive(true);
    // A shake that was cut short may have left the child enlarged or tilted.
    child_->SetLocalScale(1);
    child_->SetLocalAngle(0);
    engine::Tween::PunchScale(*child_, {0.1f, 0.1f, 0.1f}, kSeconds, kVibrato, kElasticity);
    // With a second refusal during the first shake, the first ending holds 1 while shakes_ is 2,
    // so it leaves the picture visible for the second.
    engine::Tween::PunchRotation(*child_, {0, 0, 5}, kSeconds, kVibrato, kElasticity).OnEnd([this, shake = ++shakes_] {
        if (child_ && shake == shakes_)
            child_->SetActive(false);
    });
}

}  // namespace Scrumble
