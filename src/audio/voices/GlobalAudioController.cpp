/*
 * Lowers a shared volume to a fifth while voices of one amplifier are counted and raises it to
 * full when none are, a little each frame.
 */
#include "audio/voices/GlobalAudioController.h"

#include "audio/AudioManager.h"
#include "audio/assets/AudioConfig.h"
#include "audio/assets/VoltageControlledAmplifier.h"
#include "audio/voices/AudioReferenceManager.h"
#include "engine/base/Math.h"

namespace Sonwick {

void GlobalAudioController::OnFrame(float seconds)
{
    // The whole way between 1 and 0.2 takes eight seconds.
    constexpr float kSoftest = 0.2f, kPerSecond = 0.1f;
    AudioManager* manager = AudioManager::Instance();
    const auto vca = manager ? manager->Config().flyImpactVCA : nullptr;
    if (!vca)
        return;
    const float target = manager->References().GetVoiceCount(*vca) > 0 ? kSoftest : 1;
    FadableVolume->SetValue(engine::MoveTowards(FadableVolume->Value(), target, kPerSecond * seconds));
}

}  // namespace Sonwick
