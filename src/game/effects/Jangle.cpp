#include "game/effects/Jangle.h"

#include "engine/objects/SceneObject.h"
#include "engine/tweens/Tween.h"

namespace Scrumble {

void Jangle::OnStart()
{
    if (audio)
        audioEvent_ = Sonwick::AudioEvent(audio.Get(), this);
}

void Jangle::PlayEffect(bool withSound)
{
    if (isJangling_ || !pivot)
        return;
    isJangling_ = true;
    if (withSound && audioEvent_.Initialized())
        audioEvent_.Play(Object().Position());
    const Ref<Jangle> self = this;
    // Also while the game is paused, or its sound would go on as long.
    engine::Tween::PunchPosition(*pivot, janglePosition, jangleDuration, jangleVibrato, jangleElasticity)
        .SetUnscaled()
        .OnEnd([self] {
            if (self)
                self->OnEnd();
        });
}

void Jangle::OnEnd()
{
    isJangling_ = false;
    if (audioEvent_.IsPlaying())
        audioEvent_.Stop();
}

}  // namespace Scrumble
