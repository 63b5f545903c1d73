#include "game/yard/traits/Cool.h"

#include "audio/AudioManager.h"
#include "audio/AudioPlayHelper.h"
#include "audio/SoundBank.h"

namespace Scrumble {

void Cool::OnStart()
{
    coolTriggerSFX_ = Sonwick::AudioManager::Instance()->GloablSoundBank->FindAsset("sfx_trait_cool_drop_cue");
}

void Cool::OnEnable()
{
    SetVFX(true);
    if (coolTriggerSFX_)
        Sonwick::AudioPlayHelper::Play(coolTriggerSFX_.Get(), Object().Position());
}

}  // namespace Scrumble
