/*
 * Lists a bus's fields and, once enabled, fills an empty mixer group and puts its volume through
 * Reset.
 */
#include "audio/assets/AudioBus.h"

#include "engine/json/Fields.h"

namespace Sonwick {

void AudioBus::Describe(engine::Fields& f)
{
    f("AudioSettingsGroup", AudioSettingsGroup)("MixerGroup", MixerGroup)("BusVolume", BusVolume);
}

void AudioBus::OnAssetEnabled()
{
    if (MixerGroup.empty())
        MixerGroup = Name();
    BusVolume->Reset();
}

}  // namespace Sonwick
