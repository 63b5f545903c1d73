/*
 * Lists the engine's start settings and checks the two pool sizes against each other once the
 * config is enabled.
 */
#include "audio/assets/AudioConfig.h"

#include <fmt/format.h>

#include "audio/SoundBank.h"
#include "audio/assets/AudioRTPC.h"
#include "audio/assets/VoltageControlledAmplifier.h"
#include "audio/effects/AudioDynamicReverb.h"
#include "engine/base/Log.h"
#include "engine/json/Fields.h"

namespace Sonwick {

void GUIStyle::Describe(engine::Fields& f)
{
    f("Font", Font)("Background", Background);
}

void AudioConfig::Describe(engine::Fields& f)
{
    f("SourcePoolSize", SourcePoolSize)("ControllerPoolSize", ControllerPoolSize);
    f("AutoFollowMainCamera", AutoFollowMainCamera)("DefaultRTPCXProvider", DefaultRTPCXProvider);
    // The key for ReverbConfig is DynamicReverbConfig, so a search for the member's name won't
    // find it in the data.
    f("DynamicReverbConfig", ReverbConfig)("GlobalSoundBank", GlobalSoundBank)("AudioLoggerSize", AudioLoggerSize);
    f("OnApplicationFocusBehavior", OnApplicationFocusBehavior)("FloorNormal", FloorNormal);
    f("AudioPlayerCullingDistance", AudioPlayerCullingDistance)("AudioPlayerCullingSize", AudioPlayerCullingSize);
    f("SpeakerMode", SpeakerMode)("HelpBoxStyle", HelpBoxStyle)("flyImpactVCA", flyImpactVCA);
}

// Only reports the mismatch and leaves both sizes as they are. 32 sources with 128 controllers
// pass, as do equal sizes; 32 with 16 log an error.
void AudioConfig::OnAssetEnabled()
{
    if (ControllerPoolSize < SourcePoolSize)
        engine::Log::Error(fmt::format("AudioConfig: ControllerPoolSize {} is less than SourcePoolSize {}!",
                                       ControllerPoolSize, SourcePoolSize),
                           Id());
}

}  // namespace Sonwick
