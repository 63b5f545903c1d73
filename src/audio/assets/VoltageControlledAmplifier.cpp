/*
 * Turns a group of voices down together when their summed level goes over a budget. RegisterASC
 * counts a voice in the shared reference manager and signs up for late updates; each update sums
 * the counted voices and eases Normalizer towards the factor that fits. When the last voice stops,
 * the updates end and Normalizer keeps its value.
 */
#include "audio/assets/VoltageControlledAmplifier.h"

#include <algorithm>

#include "audio/AudioManager.h"
#include "audio/voices/AudioReferenceManager.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/json/Fields.h"

namespace Sonwick {

namespace {
constexpr float kLerpSpeed = 5;
}

VoltageControlledAmplifier::~VoltageControlledAmplifier()
{
    AudioManager::DeregisterBehaviour(AudioUpdateType::LateUpdate, *this);
}

void VoltageControlledAmplifier::RegisterASC(AudioSourceController& voice)
{
    AudioManager* manager = AudioManager::Instance();
    if (!manager)
        return;
    manager->References().RegisterVoice(*this, voice);
    AudioManager::RegisterBehaviour(AudioUpdateType::LateUpdate, *this);
    // Deregisters the voice before asking for the count, or the last one would still be counted
    // and the updates would go on.
    voice.OnStop.Add([self = engine::Ref(this)](AudioSourceController& stopped) {
        AudioManager* manager = AudioManager::Instance();
        if (!manager || !self)
            return;
        manager->References().DeregisterVoice(*self, stopped);
        if (manager->References().GetVoiceCount(*self) == 0)
            AudioManager::DeregisterBehaviour(AudioUpdateType::LateUpdate, *self);
    });
}

void VoltageControlledAmplifier::CalculateNormalizer(float seconds)
{
    const AudioManager* manager = AudioManager::Instance();
    if (!manager)
        return;
    const auto& voices = manager->References().GetVoices(*this);
    float target = 1;
    // A single voice, or a budget of 0 or less, leaves the target at 1, so Normalizer glides back
    // to full.
    if (voices.size() >= 2 && NormalizeAgainstSum > 0) {
        float sum = 0, most = 0;
        for (const AudioSourceController* voice : voices) {
            if (!voice->HasSource())
                continue;
            const float level = VolumeMode == VolumeType::Attenuation ? voice->AttenuationVol()
                                : VolumeMode == VolumeType::RTPC      ? voice->RTPCVol()
                                                                      : voice->FinalVolume();
            sum += level;
            most = std::max(most, level);
        }
        const float budget = NormalizeAgainstSum;
        // The sum may reach the budget times the loudest voice, but not more than the budget.
        // Three voices at 1 with a budget of 2 get 2 / 3; four at 0.4 with 1.5 get 0.6 / 1.6 =
        // 0.375.
        if (sum > 0)
            target = engine::Clamp01(std::min(most * std::max(budget, 1.0f), budget) / sum);
    }
    // A step of 0.02 seconds closes a tenth of the gap; from 0.2 seconds on, all of it.
    Normalizer->SetValue(engine::Lerp(Normalizer->Value(), target, engine::Clamp01(seconds * kLerpSpeed)));
}

void VoltageControlledAmplifier::Describe(engine::Fields& f)
{
    f("_normalizeAgainstSum", NormalizeAgainstSum)("_volumeMode", VolumeMode)("_cachedVolume", cachedVolume_);
    DescribeLimits(f);
}

void VoltageControlledAmplifier::OnAssetEnabled()
{
    IVirtualizable::OnAssetEnabled();
    // These are new objects, so pointers taken before enabling no longer lead here.
    Volume = std::make_shared<AudioVolume>();
    Volume->SetValue(engine::Clamp01(cachedVolume_));
    Normalizer = std::make_shared<AudioVolume>();
}

}  // namespace Sonwick
