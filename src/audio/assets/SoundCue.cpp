/*
 * Binds a cue's settings to their names in a file and prepares the cue when it is enabled. Loading
 * fills the private authored delay and offset; OnAssetEnabled then copies them to the public ones,
 * which may change at run time. It also reports curves that lack their asset.
 */
#include "audio/assets/SoundCue.h"

#include "audio/assets/AudioBus.h"
#include "audio/assets/VoltageControlledAmplifier.h"
#include "audio/effects/AudioOcclusion.h"
#include "engine/base/Log.h"
#include "engine/json/Fields.h"
#include "engine/sound/SoundClip.h"

namespace Sonwick {

// Binds the authored cooldown_, not Cooldown, so a change at run time stays out of the file.
void IVirtualizable::DescribeLimits(engine::Fields& f)
{
    f("_voiceLimit", VoiceLimit)("_voiceLimitBehavior", VoiceLimitBehavior)("_cooldown", cooldown_);
}

bool SoundCue::HasRTPC() const
{
    // Attenuation is left out on purpose: a cue with nothing but an attenuation curve answers
    // false.
    for (const CueParameter* curve : {&VolumeRTPC, &PitchRTPC, &PanRTPC, &SpatialBlendRTPC, &SpreadRTPC})
        if (!curve->Term.IsNeutral())
            return true;
    return false;
}

void SoundCue::Describe(engine::Fields& f)
{
    AudioAsset::Describe(f);
    f("_clip", Clip)("_priority", Priority)("_bus", Bus)("_volume", Volume)("_pitch", Pitch)("_pan", Pan);
    f("_spatialBlend", SpatialBlend)("_spread", Spread)("_doppler", Doppler)("_loop", Loop)("_randomTime", RandomTime);
    f("_fadeIn", FadeIn)("_fadeOut", FadeOut)("_rtpcxProvider", RTPCXProvider)("_occlusionConfig", OcclusionConfig);
    DescribeLimits(f);
    f("_delay", delay_)("_offset", offset_)("_dontHibernate", DontAutoHibernate)("_vcas", VCAs,
                                                                                 engine::Fields::Replace);
    f("_attenuation", Attenuation.Term)("_attenuationLerp", Attenuation.Lerp);
    f("_volumeRTPC", VolumeRTPC.Term)("_volumeRTPCLerp", VolumeRTPC.Lerp);
    f("_pitchRTPC", PitchRTPC.Term)("_pitchRTPCLerp", PitchRTPC.Lerp);
    f("_panRTPC", PanRTPC.Term)("_panRTPCLerp", PanRTPC.Lerp);
    f("_spatialBlendRTPC", SpatialBlendRTPC.Term)("_spatialBlendRTPCLerp", SpatialBlendRTPC.Lerp);
    f("_spreadRTPC", SpreadRTPC.Term)("_spreadRTPCLerp", SpreadRTPC.Lerp);
}

void SoundCue::OnAssetEnabled()
{
    // The base restores Cooldown in the same way as the two lines below restore theirs.
    IVirtualizable::OnAssetEnabled();
    Delay = delay_;
    Offset = offset_;
    const auto check = [this](const CueParameter& curve, const char* name, bool mayBeNone) {
        // A term of type None needs no asset where None is allowed. A finding is logged and
        // nothing more; the cue stays enabled.
        if (!(mayBeNone && curve.Term.Type() == TermType::None) && AudioRTPCAsset::CheckNullRTPCAsset(curve.Term))
            engine::Log::Error("SoundCue " + Name() + " has null RTPC asset reference in " + name + "!", Id());
    };
    // Attenuation is a Constant by default, so None gets no exemption here.
    check(Attenuation, "Attenuation", false);
    check(VolumeRTPC, "VolumeRTPC", true);
    check(PitchRTPC, "PitchRTPC", true);
    check(PanRTPC, "PanRTPC", true);
    check(SpatialBlendRTPC, "SpatialBlendRTPC", true);
    check(SpreadRTPC, "SpreadRTPC", true);
}

}  // namespace Sonwick
