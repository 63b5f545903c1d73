/*
 * Shows its look each time it is enabled and plays a cue then, if OnStart has found one.
 */
#include "game/yard/traits/Cool.h"

#include "audio/AudioPlayHelper.h"

namespace Scrumble {

void Cool::OnStart()
{
    coolTriggerSFX_ = Sonwick::AudioPlayHelper::Find("sfx_trait_cool_drop_cue");
}

void Cool::OnEnable()
{
    SetVFX(true);
    if (coolTriggerSFX_)
        Sonwick::AudioPlayHelper::Play(coolTriggerSFX_.Get(), Object().Position());
}

}  // namespace Scrumble
